import type { Account } from '../accounts/accounts.ts';
import { defineListLoader } from '../frame/loaders.ts';

/** The accounts of a connection. */
export const loadLinkedAccounts = defineListLoader<Account>(
  ({ db }, credentialIds) =>
    db
      .selectFrom('account')
      .selectAll()
      .where('credentialId', 'in', credentialIds)
      .where('deletedAt', 'is', null)
      .orderBy('order')
      .orderBy('id')
      .execute(),
  ({ credentialId }) => credentialId,
);
