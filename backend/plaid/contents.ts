import { escapeRegExp, partition, sumBy } from 'es-toolkit';
import type { AccountBase } from 'plaid';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';
import {
  centsOn,
  findLastTold,
  markBalanceUpdated,
  notAfterToday,
  readMoves,
  rewriteBalances,
  tellOfComingOrGoing,
} from '../accounts/balances.ts';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { workOutHistory } from '../accounts/dailyBalances.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay, stampAfter } from '../frame/dates.ts';
import type { Row } from '../frame/tables.ts';
import { listCoverable } from '../transactions/wallets.ts';
import { toBalance } from './accountTypes.ts';
import { toBankTransaction, tradeToBankTransaction, type Accounts } from './bankTransactions.ts';
import { findOrigination, readTerms, type Terms } from './debts.ts';
import { takeInPastOfWallet } from './earlierBalances.ts';
import { takeInHoldings } from './holdings.ts';
import type { Linked } from './linkedAccounts.ts';
import { isAllTold, WAITING_ENDS_AFTER_MS, type News } from './news.ts';
import { identify } from './sameAccount.ts';
import type { Settled } from './settling.ts';
import { isLongAgo } from './standing.ts';
import { takeInStatements } from './statements.ts';
import type { LastTold } from './tables.ts';
import { listTakenBack, takeInChanges } from './transactions.ts';

type Item = Row<'plaidItem'>;

/** How many days late a bank may tell of a booking. Those of a weekend come on Monday or Tuesday. */
const TOLD_WITHIN_DAYS = 14;

type DailyCents = ReadonlyMap<number, number>;

/** Reads by how much the transactions of each day changed an account. */
async function readDailyMoves(scope: Scope, accountId: string): Promise<DailyCents> {
  const byDay = Map.groupBy(await readMoves(scope, accountId), ({ day }) => day);
  return new Map([...byDay].map(([day, moves]) => [day, sumBy(moves, ({ cents }) => cents)]));
}

/**
 * Finds the bookings from before a day that the bank tells of only now, and whose amounts its earlier balances lacked. If the newer
 * bookings alone explain by how much the balance has changed, it had the late ones already.
 */
async function findLate(scope: Scope, accountId: string, changeCents: number, since: number, before: DailyCents) {
  const after = await readDailyMoves(scope, accountId);
  const news = [...new Set([...before.keys(), ...after.keys()])]
    .map((day) => ({ day, cents: (after.get(day) ?? 0) - (before.get(day) ?? 0) }))
    .filter(({ cents }) => cents !== 0);
  const [late, newer] = partition(news, ({ day }) => day < since);
  const left = changeCents - sumBy(newer, ({ cents }) => cents);
  const isInBalance = Math.abs(left) < Math.abs(left - sumBy(late, ({ cents }) => cents));
  return isInBalance ? [] : late.filter(({ day }) => day >= toDayNumber(scope.today()) - TOLD_WITHIN_DAYS);
}

/** What was known of an account before the bank's latest answer. */
interface Known {
  /** The first day of which the bank hadn't told anything, or the first one of a new account that is no wallet. */
  since: string;
  isNew: boolean;
  movesBefore: DailyCents;
}

/**
 * Works out an account's balances since a day from what it holds now and what was booked since. Of an account that isn't new, the
 * balances before the first of these bookings stay, except that late bookings are added to them. Gives whether the account was emptied,
 * or has got something again.
 */
async function takeInBalance(scope: Scope, accountId: string, cents: number, { since, isNew, movesBefore }: Known) {
  const today = toDayNumber(scope.today());
  const known = await findLastTold(scope, accountId, 'connection');
  const change = cents - (known?.dailyCents.at(-1) ?? cents);
  const late = known && !isNew ? await findLate(scope, accountId, change, toDayNumber(since), movesBefore) : [];
  const told = { number: 0, source: 'connection', firstDay: today, dailyCents: [cents] };
  const moves = await readMoves(scope, accountId, since);
  const history = workOutHistory([told], moves, today);
  const historyFrom = isNew ? toDayNumber(since) : moves.reduce((first, { day }) => Math.min(first, day), today);
  // The days before any balance was told follow the bookings by themselves.
  const lateFrom = Math.max(known?.firstDay ?? today, Math.min(...late.map(({ day }) => day)));
  const before = await rewriteBalances(
    scope,
    accountId,
    fromDayNumber(Math.min(historyFrom, lateFrom)),
    (balance, day) =>
      day < historyFrom
        ? balance + sumBy(late, (each) => (each.day <= day ? each.cents : 0))
        : centsOn(history, Math.max(day, history.firstDay)),
  );
  return (before === 0) !== (cents === 0);
}

