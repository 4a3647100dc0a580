import { sortBy, uniq } from 'es-toolkit';
import { expressionBuilder, sql, type SqlBool } from 'kysely';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { withCountedTime, type Account } from '../accounts/accounts.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { centsOn, loadHistory, workOutBalances } from '../accounts/balances.ts';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { History } from '../accounts/dailyBalances.ts';
import { listOwnTransfers } from '../accounts/paidIn.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { hasArrived } from '../transactions/filters.ts';
import { hasOtherHalf } from '../transactions/pairs.ts';
import { listCovered } from '../transactions/wallets.ts';
import type { AccountFacts, Move } from './accountFacts.ts';
import { LOOKED_AHEAD, LOOKED_BACK } from './rule.ts';

/** Whether an account's first day is found out from other accounts, since neither a member nor its own history says it. */
export const isBeginningDeduced = ({ heldSince, isHeldSinceChosen }: Account) =>
  heldSince !== null && !isHeldSinceChosen;

/** Selects what is kept of the transactions that somebody has cleared away. */
const selectCleared = (db: Scope['db']) => db.selectFrom('keptMove').where('goneWith', 'is not', null);

const eb = expressionBuilder<Tables, 'transaction'>();

const selectMoves = (db: Scope['db']) =>
  db
    .selectFrom('transaction')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select(['accountId', 'date', 'cents', 'categoryGroup.type', 'systemCategory'])
    .select(eb.not(hasOtherHalf).as('isLone'))
    .where('parentId', 'is', null)
    .where('isTrade', '=', false)
    .where(hasArrived);

/** Reads what came and went near the days on which some accounts were added, and all that was ever paid into investments. */
async function readMoves(scope: Scope, accounts: readonly Account[], mayBeNew: readonly Omit<AccountFacts, 'moves'>[]) {
  const { db } = scope;
  const spans = uniq(mayBeNew.map(({ addedOn }) => addedOn)).map(
    (day) => [fromDayNumber(day - LOOKED_BACK), fromDayNumber(day + LOOKED_AHEAD)] as const,
  );
  // Most purchases are far too small to be what an account held.
  const least = Math.min(...mayBeNew.map(({ firstCents }) => Math.abs(firstCents))) / 2;
  const isNear = eb.and([
    sql<SqlBool>`abs(cents) >= ${least}`,
    eb.or(spans.map(([first, last]) => eb.between('date', first, last))),
  ]);
  const investments = accounts.flatMap(({ id, type }) => (type === INVESTMENT_TYPE ? id : []));
  const rows = [
    ...(await selectMoves(db).where(isNear).where('accountId', 'not in', investments).execute()),
    ...(await selectMoves(db).where('accountId', 'in', investments).where(eb.not(hasOtherHalf)).execute()),
  ];
  const moves = new Map<string, Move[]>(accounts.map(({ id }) => [id, []]));
  for (const { accountId, date, cents, type, systemCategory, isLone } of rows) {
    const isTransfer = type === 'transfer' && systemCategory !== 'credit_card_payment';
    moves.get(accountId)?.push({ day: toDayNumber(date), cents, isTransfer, isLone: Boolean(isLone) });
  }
  for (const { id, createdAt } of accounts.filter(({ type }) => type === INVESTMENT_TYPE)) {
    for (const { date, cents } of await listOwnTransfers(scope, id, scope.dayOf(createdAt))) {
      moves.get(id)?.push({ day: toDayNumber(date), cents, isTransfer: true, isLone: false });
    }
  }
  const cleared = await selectCleared(db)
    .select(['accountId', 'inBalanceFrom', 'cents'])
    .where(({ or, between }) => or(spans.map(([first, last]) => between('inBalanceFrom', first, last))))
    .execute();
  for (const { accountId, inBalanceFrom, cents } of cleared) {
    moves.get(accountId)?.push({ day: toDayNumber(inBalanceFrom), cents, isTransfer: true, isLone: true });
  }
  return moves;
}

/** Whether any of these transactions has moved money that may lie in an account which was linked lately. */
export async function isAnyForNew({ db, now, dayOf }: Scope, ids: readonly string[]) {
  const newest = await db
    .selectFrom('account')
    .select('createdAt')
    .where('heldSince', 'is not', null)
    .where('createdAt', '>', stampAfter(now(), -LOOKED_BACK * DAY_MS))
    .orderBy('createdAt', 'desc')
    .executeTakeFirst();
  if (!newest) return false;
  const added = await selectMoves(db).where(isAmong('transaction.id', ids)).execute();
  return added.some(({ type, isLone, date }) => type === 'transfer' && (isLone || date <= dayOf(newest.createdAt)));
}

