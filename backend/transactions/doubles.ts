import { sortBy } from 'es-toolkit';
import { lookAlike, type Account } from '../accounts/accounts.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { selectExisting } from './filters.ts';
import { findKnown, type Booking } from './known.ts';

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

/** Reads an account's transactions, the latest first, or those that come after one of them. */
async function readLatest(scope: Scope, accountId: string, count: number, after?: Booking) {
  const rows = await selectExisting(scope)
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'date', 'cents', 'statement', 'wasUnknown', 'merchant.name'])
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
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
  }));
}

/** Lists the accounts that count in the net worth or in reports. Those of banks come first. */
async function listCounting(scope: Scope) {
  const accounts = await scope.db
    .selectFrom('account')
    .selectAll()
    .where('deletedAt', 'is', null)
    .where(({ or, eb }) => or([eb('includeInNetWorth', '=', true), eb('hideTransactionsFromReports', '=', false)]))
    .orderBy('isManual')
    .orderBy('createdAt')
    .orderBy('id')
    .execute();
  return accounts.map((account) => ({
    account,
    readUntil: createReader((after) => readLatest(scope, account.id, COMPARED, after)),
  }));
}

const countAmounts = (bookings: readonly Booking[]) => new Set(bookings.map(({ cents }) => cents)).size;

/**
 * Whether two accounts share enough transactions to be the same: `same` are those of the longer list that both have.
 */
function areEnough(same: readonly Booking[], many: readonly Booking[]) {
  // What a couple pays alike each month is many transactions, but few amounts.
  const amounts = countAmounts(same);
  return amounts >= MIN_AMOUNTS && amounts >= countAmounts(many) * MIN_SHARE && same.length >= many.length * MIN_SHARE;
}

/**
 * Whether two lists of transactions, each with its latest ones first, are of the same account. Undefined where they are
 * too short to say so.
 */
async function areSame(one: readonly Booking[], other: readonly Booking[]) {
  const since = [one, other]
    .map((list) => list.at(-1)?.date ?? '9999')
    .reduce((day, next) => (day > next ? day : next));
  const [few = [], many = []] = sortBy(
    [one, other].map((list) => list.filter(({ date }) => date >= since)),
    [(list) => list.length],
  );
  if (countAmounts(many) < MIN_AMOUNTS) return undefined;
  // Most have too few amounts in common to be worth a closer look.
  const amounts = new Set(many.map(({ cents }) => cents));
  const alike = few.filter(({ cents }) => amounts.has(cents));
  if (!areEnough(alike, many)) return false;
  const found = await findKnown(few, many);
  const same = few.filter(({ id }) => found.has(id));
  return areEnough(same, many);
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
 * was linked by two members.
 */
export async function listDoubled(scope: Scope, accountIds: readonly string[]) {
  const wanted = new Set(accountIds);
  const all = await listCounting(scope);
  const doubled: { account: Account; double: Account; isImported: boolean }[] = [];
  for (const [index, { account: double, readUntil }] of all.entries()) {
    for (const { account, readUntil: readEarlier } of all.slice(0, index)) {
      const isAsked = wanted.has(account.id) || wanted.has(double.id);
      if (!isAsked || account.isAsset !== double.isAsset) continue;
      // Of most loans and investments, a bank tells too little to compare.
      if ((await haveSame(readEarlier, readUntil)) ?? (await haveSameBalance(scope, account, double)))
        doubled.push({ account, double, isImported: await hasImported(scope, double.id) });
    }
  }
  return doubled;
}

/** Finds the duplicates of an account's transactions that count in reports in another account, by that account's id. */
export async function listDoubledTransactions(scope: Scope, accountId: string) {
  const twice = new Map<string, { accountId: string; doubleId: string }>();
  for (const { account, double } of await listDoubled(scope, [accountId])) {
    const { id, hideTransactionsFromReports } = account.id === accountId ? double : account;
    if (hideTransactionsFromReports) continue;
    const own = await readLatest(scope, accountId, ALL);
    const others = (await readLatest(scope, id, ALL)).filter(({ wasUnknown }) => !wasUnknown);
    const found = await findKnown(own, others);
    for (const [ownId, doubleId] of found) twice.set(ownId, { accountId: id, doubleId });
  }
  return Map.groupBy(
    [...twice].map(([id, double]) => ({ id, ...double })),
    (pair) => pair.accountId,
  );
}

/** Gives the search for accounts that have the same transactions as a list, whose latest ones come first. */
export async function createDoubleFinder(scope: Scope) {
  const own = await listCounting(scope);
  return async (readList: () => Promise<readonly Booking[]>) => {
    const readUntil = createReader(async (after) => (after ? [] : readList()));
    const same: Account[] = [];
    for (const known of own) if (await haveSame(known.readUntil, readUntil)) same.push(known.account);
    return same;
  };
}
