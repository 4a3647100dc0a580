import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { tellOfChange, updateBalances } from '../accounts/balances.ts';
import { fromDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { isAnyForNew, isBeginningDeduced, readAccounts } from './reading.ts';
import { findBeginnings, LOOKED_AHEAD } from './rule.ts';

/** Finds the first day of each account anew, unless a member has chosen it, and what was moved into investments before they were added. */
async function settleBeginnings(scope: Scope) {
  const accounts = await listAccounts(scope);
  for (const { id, type } of accounts) if (type === INVESTMENT_TYPE) await updateBalances(scope, id);
  const deduced = accounts.filter(isBeginningDeduced);
  if (deduced.length === 0) return;
  const beginnings = findBeginnings(await readAccounts(scope, accounts));
  for (const { id, heldSince } of deduced) {
    const day = beginnings.get(id);
    const since = day === undefined ? SINCE_EVER : fromDayNumber(day);
    if (since === heldSince) continue;
    await scope.db.updateTable('account').set({ heldSince: since }).where('id', '=', id).execute();
    await updateBalances(scope, id);
    await tellOfChange(scope, id);
  }
}

export const settleByJob = defineJob({ name: 'beginnings.settle', run: ({ transact }) => transact(settleBeginnings) });

/** Finds the first days of accounts now, and once more when transfers that are on their way have arrived. */
export async function followComingOrGoing(scope: Scope) {
  await settleBeginnings(scope);
  await scope.schedule(settleByJob, null, { key: 'late', dueAt: stampAfter(scope.now(), LOOKED_AHEAD * DAY_MS) });
}

/** Finds the first days of accounts anew if new transactions may show one: a transfer may come in only after the account that it filled. */
export async function followTransfers(scope: Scope, ids: readonly string[]) {
  if (await isAnyForNew(scope, ids)) await scope.schedule(settleByJob, null, { key: 'soon' });
}