async function readFirstMoves({ db }: Scope) {
  const standing = await db
    .selectFrom('transaction')
    .select(({ fn }) => ['accountId', fn.min('date').as('date')])
    .where(hasArrived)
    .groupBy('accountId')
    .execute();
  const cleared = await selectCleared(db)
    .select(({ fn }) => ['accountId', fn.min('inBalanceFrom').as('date')])
    .groupBy('accountId')
    .execute();
  const latestFirst = sortBy([...standing, ...cleared], ['date']).reverse();
  return new Map(latestFirst.map(({ accountId, date }) => [accountId, toDayNumber(date)]));
}

/**
 * Reads the day of each account's first balance in an imported file. A list of balances from another app also shows by its own first
 * day which accounts were new later.
 */
async function readFirstFileBalances({ db }: Scope) {
  const told = await db
    .selectFrom('toldBalance')
    .innerJoin('fileImport', 'fileImport.id', 'source')
    .select(['accountId', 'firstDay', 'hasBalances', 'isOwn'])
    .select(({ fn }) =>
      fn
        .min('firstDay')
        .over((file) => file.partitionBy('source'))
        .as('fileBeginsOn'),
    )
    .orderBy('firstDay', 'desc')
    .execute();
  return new Map(
    told.map(({ accountId, firstDay, hasBalances, isOwn, fileBeginsOn }) => [
      accountId,
      {
        firstFileBalanceOn: toDayNumber(firstDay),
        fileBeginsOn: hasBalances && !isOwn ? toDayNumber(fileBeginsOn) : undefined,
      },
    ]),
  );
}

/** Reads an account's first day, where its own history or a member says it. */
function readSince({ heldSince, isHeldSinceChosen }: Account, history: History) {
  if (heldSince === null) return history.firstDay;
  return isHeldSinceChosen ? toDayNumber(heldSince) : undefined;
}

/** Reads what `findBeginnings` has to know of all accounts. */
export async function readAccounts(scope: Scope, accounts: readonly Account[]): Promise<AccountFacts[]> {
  const firstMoves = await readFirstMoves(scope);
  const filed = await readFirstFileBalances(scope);
  const covered = await listCovered(scope);
  const known = await Promise.all(
    withCountedTime(scope, accounts).map(async (account) => {
      const { id, type, subtype, createdAt, closedOn, originatedOn, invertSyncedBalance } = account;
      // Where a beginning was found, the days before it may be cut off.
      const isCut = isBeginningDeduced(account) && account.heldSince !== SINCE_EVER;
      const whole = isCut
        ? await workOutBalances(scope, { ...account, heldSince: SINCE_EVER })
        : await loadHistory(scope, id);
      const { firstDay, dailyCents } = found(whole, 'account');
      const history = { firstDay, dailyCents: invertSyncedBalance ? dailyCents.map((cents) => -cents) : dailyCents };
      const addedOn = toDayNumber(scope.dayOf(createdAt));
      return {
        id,
        kind: type === 'loan' ? subtype : type,
        isManual: account.isManual,
        isCovered: covered.has(id),
        isCounted: account.includeInNetWorth,
        addedOn,
        // A connection's accounts are added at once. Later on, each may go on with another one.
        addedWith: createdAt.slice(0, 'yyyy-MM-ddTHH:mm'.length),
        firstCents: centsOn(history, type === INVESTMENT_TYPE ? Math.max(addedOn, firstDay) : firstDay),
        history,
        firstTransactionOn: firstMoves.get(id) ?? Infinity,
        ...(filed.get(id) ?? { firstFileBalanceOn: Infinity }),
        closedOn: closedOn ? toDayNumber(closedOn) : Infinity,
        since: readSince(account, history),
        originatedOn: originatedOn ? toDayNumber(originatedOn) : undefined,
      };
    }),
  );
  const mayBeNew = known.filter(
    ({ since, firstCents, addedOn, firstTransactionOn }) =>
      since === undefined && firstCents !== 0 && firstTransactionOn > addedOn - LOOKED_BACK,
  );
  const movesOf = await readMoves(scope, accounts, mayBeNew);
  return known.map((account) => ({ ...account, moves: movesOf.get(account.id) ?? [] }));
}
