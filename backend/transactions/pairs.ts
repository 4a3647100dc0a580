import { chunk, range, sortBy } from 'es-toolkit';
import { expressionBuilder, sql, type SqlBool } from 'kysely';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import { loadAccount, type Account } from '../accounts/accounts.ts';
import { toDayNumber } from '../accounts/days.ts';
import { listCategories, loadCategory, readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { displayNameOf, listMembers } from '../household/members.ts';
import { loadInstitution } from '../institutions/institutions.ts';
import { isInSight, isOfArrival } from './filters.ts';
import { createComparison, type Half } from './halves.ts';
import { findSaid } from './kinds.ts';
import { createMemberTest } from './memberNames.ts';
import { readIds } from './selection.ts';
import { changeTransactions, type Cause, type Changes } from './writes.ts';

type Booking = Pick<
  Row<'transaction'>,
  'id' | 'accountId' | 'date' | 'cents' | 'inBalanceFrom' | 'toldBefore' | 'arrivalId'
>;
type Pair = Pick<Row<'transferPair'>, 'outId' | 'inId'>;

/** How many days may lie between the two halves of a transfer. */
const LONGEST_WAY = 5;
const WAYS = range(-LONGEST_WAY, LONGEST_WAY + 1).sort((one, other) => Math.abs(one) - Math.abs(other));
/**
 * How many possible other halves of a transaction are compared. Of more equal amounts, nobody could tell which one it
 * is.
 */
const MOST_ALIKE = 50;
/** How many transactions are compared at a time, so that each query covers only a few weeks. */
const ROWS_AT_ONCE = 500;

const eb = expressionBuilder<Tables, 'transaction'>();

/** Whether a transaction is half of a transfer whose other half is in another account of the household. */
export const hasOtherHalf = eb.exists(
  eb
    .selectFrom('transferPair')
    .select('transferPair.id')
    .where((pair) =>
      pair.or([pair('outId', '=', pair.ref('transaction.id')), pair('inId', '=', pair.ref('transaction.id'))]),
    ),
);

/** Selects the transactions whose other half may still be found. Parts of splits have none. */
const selectSingle = ({ db }: Scope) =>
  db
    .selectFrom('transaction')
    .select(['transaction.id', 'accountId', 'date', 'cents', 'inBalanceFrom', 'toldBefore', 'arrivalId'])
    .where('parentId', 'is', null)
    .where('isTrade', '=', false)
    .where('cents', '!=', 0)
    .where(eb.not(hasOtherHalf));

/**
 * Whether the file of a transaction says that it moved no balance, as where a wallet takes from a bank what it pays.
 */
const isPassedOn = ({ inBalanceFrom, toldBefore }: Booking) => inBalanceFrom === null && toldBefore === 0;

export const isAmongCents = (cents: readonly number[]) =>
  sql<SqlBool>`cents in (select value from json_each(${JSON.stringify(cents)}))`;

/**
 * Lists the transactions that can be the other half of one of these by their amount and day. `some` has to be in the
 * order of days. If these are still hidden, as a part of one import, the others may be of the same import.
 */
const listOpposite = (scope: Scope, some: readonly Booking[]) =>
  selectSingle(scope)
    .where('date', '>=', shiftDay(some[0]!.date, { days: -LONGEST_WAY }))
    .where('date', '<=', shiftDay(some.at(-1)!.date, { days: LONGEST_WAY }))
    .where(({ or, and, eb: is }) =>
      or([
        isAmongCents(some.flatMap((row) => (isPassedOn(row) ? [-row.cents, row.cents] : -row.cents))),
        and([is('inBalanceFrom', 'is', null), is('toldBefore', '=', 0), isAmongCents(some.map(({ cents }) => cents))]),
      ]),
    )
    .where(({ or }) => or([isInSight, isOfArrival(some[0]!.arrivalId)]))
    .execute();

/** Finds which of these merchants have transactions that somebody has sorted as income or spending. */
async function listSorted({ db }: Scope, merchantIds: readonly string[]) {
  const sorted = eb
    .selectFrom('transaction as sorted')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select('sorted.id')
    .where('categoryOverriddenAt', 'is not', null)
    .where('type', '!=', 'transfer');
  const rows = await db
    .selectFrom('merchant')
    .select('merchant.id')
    .where(isAmong('merchant.id', merchantIds))
    .where(({ exists, ref }) => exists(sorted.where('merchantId', '=', ref('merchant.id'))))
    .execute();
  return new Set(rows.map(({ id }) => id));
}

/** Reads what shows whether these transactions are halves of transfers, by their ids. */
async function readHalves(scope: Scope, ids: readonly string[]) {
  const rows = await scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .selectAll('transaction')
    .select('merchant.name')
    .where(isAmong('transaction.id', ids))
    .execute();
  const categories = new Map((await listCategories(scope)).map((category) => [category.id, category]));
  const sorted = await listSorted(scope, [...new Set(rows.map(({ merchantId }) => merchantId))]);
  const isMember = await createMemberTest(scope);
  const halves = new Map<string, Half>();
  for (const row of rows) {
    const account = found(await loadAccount(scope, row.accountId), 'account');
    const text = `${row.name} ${row.statement ?? ''}`;
    const { type, systemCategory } = found(categories.get(row.categoryId), 'category');
    halves.set(row.id, {
      id: row.id,
      cents: row.cents,
      day: toDayNumber(row.date),
      account,
      names: [account.name, (await loadInstitution(scope, account.credentialId))?.name ?? ''],
      text,
      isOfMember: isMember(row.name),
      said: findSaid(text, row.cents, account),
      type: systemCategory === 'uncategorized' || systemCategory === 'other_income' ? undefined : type,
      isChosen: row.categoryOverriddenAt !== null,
      // A text that names nobody says nothing of the next transfer.
      isSorted: sorted.has(row.merchantId) && !readName(row.statement ?? row.name).isNobody,
      isPassedOn: isPassedOn(row),
    });
  }
  return halves;
}

/** Gives a function that lists the transactions of other accounts with the same amount, the nearest days first. */
function createNearest(others: readonly Booking[]) {
  const toKey = (cents: number, day: number) => `${Math.abs(cents)} ${day}`;
  const byDay = Map.groupBy(others, ({ cents, date }) => toKey(cents, toDayNumber(date)));
  return ({ id, accountId, cents, date }: Booking) => {
    const near: { ids: readonly [string, string]; days: number }[] = [];
    for (const way of WAYS) {
      for (const other of byDay.get(toKey(cents, toDayNumber(date) + way)) ?? []) {
        if (other.accountId !== accountId) near.push({ ids: [id, other.id], days: Math.abs(way) });
        if (near.length === MOST_ALIKE) return near;
      }
    }
    return near;
  };
}

/**
 * Chooses the pairs of transactions that are transfers: those whose texts say it most clearly come first, then the
 * nearest ones.
 */
async function choosePairs(scope: Scope, some: readonly Booking[]) {
  const near = some.flatMap(createNearest(await listOpposite(scope, some)));
  if (near.length === 0) return [];
  const halves = await readHalves(scope, [...new Set(near.flatMap(({ ids }) => ids))]);
  const members = (await listMembers(scope)).map((member) => displayNameOf(member).toLowerCase());
  const compare = createComparison(members);
  const likely = near.map(({ ids, days }) => {
    const [one, other] = [halves.get(ids[0])!, halves.get(ids[1])!];
    return { one, other, days, likeness: compare(one, other) };
  });
  const taken = new Set<Half>();
  const pairs: Pair[] = [];
  for (const { one, other, likeness } of sortBy(likely, [(each) => -each.likeness, 'days'])) {
    if (likeness === 0 || taken.has(one) || taken.has(other)) continue;
    taken.add(one).add(other);
    const isOut = one.cents === other.cents ? other.isPassedOn : one.cents < 0;
    pairs.push(isOut ? { outId: one.id, inId: other.id } : { outId: other.id, inId: one.id });
  }
  return pairs;
}

/** Finds the other halves of these transactions, as far as they have none yet, and saves the pairs. */
export async function findPairs(scope: Scope, ids: readonly string[]) {
  const single = await selectSingle(scope).where(isAmong('transaction.id', ids)).execute();
  const pairs: Pair[] = [];
  for (const some of chunk(sortBy(single, ['date']), ROWS_AT_ONCE)) {
    const chosen = await choosePairs(scope, some);
    await insertMany(
      scope.db,
      'transferPair',
      chosen.map((pair) => ({ id: newId(), ...pair })),
    );
    pairs.push(...chosen);
  }
  return pairs;
}

/** Lists the pairs in which one of these transactions is the half that left its account. */
export const listPairsFrom = ({ db }: Scope, ids: readonly string[]): Promise<Pair[]> =>
  db.selectFrom('transferPair').select(['outId', 'inId']).where(isAmong('outId', ids)).execute();

/** Lists the pairs of which a half has come with this import. */
export const listPairsOf = ({ db }: Scope, arrivalId: string): Promise<Pair[]> =>
  db
    .selectFrom('transferPair')
    .innerJoin('transaction as gone', 'gone.id', 'outId')
    .innerJoin('transaction as come', 'come.id', 'inId')
    .select(['outId', 'inId'])
    .where((pair) => pair.or([pair('gone.arrivalId', '=', arrivalId), pair('come.arrivalId', '=', arrivalId)]))
    .execute();

/**
 * Finds the halves of transfers that still count as spent or earned, by the category that they should have. What
 * somebody chose stays, and so does what was spent: the payment of a loan where it came from, and what a wallet passed
 * on where it went.
 */
export async function findMoved(scope: Scope, pairs: readonly Pair[]) {
  const rows = await scope.db
    .selectFrom('transaction')
    .innerJoin('account', 'account.id', 'accountId')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select(['transaction.id', 'cents', 'categoryOverriddenAt', 'account.type', 'categoryGroup.type as categoryType'])
    .where(
      isAmong(
        'transaction.id',
        pairs.flatMap(({ outId, inId }) => [outId, inId]),
      ),
    )
    .execute();
  const rowOf = new Map(rows.map((row) => [row.id, row]));
  const moved = { transfer: [] as string[], credit_card_payment: [] as string[] };
  for (const { outId, inId } of pairs) {
    const [gone, come] = [rowOf.get(outId)!, rowOf.get(inId)!];
    const halves = [come.type !== 'loan' && gone, come.cents !== gone.cents && come];
    for (const half of halves) {
      if (!half || half.categoryOverriddenAt !== null || half.categoryType === 'transfer') continue;
      moved[come.type === 'credit' ? 'credit_card_payment' : 'transfer'].push(half.id);
    }
  }
  return moved;
}

/** Gives both halves of transfers a category that counts as neither spent nor earned. */
export async function sortPairs(scope: Scope, pairs: readonly Pair[], cause: Cause) {
  const moved = await findMoved(scope, pairs);
  const categoryIdOf = await readSystemCategoryIds(scope);
  for (const key of ['transfer', 'credit_card_payment'] as const) {
    await changeTransactions(scope, moved[key], { categoryId: categoryIdOf(key) }, cause);
  }
}

/** Finds the other halves of new transactions, and gives both halves the category of a transfer. */
export async function pairAdded(scope: Scope, ids: readonly string[], cause: Cause) {
  const pairs = await findPairs(scope, ids);
  if (pairs.length > 0) await sortPairs(scope, pairs, cause);
}

/**
 * Separates an account's transactions from their other halves, since it is to be deleted. Those may then be paired with
 * others.
 */
export async function partFromAccount({ db }: Scope, accountId: string) {
  const gone = db.selectFrom('transaction').select('transaction.id').where('accountId', '=', accountId);
  await db
    .deleteFrom('transferPair')
    .where((pair) => pair.or([pair('outId', 'in', gone), pair('inId', 'in', gone)]))
    .execute();
}

const listOfAccount = ({ db }: Scope, accountId: string) =>
  readIds(db.selectFrom('transaction').where('accountId', '=', accountId));

/** Pairs the transactions of a restored account again. */
export const pairAccount = async (scope: Scope, accountId: string) =>
  pairAdded(scope, await listOfAccount(scope, accountId), 'firstImport');

export const pairRenamed = defineJob<{ accountId: string }>({
  name: 'transactions.pairRenamed',
  async run({ data: { accountId }, transact }) {
    const ids = await transact((scope) => listOfAccount(scope, accountId));
    for (const some of chunk(ids, ROWS_AT_ONCE)) await transact((scope) => pairAdded(scope, some, 'firstImport'));
  },
});

/**
 * Finds the other halves of all transactions that came before anything looked for these. Their categories stay, and
 * with them the budgets of that time.
 */
export async function pairEarlier(transact: Transact<JobScope>) {
  const single = await transact((scope) => selectSingle(scope).orderBy('date').execute());
  for (const some of chunk(single, ROWS_AT_ONCE)) {
    const ids = some.map(({ id }) => id);
    await transact((scope) => findPairs(scope, ids));
  }
}

/**
 * Has an account's transactions paired anew once its name changes, since the texts of other banks may have named it so.
 */
export async function followName(scope: Scope, accountId: string, _: unknown, before: Account) {
  const account = await loadAccount(scope, accountId);
  if (account?.name !== before.name) await scope.schedule(pairRenamed, { accountId });
}

/**
 * Pairs transactions anew whose amount has changed. If somebody calls one half a transfer, the other becomes one, too.
 */
export async function pairChanged(scope: Scope, ids: readonly string[], changes: Changes, cause: Cause) {
  // Rules change new transactions before anybody sees them, and these are paired afterwards.
  if (cause === 'firstImport') return;
  if (changes.cents !== undefined) {
    const parted = await scope.db
      .deleteFrom('transferPair')
      .where(({ or }) => or([isAmong('outId', ids), isAmong('inId', ids)]))
      .returning(['outId', 'inId'])
      .execute();
    await pairAdded(scope, [...new Set([...ids, ...parted.flatMap(({ outId, inId }) => [outId, inId])])], cause);
  } else if (changes.categoryId && (await loadCategory(scope, changes.categoryId))?.type === 'transfer') {
    await pairAdded(scope, ids, cause);
  }
}
