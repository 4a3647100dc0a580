import type { Account } from '../accounts/accounts.ts';
import { defineListLoader, defineLoader } from '../frame/loaders.ts';

/** When any account of a connection was last brought up to date, also one that has been deleted since. */
export const loadLastUpdate = defineLoader<string>(async ({ db }, credentialIds) => {
  const rows = await db
    .selectFrom('account')
    .select(({ fn }) => ['credentialId', fn.max('balanceUpdatedAt').as('updatedAt')])
    .where('credentialId', 'in', credentialIds)
    .groupBy('credentialId')
    .execute();
  return new Map(rows.map(({ credentialId, updatedAt }) => [credentialId ?? '', updatedAt]));
});

/** The same for all accounts that a connection has, also those that another one updates. */
export const loadLastTold = defineLoader<string>(async ({ db }, credentialIds) => {
  const rows = await db
    .selectFrom('accountLogin')
    .innerJoin('account', 'account.id', 'accountId')
    .select(({ fn }) => ['accountLogin.credentialId', fn.max('balanceUpdatedAt').as('updatedAt')])
    .where('accountLogin.credentialId', 'in', credentialIds)
    .where('isTold', '=', true)
    .groupBy('accountLogin.credentialId')
    .execute();
  return new Map(rows.map(({ credentialId, updatedAt }) => [credentialId, updatedAt]));
});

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
