import type { Account } from '../../accounts/accounts.ts';
import { centsOn, loadHistory } from '../../accounts/balances.ts';
import { toDayNumber } from '../../accounts/days.ts';
import type { Scope } from '../../frame/context.ts';
import type { Institution } from '../../institutions/institutions.ts';
import { makeUpAccounts, type MadeUpAccount } from './madeUpAccounts.ts';
import { listStandInAccounts } from './standInAccounts.ts';

export interface OfferedAccount extends MadeUpAccount {
  /** The same account, where the household has it already. */
  known?: Account;
}

/** The open ones first: who has the same account twice has often closed one of them. */
async function listKnownAccounts(scope: Scope, institutionId: string) {
  // Gets to know those of a time when nobody kept their products.
  await listStandInAccounts(scope);
  return scope.db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .innerJoin('standInAccount', 'accountId', 'account.id')
    .selectAll('account')
    .select('product')
    .where('institutionId', '=', institutionId)
    .where('deletedAt', 'is', null)
    .orderBy('closedOn')
    .orderBy('account.order')
    .orderBy('account.id')
    .execute();
}

/** What a person can connect at an institution. An account that the household has from there is still the same one. */
export async function listOfferedAccounts(scope: Scope, institution: Institution): Promise<OfferedAccount[]> {
  const all = await listKnownAccounts(scope, institution.id);
  const today = scope.today();
  return Promise.all(
    makeUpAccounts(institution, scope.householdId, today).map(async (account) => {
      const known = all.find(({ product }) => product === account.product);
      const history = await loadHistory(scope, known?.id);
      if (!known || !history) return account;
      const firstDay = toDayNumber(today);
      const { name, mask } = known;
      return {
        ...account,
        known,
        name,
        mask: mask ?? account.mask,
        firstDay,
        dailyCents: [centsOn(history, firstDay)],
      };
    }),
  );
}
