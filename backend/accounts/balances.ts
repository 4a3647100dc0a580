import { sortBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { defineLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { loadAccount } from './accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from './days.ts';

/** An account's closing balance on each day, negative where it is owed. The last one holds from then on. */
export interface History {
  firstDay: number;
  dailyCents: number[];
}

const EARLIEST_DAY = toDayNumber('1970-01-01');
const YEARS_AHEAD = 10;

/** Refuses a day on which no money can have moved: a mistyped year would draw out the charts over decades. */
export function checkBookingDay({ today }: Scope, day: string, field: string) {
  if (toDayNumber(day) < EARLIEST_DAY || day > shiftDay(today(), { years: YEARS_AHEAD })) {
    throw new Refusal('Please check the year of this date.', { field });
  }
  return day;
}

export const lastDayOf = ({ firstDay, dailyCents }: History) => firstDay + dailyCents.length - 1;

/** Zero before the history begins. */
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

export async function saveHistory(scope: Scope, accountId: string, history: History) {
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

/**
 * Replaces every balance from a day on, one after the other. A day before the history draws it out backwards; none lies in
 * the future.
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
  const firstDay = Math.min(before.firstDay, from);
  const dailyCents = daysBetween(firstDay, Math.max(lastDayOf(before), today)).map((day) => {
    const cents = centsOn(before, Math.max(day, before.firstDay));
    return day < from ? cents : change(cents, day);
  });
  await saveHistory(scope, accountId, { firstDay, dailyCents });
}

export async function markBalanceUpdated({ db, now }: Scope, accountId: string) {
  await db.updateTable('account').set({ balanceUpdatedAt: now().toISOString() }).where('id', '=', accountId).execute();
}

/**
 * A history that began with an amount which has gone begins with the next one, or with the account itself: what lies
 * between is dropped.
 */
async function dropIdleStart(scope: Scope, accountId: string, dayBeforeAmount: number) {
  const { firstDay, dailyCents } = found(await loadHistory(scope, accountId), 'account');
  if (firstDay !== dayBeforeAmount) return;
  const { createdAt } = found(await loadAccount(scope, accountId), 'account');
  const madeOn = toDayNumber(scope.dayOf(createdAt));
  const idleDays = dailyCents.findIndex(
    (cents, index) => firstDay + index >= madeOn || cents !== dailyCents[index + 1],
  );
  if (idleDays > 0) {
    await saveHistory(scope, accountId, { firstDay: firstDay + idleDays, dailyCents: dailyCents.slice(idleDays) });
  }
}

/** Adds each amount from its date on: an expense lowers an asset and raises what a liability owes. */
export async function addToBalances(scope: Scope, accountId: string, amounts: { date: string; cents: number }[]) {
  const steps = sortBy(
    amounts.map(({ date, cents }) => ({ from: toDayNumber(date), cents })),
    ['from'],
  );
  // The history keeps the day before the first amount: still earlier days are drawn out from that opening balance.
  const dayBefore = Math.max(EARLIEST_DAY, (steps[0]?.from ?? Infinity) - 1);
  let [next, added] = [0, 0];
  await rewriteBalances(scope, accountId, fromDayNumber(dayBefore), (balance, day) => {
    while ((steps[next]?.from ?? Infinity) <= day) added += steps[next++]?.cents ?? 0;
    return balance + added;
  });
  await dropIdleStart(scope, accountId, dayBefore);
  await markBalanceUpdated(scope, accountId);
}

/** A balance has no future, so a later date counts from today. */
export const notAfterToday = ({ today }: Scope, date: string) => (date < today() ? date : today());

/** Adds one transaction's amount from its day on. */
export const moveBalance = (scope: Scope, accountId: string, day: string, cents: number) =>
  addToBalances(scope, accountId, [{ date: notAfterToday(scope, day), cents }]);
