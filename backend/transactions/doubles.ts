import { sortBy } from 'es-toolkit';
import { lookAlike, type Account } from '../accounts/accounts.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { selectExisting } from './filters.ts';
import { findKnown, type Booking } from './known.ts';
import { readOwnLists, readSelfKeptIds } from './selfKept.ts';

/** How many of its latest transactions are read at once to compare an account. */
const COMPARED = 200;
/** For SQLite, no limit. */
const ALL = -1;
/** How many different amounts two accounts have to share. Two savings accounts may get the same one each month. */
const MIN_AMOUNTS = 3;
/**
 * The share of the longer list that both have to have, since a few payments in a wallet may be like some of many by
 * chance.
 */
const MIN_SHARE = 0.6;
/** The same share of what a bank tells, where people have written down all that they spend in one list. */
const MIN_SHARE_IN_OWN_LIST = 1 / 4;

/** Gives the latest transactions of a list, or the latest up to a day. */
type ReadUntil = (day?: string) => Promise<Booking[]>;

/** Reads a list only as far back as somebody asks, and nothing twice, however many others it is compared with. */
function createReader(readMore: (after?: Booking) => Promise<readonly Booking[]>): ReadUntil {
  const rows: Booking[] = [];
  let isWhole = false;
  return async (day = '9999') => {
    for (;;) {
      const first = rows.findIndex(({ date }) => date <= day);
      const latest = first < 0 ? [] : rows.slice(first, first + COMPARED);
      if (isWhole || latest.length === COMPARED) return latest;
      const more = await readMore(rows.at(-1));
      for (const row of more) rows.push(row);
      isWhole = more.length < COMPARED;
    }
  };
}

type ToldBy = NonNullable<Booking['toldBy']>;

/**
 * Reads an account's transactions, the latest first, or those that come after one of them. With `listId`, only those
 * that this file has brought.
 */
async function readLatest(
  scope: Scope,
  { accountId, toldBy, listId }: { accountId: string; toldBy: ToldBy; listId?: string },
  count: number,
  after?: Booking,
) {
  const rows = await selectExisting(scope)
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'date', 'cents', 'statement', 'wasUnknown', 'merchant.name'])
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
    .$if(listId !== undefined, (query) => query.where('arrivalId', '=', listId ?? ''))
    .$if(after !== undefined, (query) =>
      query.where(({ eb, refTuple, tuple }) =>
        eb(refTuple('date', 'transaction.id'), '<', tuple(after?.date ?? '', after?.id ?? '')),
      ),
    )
    .orderBy('date', 'desc')
    .orderBy('transaction.id', 'desc')
    .limit(count)
    .execute();
  return rows.map(({ statement, name, ...row }) => ({
    ...row,
    words: statement === null ? undefined : `${name} ${statement}`,
    toldBy,
  }));
}

/** Lists the accounts that count in the net worth or in reports. Those of banks come first, and people's own lists last. */
async function listCounting(scope: Scope) {
  const selfKeptIds = await readSelfKeptIds(scope);
  const accounts = await scope.db
    .selectFrom('account')
    .selectAll()
    .where('deletedAt', 'is', null)
    .where(({ or, eb }) => or([eb('includeInNetWorth', '=', true), eb('hideTransactionsFromReports', '=', false)]))
    .orderBy('isManual')
    .orderBy('createdAt')
    .orderBy('id')
    .execute();
  const counting = accounts.map((account) => {
    const isSelfKept = selfKeptIds.has(account.id);
    const toldBy = isSelfKept ? 'people' : 'bank';
    return {
      account,
      isSelfKept,
      readUntil: createReader((after) => readLatest(scope, { accountId: account.id, toldBy }, COMPARED, after)),
    };
  });
  return sortBy(counting, ['isSelfKept']);
}

const countAmounts = (bookings: readonly Booking[]) => new Set(bookings.map(({ cents }) => cents)).size;

/**
 * Whether two accounts share enough transactions to be the same: `same` are those of the longer list that both have.
 */
function areEnough(same: readonly Booking[], many: readonly Booking[], minShare: number) {
  // What a couple pays alike each month is many transactions, but few amounts.
  const amounts = countAmounts(same);
  return amounts >= MIN_AMOUNTS && amounts >= countAmounts(many) * minShare && same.length >= many.length * minShare;
}

/**
 * Whether two lists of transactions, each with its latest ones first, are of the same account. Undefined where they are
 * too short to say so. What people keep for all of their accounts may be much longer than what the bank tells of one.
 */
async function areSame(one: readonly Booking[], other: readonly Booking[]) {
  const since = [one, other]
    .map((list) => list.at(-1)?.date ?? '9999')
    .reduce((day, next) => (day > next ? day : next));
  const isOwnList = one[0]?.toldBy !== other[0]?.toldBy;
  const minShare = isOwnList ? MIN_SHARE_IN_OWN_LIST : MIN_SHARE;
  const [few = [], many = []] = sortBy(
    [one, other].map((list) => list.filter(({ date }) => date >= since)),
    [(list) => (isOwnList ? list[0]?.toldBy === 'bank' : list.length)],
  );
  if (countAmounts(many) < MIN_AMOUNTS) return undefined;
  // Most have too few amounts in common to be worth a closer look.
  const amounts = new Set(many.map(({ cents }) => cents));
  const alike = few.filter(({ cents }) => amounts.has(cents));
  if (!areEnough(alike, many, minShare)) return false;
  const found = await findKnown(few, many);
  const same = few.filter(({ id }) => found.has(id));
  return areEnough(same, many, minShare);
}

