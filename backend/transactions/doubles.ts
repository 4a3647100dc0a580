import { sortBy } from 'es-toolkit';
import type { Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { selectExisting } from './filters.ts';
import { findKnown, type Booking, type Span } from './known.ts';
import { selectDay } from './records.ts';

/** The latest ones tell whether two are the same. */
const COMPARED = 200;
const EVER: Span = ['', '9999'];
/** For SQLite, no limit. */
const ALL = -1;
/** Two savings accounts may get the same amount each month. */
const MIN_AMOUNTS = 3;
/** Of the account with more of them: a few in a wallet may be like some of many by chance. */
const MIN_SHARE = 0.6;

type Known = Account & { firstDay: string | null; lastDay: string | null };

/** The accounts that count for anything, with the days of which their transactions tell. */
const listCounting = ({ db }: Scope): Promise<Known[]> =>
  db
    .selectFrom('account')
    .selectAll('account')
    .select((account) => [selectDay(account, 'first').as('firstDay'), selectDay(account, 'last').as('lastDay')])
    .where('deletedAt', 'is', null)
    .where(({ or, eb }) => or([eb('includeInNetWorth', '=', true), eb('hideTransactionsFromReports', '=', false)]))
    .execute();

async function readLatest(scope: Scope, accountId: string, [first, last]: Span, count = COMPARED) {
  const rows = await selectExisting(scope)
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'date', 'cents', 'statement', 'wasUnknown', 'merchant.name'])
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
    .where('date', '>=', first)
    .where('date', '<=', last)
    .orderBy('date', 'desc')
    .limit(count)
    .execute();
  return rows.map(({ statement, name, ...row }) => ({
    ...row,
    words: statement === null ? undefined : `${name} ${statement}`,
  }));
}

const countAmounts = (bookings: readonly Booking[]) => new Set(bookings.map(({ cents }) => cents)).size;

/** Whether two lists, each with its latest ones first, tell of the same account. */
async function areSame(one: readonly Booking[], other: readonly Booking[]) {
  const since =
    [one, other]
      .map((list) => list.at(-1)?.date ?? '9999')
      .sort()
      .at(-1) ?? '';
  const [few = [], many = []] = sortBy(
    [one, other].map((list) => list.filter(({ date }) => date >= since)),
    [(list) => list.length],
  );
  const found = await findKnown(few, many);
  const same = few.filter(({ id }) => found.has(id));
  // What a couple pays alike each month is many transactions, but few amounts.
  const amounts = countAmounts(same);
  return amounts >= MIN_AMOUNTS && amounts >= countAmounts(many) * MIN_SHARE && same.length >= many.length * MIN_SHARE;
}

function findShared(one: Known, other: Known): Span | undefined {
  if (one.isAsset !== other.isAsset || !one.firstDay || !one.lastDay || !other.firstDay || !other.lastDay) return;
  const span = [
    one.firstDay > other.firstDay ? one.firstDay : other.firstDay,
    one.lastDay < other.lastDay ? one.lastDay : other.lastDay,
  ] as const;
  return span[0] <= span[1] ? span : undefined;
}

const hasImported = async ({ db }: Scope, accountId: string) =>
  !!(await db
    .selectFrom('transaction')
    .select('id')
    .where('accountId', '=', accountId)
    .where('arrivalId', '!=', '')
    .limit(1)
    .executeTakeFirst());

/**
 * Finds what counts twice since two accounts have the same transactions, as when a bank is linked whose file was imported
 * before. Of two that a bank tells of, the app has asked already.
 */
export async function listDoubled(scope: Scope, accountIds: readonly string[]) {
  const wanted = new Set(accountIds);
  const all = sortBy(await listCounting(scope), ['isManual', 'createdAt', 'id']);
  const doubled: { account: Account; double: Account; isImported: boolean }[] = [];
  for (const [index, double] of all.entries()) {
    if (!double.isManual) continue;
    for (const account of all.slice(0, index)) {
      const shared = wanted.has(account.id) || wanted.has(double.id) ? findShared(account, double) : undefined;
      if (!shared) continue;
      if (await areSame(await readLatest(scope, account.id, shared), await readLatest(scope, double.id, shared))) {
        doubled.push({ account, double, isImported: await hasImported(scope, double.id) });
      }
    }
  }
  return doubled;
}

/** Finds those of an account's transactions that others have paid as well, which count in reports, by the id of these. */
export async function listTwice(scope: Scope, accountId: string) {
  const twice = new Map<string, { accountId: string; doubleId: string }>();
  for (const { account, double } of await listDoubled(scope, [accountId])) {
    const { id, hideTransactionsFromReports } = account.id === accountId ? double : account;
    if (hideTransactionsFromReports) continue;
    const own = await readLatest(scope, accountId, EVER, ALL);
    const others = (await readLatest(scope, id, EVER, ALL)).filter(({ wasUnknown }) => !wasUnknown);
    const found = await findKnown(own, others);
    for (const [ownId, doubleId] of found) twice.set(ownId, { accountId: id, doubleId });
  }
  return Map.groupBy(
    [...twice].map(([id, double]) => ({ id, ...double })),
    (pair) => pair.accountId,
  );
}

/**
 * Finds the accounts that have what a list from elsewhere tells. `readRows` gives the latest of it in a span, and at most
 * so many.
 */
export async function listWithSame(scope: Scope, readRows: (span: Span, count: number) => Promise<Booking[]>) {
  const accounts: Account[] = [];
  for (const account of await listCounting(scope)) {
    if (!account.firstDay || !account.lastDay) continue;
    const rows = await readRows([account.firstDay, account.lastDay], COMPARED);
    const [first, last] = [rows.at(-1)?.date, rows[0]?.date];
    if (first && last && (await areSame(rows, await readLatest(scope, account.id, [first, last]))))
      accounts.push(account);
  }
  return accounts;
}
