import { centsOn, loadHistory } from '../../accounts/balances.ts';
import { toDayNumber } from '../../accounts/days.ts';
import type { Scope } from '../../frame/context.ts';
import type { Institution } from '../../institutions/institutions.ts';
import { listLeftAccounts } from '../leftAccounts.ts';
import { makeUpAccounts, type MadeUpAccount } from './madeUpAccounts.ts';
import { listStandInAccounts } from './standInAccounts.ts';

/** What a person can connect at an institution. An account that the household has had from there is still the same one. */
export async function listOfferedAccounts(scope: Scope, institution: Institution): Promise<MadeUpAccount[]> {
  const left = await listLeftAccounts(scope, institution.id);
  const products = new Map((await listStandInAccounts(scope)).map(({ accountId, product }) => [accountId, product]));
  const offered = makeUpAccounts(institution, scope.householdId, scope.today());
  return Promise.all(
    offered.map(async (account) => {
      const same = left.find(({ id, mask }) => mask !== null && products.get(id) === account.product);
      const history = await loadHistory(scope, same?.id);
      if (!same?.mask || !history) return account;
      const today = toDayNumber(scope.today());
      const balances = { firstDay: today, dailyCents: [centsOn(history, today)] };
      return { ...account, ...balances, name: same.name, mask: same.mask };
    }),
  );
}
