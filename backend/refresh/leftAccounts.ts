import type { Scope } from '../frame/context.ts';

/** The accounts that the household has kept from ended connections to an institution. */
export const listLeftAccounts = ({ db }: Scope, institutionId: string) =>
  db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .selectAll('account')
    .where('institutionId', '=', institutionId)
    .where(({ or, eb }) =>
      or([eb('syncDisabledAt', 'is not', null), eb('disconnectedFromDataProviderAt', 'is not', null)]),
    )
    .where('deletedAt', 'is', null)
    .where('closedOn', 'is', null)
    .orderBy('account.order')
    .orderBy('account.id')
    .execute();
