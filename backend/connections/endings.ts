import { tellOfComingOrGoing } from '../accounts/balances.ts';
import type { Scope } from '../frame/context.ts';
import { moveReferences } from '../frame/references.ts';
import { found } from '../frame/refusal.ts';
import { deleteImage } from '../images/images.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { loadCredential } from '../institutions/institutions.ts';
import { readIds } from '../transactions/selection.ts';
import { removeTransactions } from '../transactions/writes.ts';

const requireCredential = async (scope: Scope, id: string | null | undefined) =>
  found(await loadCredential(scope, id), 'connection');

/** The accounts keep what they have, and stay in the net worth. If all go on with other logins, nothing is left of this one. */
export async function disableConnection(scope: Scope, credentialId: string | null | undefined) {
  const credential = await requireCredential(scope, credentialId);
  if (credential.syncDisabledAt !== null) return credential;
  const ended = { syncDisabledAt: scope.now().toISOString(), syncDisabledReason: 'user_disabled' };
  await scope.db.updateTable('credential').set(ended).where('id', '=', credential.id).execute();
  await tellOfConnection(scope, credential.id, 'disabled');
  return { ...credential, ...ended };
}

/**
 * Takes along its accounts, deleted ones too, with all that belongs to them, but for those of which another login tells. Only savings
 * goals remember their past.
 */
export async function deleteConnection(scope: Scope, credentialId: string) {
  const { db } = scope;
  const { id } = await requireCredential(scope, credentialId);
  await tellOfConnection(scope, id, 'deleted');

  const accounts = await db.selectFrom('account').select(['id', 'logoId']).where('credentialId', '=', id).execute();
  const accountIds = accounts.map((account) => account.id);
  // What other features keep of an account goes first: it may be worked out from the account's transactions.
  for (const accountId of accountIds) await moveReferences(scope, 'account', accountId);
  const transactionIds = await readIds(db.selectFrom('transaction').where('accountId', 'in', accountIds));
  await removeTransactions(scope, transactionIds, 'accountDeletion');
  await db.deleteFrom('account').where('credentialId', '=', id).execute();
  await db.deleteFrom('credential').where('id', '=', id).execute();
  for (const { logoId } of accounts) await deleteImage(scope, logoId);
  await tellOfComingOrGoing(scope);
}