/** The first day of an account's history at its bank: the day before its first transaction. */
async function findOpeningDay({ db, today }: Scope, accountId: string) {
  const { date } = await db
    .selectFrom('transaction')
    .select(({ fn }) => fn.min('date').as('date'))
    .where('accountId', '=', accountId)
    .executeTakeFirstOrThrow();
  return date && date < today() ? shiftDay(date, { days: -1 }) : today();
}

/** Sets what Plaid says anew, unless a person has set something else since. */
function mergeTerms(account: Account, before: LastTold | null, terms: Terms | undefined) {
  const changes: Partial<Terms> = {};
  for (const name of ['minimumPaymentCents', 'apr', 'interestRate'] as const) {
    const value = terms?.[name];
    if (value !== undefined && account[name] === (before?.[name] ?? null)) changes[name] = value;
  }
  return changes;
}

/** A card that was replaced has other last digits, and its name may hold them too. */
function followDigits({ name, mask }: Account, { mask: told }: AccountBase) {
  if (!told || told === mask) return {};
  return {
    mask: told,
    name: mask ? name.replace(new RegExp(`(?<!\\d)${escapeRegExp(mask)}(?!\\d)`), () => told) : name,
  };
}

/** Whether a new login is still to tell what came before it. Some banks never say that all has come. */
const isPastToCome = ({ now }: Scope, { createdAt }: Item, news: News) =>
  !isAllTold(news) && createdAt > stampAfter(now(), -WAITING_ENDS_AFTER_MS);

/** What is needed for the new balances besides the bank's answer. */
interface BalanceContext {
  costs: ReadonlyMap<string, LastTold['costs']>;
  /** The accounts that are new to this login. */
  added: ReadonlySet<string>;
  /** What had come and gone on each account, as far as it was known until now. */
  movesBefore: ReadonlyMap<string, DailyCents>;
  lastReachedAt?: string;
}

/** Saves the new balances and terms of accounts. Gives whether any was emptied, or has got something again. */
async function takeInBalances(
  scope: Scope,
  item: Item,
  taking: ReadonlyMap<string, Linked>,
  news: News,
  { costs, added, movesBefore, lastReachedAt }: BalanceContext,
) {
  const terms = readTerms(news.debts, news.accounts, scope.today());
  const { reachedAt } = news;
  // The transactions since then come later.
  const reachedOn = reachedAt && !isLongAgo(scope, reachedAt) ? scope.dayOf(reachedAt) : undefined;
  let isAnyEmptied = false;
  for (const [plaidId, { told: before, ...account }] of taking) {
    const told = news.accounts.find(({ account_id }) => account_id === plaidId)!;
    const { cents, ...balance } = toBalance(told);
    const ofDebt = terms.get(plaidId);
    const originatedOn = findOrigination(news.debts, plaidId) ?? account.originatedOn;
    await scope.db
      .updateTable('account')
      .set({ ...balance, ...followDigits(account, told), ...mergeTerms(account, before, ofDebt), originatedOn })
      .where('id', '=', account.id)
      .execute();
    const knownUntil = before?.knownUntil ?? scope.dayOf(account.balanceUpdatedAt);
    const now: LastTold = {
      ...before,
      knownUntil: isPastToCome(scope, item, news) ? knownUntil : reachedOn,
      ...ofDebt,
      identity: identify(told),
      costs: costs.get(account.id) ?? before?.costs,
    };
    await scope.db
      .updateTable('plaidAccount')
      .set({ told: JSON.stringify(now) })
      .where('accountId', '=', account.id)
      .execute();
    if (cents !== null) {
      // An account that was kept from an earlier connection goes on from there, and no bank tells what an investment was worth
      // before.
      const isNew =
        account.type !== INVESTMENT_TYPE &&
        account.createdAt >= item.createdAt &&
        (added.has(account.id) || !item.hasHistory);
      // Without what has moved it, a balance says nothing of the days before.
      const next = news.failures.transactions ? scope.today() : shiftDay(knownUntil, { days: 1 });
      const openingDay = isNew ? await findOpeningDay(scope, account.id) : undefined;
      const isCoverable = isNew && (await listCoverable(scope)).has(account.id);
      const known = {
        since: openingDay && !isCoverable ? openingDay : notAfterToday(scope, next),
        isNew,
        movesBefore: movesBefore.get(account.id) ?? new Map<number, number>(),
      };
      isAnyEmptied = (await takeInBalance(scope, account.id, cents, known)) || isAnyEmptied;
      if (openingDay && isCoverable) await takeInPastOfWallet(scope, account, openingDay);
    }
    await markBalanceUpdated(scope, account.id, lastReachedAt);
  }
  return isAnyEmptied;
}

