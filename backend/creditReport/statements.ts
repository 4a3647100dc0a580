/*
 * Reads the statements of liabilities together with the payments that settle them, and changes
 * what members may say about them. Rows come from `selectStatements` and pass through
 * `withPayments`, which works out bill, status and remainder afresh on each read, so none of these
 * is stored. Only `changedCents`, `mark` and `markedAt` are written here. Each change reads the
 * statement again afterwards, so the caller gets figures that fit the new values.
 */
import { sumBy } from 'es-toolkit';
import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { toPage } from '../frame/input.ts';
import { defineLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { endOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { LiabilityStatementFilterInput, LiabilityStatementPaymentStatus } from '../generated/resolvers.ts';
import { selectExisting } from '../transactions/filters.ts';

/**
 * The minimum is 2% of the bill, but at least 25.00 and at most the bill itself: 2,000.00 gives
 * 40.00, 500.00 gives 25.00 and 18.00 gives 18.00. A bill of null or 0 keeps that value as its
 * minimum.
 */
const LEAST_MINIMUM_CENTS = 25_00;
const MINIMUM_SHARE = 0.02;

/**
 * The join brings in `accountId`, by which payments are found. `listStatements` and
 * `loadLastStatement` rely on the latest closing day coming first; the id settles ties, so that a
 * limit cuts at the same place each time.
 */
const selectStatements = ({ db }: Scope) =>
  db
    .selectFrom('liabilityStatement')
    .innerJoin('liability', 'liability.id', 'liabilityId')
    .selectAll('liabilityStatement')
    .select('accountId')
    .orderBy('closesOn', 'desc')
    .orderBy('liabilityStatement.id');

type StatementRow = Awaited<ReturnType<ReturnType<typeof selectStatements>['execute']>>[number];

/** What arrives until the next statement closes settles this one. */
const nextClosing = (closesOn: string) =>
  closesOn === endOfMonth(closesOn) ? endOfMonth(shiftDay(closesOn, { days: 1 })) : shiftDay(closesOn, { months: 1 });

/** The transfers into the accounts of these statements; purchases that were refunded pay no bill. */
async function listPayments(scope: Scope, statements: StatementRow[]) {
  const accountIds = [...new Set(statements.flatMap(({ accountId }) => accountId ?? []))];
  const days = statements.map(({ closesOn }) => closesOn).sort();
  const [first, last] = [days[0], days.at(-1)];
  // Without statements, or with none that is linked to an account, there is nothing to look for.
  if (accountIds.length === 0 || !first || !last) return new Map<string, never[]>();
  const transfers = (await listCategories(scope)).filter(({ type }) => type === 'transfer').map(({ id }) => id);
  // One query spans the time from the earliest closing day to the end of the latest statement's
  // window. It may return payments that belong to no single statement's window, so `withPayments`
  // still has to sort them out by date.
  const payments = await selectExisting(scope)
    .selectAll()
    .where(isAmong('accountId', accountIds))
    .where('date', '>', first)
    .where('date', '<=', nextClosing(last))
    .where('cents', '>', 0)
    .where('parentId', 'is', null)
    .where(isAmong('categoryId', transfers))
    .orderBy('date')
    .execute();
  return Map.groupBy(payments, ({ accountId }) => accountId);
}

function statusOf(
  { mark }: StatementRow,
  billCents: number | null,
  paidCents: number,
): LiabilityStatementPaymentStatus {
  // A member's mark outranks the payments, whatever they add up to.
  if (mark) return mark;
  // A bill of 0 is paid without any payment. One whose amount is unknown can't become paid by
  // payments, only partially paid.
  if (billCents !== null && paidCents >= billCents) return 'paid';
  return paidCents > 0 ? 'partially_paid' : 'unpaid';
}

async function withPayments(scope: Scope, rows: StatementRow[]) {
  const payments = await listPayments(scope, rows);
  return rows.map((row) => {
    const { accountId, closesOn, reportedCents, changedCents } = row;
    const end = nextClosing(closesOn);
    // The closing day itself belongs to the window before, so neighbouring windows don't count a
    // payment twice. A statement that closes on 31 January takes payments from 1 to 28 February,
    // or to the 29th in a leap year.
    const transactions = (payments.get(accountId ?? '') ?? []).filter(({ date }) => date > closesOn && date <= end);
    const billCents = changedCents ?? reportedCents;
    const paidCents = sumBy(transactions, ({ cents }) => cents);
    const status = statusOf(row, billCents, paidCents);
    // Follows the status, not the sum of payments. A bill of 300.00 with 120.00 paid has 180.00
    // left; marked as paid it has 0 left, marked as unpaid the full 300.00. An overpaid bill
    // settles at its own amount, so the remainder doesn't drop below 0.
    const settledCents = { paid: billCents ?? 0, partially_paid: paidCents, unpaid: 0 }[status];
    return {
      ...row,
      billCents,
      minimumCents:
        billCents && Math.min(billCents, Math.max(LEAST_MINIMUM_CENTS, Math.round(billCents * MINIMUM_SHARE))),
      settledCents,
      remainingCents: billCents === null ? null : billCents - settledCents,
      status,
      transactions,
    };
  });
}

/** A statement as the schema's `LiabilityStatement`, with its payments. */
export type Statement = Awaited<ReturnType<typeof withPayments>>[number];

/** All that are due in these days. */
export const listStatementsDue = async (scope: Scope, firstDay: string, lastDay: string) =>
  withPayments(
    scope,
    await selectStatements(scope).where('dueDate', '>=', firstDay).where('dueDate', '<=', lastDay).execute(),
  );

/** Those of a liability that have an amount, the latest first; or the one that is named. */
export async function listStatements(
  scope: Scope,
  { id, creditReportLiabilityAccountId: liabilityId }: LiabilityStatementFilterInput,
  limit: number,
) {
  if (!id && !liabilityId) return [];
  // Naming a statement lifts the demand for a reported amount, so one that is still expected can
  // be read by its id. If a liability is named too, both conditions must hold.
  const rows = selectStatements(scope)
    .$if(typeof liabilityId === 'string', (query) => query.where('liabilityId', '=', liabilityId ?? ''))
    .where(id ? 'liabilityStatement.id' : 'reportedCents', id ? '=' : 'is not', id ?? null)
    .limit(toPage({ limit }).size);
  return withPayments(scope, await rows.execute());
}

/** The latest with an amount, or else the first to come. */
export const loadLastStatement = defineLoader(async (scope, liabilityIds) => {
  const rows = await selectStatements(scope).where('liabilityId', 'in', liabilityIds).execute();
  // Grouping keeps the order of the rows, latest first. So `find` meets the latest reported
  // statement, and `at(-1)` is the earliest of those that are all still expected. A liability
  // without statements gets no entry.
  const latest = [...Map.groupBy(rows, ({ liabilityId }) => liabilityId).values()].flatMap(
    (ofOne) => ofOne.find(({ reportedCents }) => reportedCents !== null) ?? ofOne.at(-1) ?? [],
  );
  return new Map((await withPayments(scope, latest)).map((statement) => [statement.liabilityId, statement]));
});

async function requireStatement(scope: Scope, id: string) {
  const row = await selectStatements(scope).where('liabilityStatement.id', '=', id).executeTakeFirst();
  const [statement] = await withPayments(scope, [found(row, 'statement')]);
  return found(statement, 'statement');
}

type Changes = Partial<Pick<StatementRow, 'changedCents' | 'mark' | 'markedAt'>>;

async function changeStatement(scope: Scope, id: string, changes: Changes) {
  await scope.db.updateTable('liabilityStatement').set(changes).where('id', '=', id).execute();
  return requireStatement(scope, id);
}

/** Sets what a statement comes to, or gives it back the reported amount. */
export async function changeBillAmount(
  scope: Scope,
  id: string,
  { amount, revertToOriginal }: { amount?: string | null; revertToOriginal?: boolean | null },
) {
  // Comes before any write, so an unknown id is refused, and also gives the reported amount for
  // the comparison below.
  const { reportedCents } = await requireStatement(scope, id);
  if (revertToOriginal) return changeStatement(scope, id, { changedCents: null });
  const field = 'userBillAmount';
  if (amount === null || amount === undefined) throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field });
  const cents = toCents(Number(amount), field);
  if (cents < 0) throw new Refusal("This amount can't be negative.", { field });
  // Typing in the reported amount counts as no change: with 120.00 reported, 120.00 is stored as
  // null. On an expected statement any amount is kept, until `closeStatement` clears it.
  return changeStatement(scope, id, { changedCents: cents === reportedCents ? null : cents });
}

/** A mark is kept only where it says something else than the payments do. */
export async function markStatement(scope: Scope, id: string, isPaid: boolean) {
  await requireStatement(scope, id);
  // The old mark has to go first, or `statusOf` would return it instead of what the payments say.
  const { status } = await changeStatement(scope, id, { mark: null, markedAt: null });
  // A partially paid bill that is called unpaid gets no mark, since both mean that it isn't paid;
  // it stays partially paid.
  if ((status === 'paid') === isPaid) return requireStatement(scope, id);
  return changeStatement(scope, id, { mark: isPaid ? 'paid' : 'unpaid', markedAt: scope.now().toISOString() });
}