/** Whether two accounts have the same transactions in the last days that both cover. */
async function haveSame(readOne: ReadUntil, readOther: ReadUntil) {
  const [one] = await readOne();
  const [other] = one ? await readOther() : [];
  if (!one || !other) return undefined;
  const day = one.date < other.date ? one.date : other.date;
  return areSame(await readOne(day), await readOther(day));
}

/** How far two balances of one account may differ, since one login may have read it some hours before the other. */
const SAME_BALANCE = 0.01;

/**
 * Whether two accounts of different logins look alike, and had the same balance on the last day for which both have
 * one.
 */
async function haveSameBalance(scope: Scope, one: Account, other: Account) {
  const isOfTwoLogins = one.credentialId && other.credentialId && one.credentialId !== other.credentialId;
  if (!isOfTwoLogins || !lookAlike(one, other)) return false;
  const [day] = [one, other].map(({ balanceUpdatedAt }) => scope.dayOf(balanceUpdatedAt)).sort();
  const [held, heldThere] = [await readBalanceCents(scope, one, day), await readBalanceCents(scope, other, day)];
  return held !== 0 && Math.abs(held - heldThere) <= Math.abs(held) * SAME_BALANCE;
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
 * Finds duplicate accounts, whose transactions count twice, as when a bank is linked whose file was imported before, or
 * was linked by two members. With `isSelfKept`, the double is somebody's list for all accounts.
 */
export async function listDoubled(scope: Scope, accountIds: readonly string[]) {
  const wanted = new Set(accountIds);
  const all = await listCounting(scope);
  const doubled: { account: Account; double: Account; isImported: boolean; isSelfKept: boolean }[] = [];
  for (const [index, { account: double, readUntil, ...other }] of all.entries()) {
    for (const { account, readUntil: readEarlier, ...earlier } of all.slice(0, index)) {
      const isAsked = wanted.has(account.id) || wanted.has(double.id);
      const isSelfKept = other.isSelfKept && !earlier.isSelfKept;
      if (!isAsked || (account.isAsset !== double.isAsset && !isSelfKept)) continue;
      // Of most loans and investments, a bank tells too little to compare.
      if ((await haveSame(readEarlier, readUntil)) ?? (await haveSameBalance(scope, account, double)))
        doubled.push({ account, double, isSelfKept, isImported: await hasImported(scope, double.id) });
    }
  }
  return doubled;
}

/** Finds the duplicates of an account's transactions that count in reports in another account, by that account's id. */
export async function listDoubledTransactions(scope: Scope, accountId: string) {
  const twice = new Map<string, { accountId: string; doubleId: string }>();
  for (const { account, double, isSelfKept } of await listDoubled(scope, [accountId])) {
    const { id, hideTransactionsFromReports } = account.id === accountId ? double : account;
    if (hideTransactionsFromReports) continue;
    const readAll = (each: string) =>
      readLatest(scope, { accountId: each, toldBy: isSelfKept && each === double.id ? 'people' : 'bank' }, ALL);
    const own = await readAll(accountId);
    const others = (await readAll(id)).filter(({ wasUnknown }) => !wasUnknown);
    const found = await findKnown(own, others);
    for (const [ownId, doubleId] of found) twice.set(ownId, { accountId: id, doubleId });
  }
  return Map.groupBy(
    [...twice].map(([id, double]) => ({ id, ...double })),
    (pair) => pair.accountId,
  );
}

/**
 * Lists what people's lists for all accounts have brought into accounts that are there for something else. Whoever
 * wants it out again takes back the list, and not the account.
 */
async function listParts(scope: Scope, counting: Awaited<ReturnType<typeof listCounting>>) {
  const lists = await readOwnLists(scope);
  const brought = await scope.db
    .selectFrom('transaction')
    .select(['accountId', 'arrivalId'])
    .distinct()
    .where(isAmong('arrivalId', lists))
    .execute();
  return counting.flatMap(({ account, isSelfKept }) => {
    const ids = new Set(brought.flatMap(({ accountId, arrivalId }) => (accountId === account.id ? arrivalId : [])));
    const own = lists.filter(({ id }) => ids.has(id));
    const isMadeForThem = isSelfKept && own.some(({ createdAt }) => createdAt <= account.createdAt);
    if (isMadeForThem) return [];
    return own.map(({ id: listId, fileName: listName }) => {
      const part = { accountId: account.id, toldBy: 'people', listId } as const;
      const readUntil = createReader((after) => readLatest(scope, part, COMPARED, after));
      return { account, isSelfKept: false, listName, readUntil };
    });
  });
}

/**
 * Gives the search for accounts that have the same transactions as a file, whose latest ones come first. One that is for
 * all accounts was compared with all but other people's lists before. `listName` is such a list that has brought them.
 */
export async function createDoubleFinder(scope: Scope, { isForAll }: { isForAll: boolean }) {
  const counting = await listCounting(scope);
  const whole = counting.map((each) => ({ ...each, listName: null }));
  const own = isForAll
    ? whole.filter(({ isSelfKept }) => isSelfKept)
    : [...(await listParts(scope, counting)), ...whole];
  const toldBy = isForAll ? 'people' : 'bank';
  return async (readList: () => Promise<readonly Booking[]>) => {
    const readUntil = createReader(async (after) =>
      after ? [] : (await readList()).map((row) => ({ ...row, toldBy })),
    );
    const same = new Map<string, { account: Account; isSelfKept: boolean; listName: string | null }>();
    for (const { account, isSelfKept, listName, readUntil: readKnown } of own) {
      if (same.has(account.id) || !(await haveSame(readKnown, readUntil))) continue;
      same.set(account.id, { account, isSelfKept: isSelfKept && !isForAll, listName });
    }
    return [...same.values()];
  };
}