/** Whether any account has got its first transactions. */
async function hasAnyBegun({ db }: Scope, accounts: readonly Account[], countNew: (accountId: string) => number) {
  for (const { id } of accounts) {
    const newCount = countNew(id);
    if (newCount === 0) continue;
    const earlier = db.selectFrom('plaidTransaction').select('plaidId').where('accountId', '=', id).offset(newCount);
    if (!(await earlier.limit(1).executeTakeFirst())) return true;
  }
  return false;
}

/**
 * Reads which transactions are new, changed or taken back. Accounts that their bank no longer lists keep what they
 * have.
 */
async function readChanges(scope: Scope, accounts: Accounts, { transactions, trades, accounts: standing }: News) {
  const [investments, others] = partition(
    standing.flatMap(({ account_id }) => accounts.get(account_id) ?? []),
    ({ type }) => type === INVESTMENT_TYPE,
  );
  const booked = (transactions?.told ?? []).flatMap((each) => toBankTransaction(accounts, each));
  const traded = (trades?.told ?? []).flatMap((each) => tradeToBankTransaction(accounts, each));
  return {
    told: [...booked, ...traded],
    removed: [
      ...(transactions?.removed ?? []),
      ...(transactions ? await listTakenBack(scope, others, booked, transactions) : []),
      ...(trades ? await listTakenBack(scope, investments, traded, trades) : []),
    ],
  };
}

/** Takes in what a connection's accounts have, as it was when their institution was last reached. Gives what is new. */
export async function takeInContents(
  scope: Scope,
  item: Item,
  { own, added, isAnyGone }: Settled,
  news: News,
  lastReachedAt?: string,
) {
  const open = new Map(
    own.flatMap((account) =>
      account.plaidId && !account.closedOn && !account.deletedAt ? [[account.plaidId, account] as const] : [],
    ),
  );
  const isTold = new Set(news.accounts.map(({ account_id }) => account_id));
  const taking = new Map([...open].filter(([plaidId]) => isTold.has(plaidId)));
  const movesBefore = new Map<string, DailyCents>();
  for (const { id } of taking.values()) movesBefore.set(id, await readDailyMoves(scope, id));
  const changes = await takeInChanges(scope, open, {
    ...(await readChanges(scope, open, news)),
    isPast: (accountId) => !item.hasHistory || added.has(accountId),
  });
  const toldOf = new Map(own.map(({ id, told }) => [id, told ?? {}]));
  const costs = news.holdings
    ? await takeInHoldings(scope, taking, news.holdings, toldOf)
    : new Map<string, LastTold['costs']>();
  const isAnyEmptied = await takeInBalances(scope, item, taking, news, { costs, added, movesBefore, lastReachedAt });
  if (news.debts) await takeInStatements(scope, taking, news.debts);
  const hasAnyComeOrGone = isAnyGone || isAnyEmptied || added.size > 0 || !item.hasHistory;
  if (hasAnyComeOrGone || (await hasAnyBegun(scope, own, changes.countNew))) await tellOfComingOrGoing(scope);
  return changes;
}
