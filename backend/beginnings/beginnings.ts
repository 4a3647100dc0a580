import { sumBy } from 'es-toolkit';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { centsOn, redrawBalances, rewriteBalances, tellOfChange } from '../accounts/balances.ts';
import { daysBetween, fromDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { isAnyForNew, isOpen, readAccounts } from './reading.ts';
import { findBeginnings, LOOKED_AHEAD, type Beginning, type Known } from './rule.ts';

/** Has the balances before an account was first told of grow with what was paid in. */
async function drawDeposits(
  scope: Scope,
  { id, toldOn, firstCents, history }: Known,
  deposits: NonNullable<Beginning['deposits']>,
) {
  const centsBy = (day: number) => firstCents - sumBy(deposits, (each) => (each.day > day ? each.cents : 0));
  const begin = Math.min(...deposits.map(({ day }) => day));
  if (daysBetween(begin, toldOn - 1).every((day) => centsOn(history, day) === centsBy(day))) return;
  await rewriteBalances(scope, id, fromDayNumber(begin), (cents, day) => (day < toldOn ? centsBy(day) : cents));
}

/** Finds out anew since when each account is held, where no member has said so. */
async function settleBeginnings(scope: Scope) {
  const accounts = await listAccounts(scope);
  const open = accounts.filter(isOpen);
  if (open.length === 0) return;
  const known = await readAccounts(scope, accounts);
  const beginnings = findBeginnings(known);
  for (const { id, heldSince } of open) {
    const { day, deposits } = beginnings.get(id) ?? {};
    const since = day === undefined ? SINCE_EVER : fromDayNumber(day);
    if (deposits)
      await drawDeposits(
        scope,
        known.find((each) => each.id === id)!,
        deposits,
      );
    if (since === heldSince) continue;
    await scope.db.updateTable('account').set({ heldSince: since }).where('id', '=', id).execute();
    await redrawBalances(scope, id);
    await tellOfChange(scope, id);
  }
}

export const settleByJob = defineJob({ name: 'beginnings.settle', run: ({ transact }) => transact(settleBeginnings) });

/** Settles now what shows by now, and once more when all has arrived that was on its way. */
export async function followComingOrGoing(scope: Scope) {
  await settleBeginnings(scope);
  await scope.schedule(settleByJob, null, { key: 'late', dueAt: stampAfter(scope.now(), LOOKED_AHEAD * DAY_MS) });
}

/** A transfer may be told of only after the account that it filled. */
export async function followTransfers(scope: Scope, ids: readonly string[]) {
  if (await isAnyForNew(scope, ids)) await scope.schedule(settleByJob, null, { key: 'soon' });
}
