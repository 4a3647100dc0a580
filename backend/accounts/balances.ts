import { isEqual, maxBy, sortBy } from 'es-toolkit';
import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, shiftDay, stampAfter } from '../frame/dates.ts';
import { defineLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { loadAccount, type Account } from './accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from './days.ts';
import { EARLIEST_DAY, workOutHistory, type GivenBalances, type History, type Move } from './dailyBalances.ts';
import { readPaidIn } from './paidIn.ts';

const YEARS_AHEAD = 10;

type Days = Pick<GivenBalances, 'firstDay' | 'dailyCents'>;

/** Refuses a day on which no money can have moved: a mistyped year would draw out the charts over decades. */
export function checkBookingDay({ today }: Scope, day: string, field: string) {
  if (toDayNumber(day) < EARLIEST_DAY || day > shiftDay(today(), { years: YEARS_AHEAD })) {
    throw new Refusal('Please check the year of this date.', { field });
  }
  return day;
}

export const lastDayOf = ({ firstDay, dailyCents }: Days) => firstDay + dailyCents.length - 1;

/** The balance on a day, which is 0 before the history begins. */
export const centsOn = ({ firstDay, dailyCents }: History, day: number) =>
  dailyCents[Math.min(day - firstDay, dailyCents.length - 1)] ?? 0;

export const loadHistory = defineLoader<History>(async ({ db }, accountIds) => {
  const rows = await db.selectFrom('balanceHistory').selectAll().where('accountId', 'in', accountIds).execute();
  return new Map(
    rows.map((row) => [row.accountId, { firstDay: toDayNumber(row.firstDay), dailyCents: row.dailyCents }]),
  );
});

export async function tellOfChange(scope: Scope, accountId: string) {
  for (const feature of scope.features) await feature.onAccountChanged?.(scope, accountId);
}

export async function tellOfComingOrGoing(scope: Scope) {
  for (const feature of scope.features) await feature.onAccountsComeOrGone?.(scope);
}

async function saveHistory(scope: Scope, accountId: string, history: History) {
  const { db } = scope;
  await db.deleteFrom('balanceHistory').where('accountId', '=', accountId).execute();
  await db
    .insertInto('balanceHistory')
    .values({
      accountId,
      firstDay: fromDayNumber(history.firstDay),
      lastDay: fromDayNumber(lastDayOf(history)),
      dailyCents: JSON.stringify(history.dailyCents),
    })
    .execute();
  await tellOfChange(scope, accountId);
}

async function readTold({ db }: Scope, accountId: string): Promise<GivenBalances[]> {
  const rows = await db.selectFrom('toldBalance').selectAll().where('accountId', '=', accountId).execute();
  return rows.map(({ firstDay, ...told }) => ({ ...told, firstDay: toDayNumber(firstDay) }));
}

/** Finds the balances that came last for an account, from any source or from this one. */
export async function findLastTold(scope: Scope, accountId: string, source?: string) {
  const told = (await readTold(scope, accountId)).filter((each) => !source || each.source === source);
  return maxBy(told, ({ number }) => number);
}

/** What has come and gone on an account, day by day. Pending amounts aren't in its balance yet. */
export async function readMoves({ db }: Scope, accountId: string, since = ''): Promise<Move[]> {
  const ofTransactions = db
    .selectFrom('transaction')
    .where('accountId', '=', accountId)
    .where('inBalanceFrom', '>=', since)
    .where('pending', '=', false)
    .where('arrivalId', 'not in', db.selectFrom('arrival').select('id'))
    .select((eb) => [
      eb.ref('inBalanceFrom').$notNull().as('date'),
      'toldBefore',
      eb.fn.sum<number>('cents').as('cents'),
    ])
    .groupBy(['inBalanceFrom', 'toldBefore']);
  const kept = db
    .selectFrom('keptMove')
    .where('accountId', '=', accountId)
    .where('inBalanceFrom', '>=', since)
    .select(({ fn }) => ['inBalanceFrom as date', 'toldBefore', fn.sum<number>('cents').as('cents')])
    .groupBy(['inBalanceFrom', 'toldBefore']);
  const moves = [...(await ofTransactions.execute()), ...(await kept.execute())];
  return moves.map(({ date, ...move }) => ({ ...move, day: toDayNumber(date) }));
}

/**
 * Finds the first day of which an account has balances. A first day that a member chose cuts off all before it, except what the
 * account's own transactions and files show. One that was found out only cuts off days on which there was nothing.
 */
function findBegin(
  { heldSince, isHeldSinceChosen }: Account,
  history: History,
  told: readonly GivenBalances[],
  moves: readonly Move[],
) {
  const begin = heldSince ? toDayNumber(heldSince) : EARLIEST_DAY;
  if (!isHeldSinceChosen) return centsOn(history, begin - 1) === 0 ? begin : EARLIEST_DAY;
  const shown = [
    ...moves.map(({ day }) => day - 1),
    ...told.flatMap(({ source, firstDay }) => (source === 'connection' ? [] : firstDay)),
  ];
  return shown.reduce((first, day) => Math.min(first, day), begin);
}

/** Works out an account's balances, also as they would be with something more. */
export async function workOutBalances(
  scope: Scope,
  account: Account,
  more: { told?: GivenBalances[]; moves?: Move[] } = {},
) {
  const { id, createdAt, balancesKeptFrom } = account;
  const told = [...(await readTold(scope, id)), ...(more.told ?? [])];
  const moves = [...(await readMoves(scope, id)), ...(more.moves ?? [])];
  const paidIn = await readPaidIn(scope, account, told);
  const history = workOutHistory(told, [...moves, ...paidIn], toDayNumber(scope.dayOf(createdAt)));
  const begin = Math.max(
    findBegin(account, history, told, moves),
    balancesKeptFrom ? toDayNumber(balancesKeptFrom) : 0,
  );
  return cutHistory(history, begin);
}

/**
 * Updates an account's daily balances, since its transactions have changed, or the balances that members, banks or
 * files gave.
 */
export async function updateBalances(scope: Scope, accountId: string) {
  const history = await workOutBalances(scope, found(await loadAccount(scope, accountId), 'account'));
  if (!isEqual(history, await loadHistory(scope, accountId))) await saveHistory(scope, accountId, history);
}

/** Cuts off the days before this one. */
export function cutHistory(history: History, firstDay: number): History {
  if (firstDay <= history.firstDay) return history;
  const days = daysBetween(firstDay, Math.max(firstDay, lastDayOf(history)));
  return { firstDay, dailyCents: days.map((day) => centsOn(history, day)) };
}

/** Deletes the balances that a connection told of the days before `firstDay`, where they only repeat the balance of that day. */
export async function forgetTold(scope: Scope, accountId: string, firstDay: number) {
  const told = (await readTold(scope, accountId)).find(({ source }) => source === 'connection');
  if (!told || told.firstDay >= firstDay || told.firstDay + told.dailyCents.length <= firstDay) return;
  const dailyCents = told.dailyCents.slice(firstDay - told.firstDay);
  const earlier = told.dailyCents.slice(0, firstDay - told.firstDay);
  // When old balances are cleared away, the rest is kept as the connection's, also what files have told.
  if (earlier.some((cents) => cents !== dailyCents[0])) return;
  await scope.db.deleteFrom('toldBalance').where('number', '=', told.number).execute();
  await saveBalances(scope, accountId, 'connection', { firstDay, dailyCents });
}

/** Saves balances as a source gives them. The account shows them only after `updateBalances`. */
export async function noteTold({ db }: Scope, accountId: string, source: string, { firstDay, dailyCents }: Days) {
  const told = { accountId, source, firstDay: fromDayNumber(firstDay), dailyCents: JSON.stringify(dailyCents) };
  await db.insertInto('toldBalance').values(told).execute();
}

/** Saves balances as a source gives them, and updates the account's daily ones. */
export async function saveBalances(scope: Scope, accountId: string, source: string, days: Days) {
  await noteTold(scope, accountId, source, days);
  await updateBalances(scope, accountId);
}

/** Replaces all that any source has given of an account's balances. */
export async function replaceTold(scope: Scope, accountId: string, days: Days) {
  const { isManual } = found(await loadAccount(scope, accountId), 'account');
  await scope.db.deleteFrom('toldBalance').where('accountId', '=', accountId).execute();
  await saveBalances(scope, accountId, isManual ? 'member' : 'connection', days);
}

/**
 * Replaces an account's balances from a day on, one after the other, by what `change` makes of them. Gives the latest balance that it
 * had before.
 */
export async function rewriteBalances(
  scope: Scope,
  accountId: string,
  fromDay: string,
  change: (cents: number, day: number) => number,
) {
  const before = found(await loadHistory(scope, accountId), 'account');
  const today = toDayNumber(scope.today());
  const from = Math.max(EARLIEST_DAY, Math.min(toDayNumber(fromDay), today));
  const told = (await readTold(scope, accountId)).find(({ source }) => source === 'connection');
  const firstDay = Math.min(told?.firstDay ?? from, from);
  const dailyCents = daysBetween(firstDay, Math.max(lastDayOf(before), today)).map((day) =>
    day < from
      ? (told?.dailyCents[day - firstDay] ?? null)
      : change(centsOn(before, Math.max(day, before.firstDay)), day),
  );
  await scope.db
    .deleteFrom('toldBalance')
    .where('number', '=', told?.number ?? 0)
    .execute();
  await saveBalances(scope, accountId, 'connection', { firstDay, dailyCents });
  return before.dailyCents.at(-1) ?? 0;
}

/** Replaces the balances that a connection told of an account's past. Those that it told of later days stay, and no others are added. */
export async function replacePast(scope: Scope, accountId: string, past: History) {
  const told = found(await findLastTold(scope, accountId, 'connection'), 'account');
  const dailyCents = daysBetween(past.firstDay, Math.max(lastDayOf(past), lastDayOf(told))).map((day) =>
    day <= lastDayOf(past) ? centsOn(past, day) : (told.dailyCents[day - told.firstDay] ?? null),
  );
  await scope.db.deleteFrom('toldBalance').where('number', '=', told.number).execute();
  await saveBalances(scope, accountId, 'connection', { firstDay: past.firstDay, dailyCents });
}

export async function markBalanceUpdated({ db, now }: Scope, accountId: string, updatedAt = now().toISOString()) {
  await db.updateTable('account').set({ balanceUpdatedAt: updatedAt }).where('id', '=', accountId).execute();
}

/** Loads the last day of an account's files. One that was updated within a day needs none of them. */
const loadLastDayOfFiles = defineLoader<string>(async ({ db, now }, accountIds) => {
  const rows = await db
    .selectFrom('account')
    .select(({ selectFrom }) => [
      'account.id',
      selectFrom('transaction')
        .select('date')
        .whereRef('accountId', '=', 'account.id')
        .where('arrivalId', '!=', '')
        .where('arrivalId', 'not in', db.selectFrom('arrival').select('id'))
        .orderBy('date', 'desc')
        .limit(1)
        .as('lastBooked'),
      selectFrom('toldBalance')
        .select(sql<string>`max(date(firstDay, (json_array_length(dailyCents) - 1) || ' days'))`.as('lastDay'))
        .whereRef('accountId', '=', 'account.id')
        .where('source', 'not in', ['member', 'connection'])
        .as('lastTold'),
    ])
    .where('account.id', 'in', accountIds)
    .where('balanceUpdatedAt', '<', stampAfter(now(), -DAY_MS))
    .execute();
  return new Map(rows.map(({ id, lastBooked, lastTold }) => [id, [lastBooked ?? '', lastTold ?? ''].sort()[1]!]));
});

/** Reads when an account was last updated. A file updates it until the file's last day. */
export async function readUpdatedAt(scope: Scope, { id, balanceUpdatedAt }: Account) {
  const lastDay = (await loadLastDayOfFiles(scope, id)) ?? '';
  if (lastDay <= scope.dayOf(balanceUpdatedAt)) return balanceUpdatedAt;
  const [noon, now] = [`${lastDay}T12:00:00.000Z`, scope.now().toISOString()];
  return noon < now ? noon : now;
}

/** Adds amounts to the balances of a linked account, each from its date on. */
export async function addToBalances(scope: Scope, accountId: string, amounts: { date: string; cents: number }[]) {
  const steps = sortBy(
    amounts.map(({ date, cents }) => ({ from: toDayNumber(date), cents })),
    ['from'],
  );
  let [next, added] = [0, 0];
  await rewriteBalances(scope, accountId, fromDayNumber(steps[0]?.from ?? Infinity), (balance, day) => {
    while ((steps[next]?.from ?? Infinity) <= day) added += steps[next++]?.cents ?? 0;
    return balance + added;
  });
  await markBalanceUpdated(scope, accountId);
}

/** A balance has no future, so a later date counts from today. */
export const notAfterToday = ({ today }: Scope, date: string) => (date < today() ? date : today());
