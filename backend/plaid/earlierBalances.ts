import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { forgetTold } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';

/**
 * Deletes the balances that linked investments have of the days before they were linked. No bank tells these: each of those days
 * had been given the first balance that was told.
 */
export async function forgetEarlierBalances(scope: Scope) {
  const linked = await scope.db
    .selectFrom('account')
    .innerJoin('plaidAccount', 'accountId', 'account.id')
    .select(['account.id', 'createdAt'])
    .where('type', '=', INVESTMENT_TYPE)
    .execute();
  for (const { id, createdAt } of linked) await forgetTold(scope, id, toDayNumber(scope.dayOf(createdAt)));
}
