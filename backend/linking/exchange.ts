import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import type { DataProviderLegacy, MutationCreateAccountsFromPlaidTokenArgs } from '../generated/resolvers.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { idAtProvider, isWorking, listConnections, loadCredential } from '../institutions/institutions.ts';
import { updateConnection } from '../refresh/updates.ts';
import { readCoinbase } from './coinbase.ts';
import { linkAccounts } from './linkAccounts.ts';
import { institutionOf, requireRepairable, useUp, type ConnectSession } from './sessions.ts';

/** Adds what the person ticked, once. */
async function exchange(scope: Scope, session: ConnectSession) {
  const institution = institutionOf(session);
  const credentialId = await linkAccounts(scope, institution, session.dataProvider, session.products ?? []);
  await useUp(scope, session, credentialId);
  return credentialId;
}

const selectSessions = ({ db, now }: Scope) =>
  db.selectFrom('connectSession').selectAll().where('expiresAt', '>', now().toISOString());

export async function exchangePlaidToken(
  scope: Scope,
  { publicToken, linkSessionId, plaidInstitutionId }: MutationCreateAccountsFromPlaidTokenArgs,
) {
  const session = await selectSessions(scope)
    .where('publicTokenHash', '=', hashToken(publicToken))
    .where('dataProvider', '=', 'PLAID')
    .where('id', '=', linkSessionId)
    .where('credentialId', 'is', null)
    .executeTakeFirst();
  if (!session || idAtProvider(institutionOf(session), 'PLAID') !== plaidInstitutionId) {
    throw new Refusal('This connection could not be confirmed. Please connect the institution again.');
  }
  if (session.exchangedAt) throw new Refusal('These accounts have been added already.');
  return exchange(scope, session);
}

const selectVisits = (scope: Scope, dataProvider: DataProviderLegacy) =>
  selectSessions(scope)
    .where('dataProvider', '=', dataProvider)
    .where('userId', '=', scope.userId)
    .where('credentialId', 'is', null);

/**
 * The visit that the member went through last, also if another was opened meanwhile. An earlier one that wasn't added is one
 * that the member thought better of, when the app asked.
 */
const findConnected = (scope: Scope, dataProvider: DataProviderLegacy) =>
  selectVisits(scope, dataProvider)
    .where('finishedAt', 'is not', null)
    .orderBy('finishedAt', 'desc')
    .orderBy('id', 'desc')
    .executeTakeFirst();

/**
 * What the member has just connected at a provider that hands over no token. A call may be repeated, so it is told of again
 * as long as no other visit was opened.
 */
export async function exchangeVisits(scope: Scope, dataProvider: 'FINICITY' | 'MX') {
  const connected = await findConnected(scope, dataProvider);
  if (!connected) return [];
  const latest = await selectVisits(scope, dataProvider).select('id').orderBy('id', 'desc').executeTakeFirst();
  if (connected.exchangedAt && latest?.id !== connected.id) return [];
  const id = connected.exchangedAt ? connected.linkedCredentialId : await exchange(scope, connected);
  const credential = await loadCredential(scope, id);
  return credential ? [credential] : [];
}

/** The connections that bring news from the institution that the member has just connected, and is yet to add. */
export async function listDuplicates(scope: Scope, dataProvider: DataProviderLegacy) {
  const connected = await findConnected(scope, dataProvider);
  // Coinbase is the only institution of its provider, which says who has connected it with the exchange alone.
  const institutionId = dataProvider === 'COINBASE' ? readCoinbase().id : connected?.institutionId;
  if (!institutionId || connected?.exchangedAt) return [];
  return (await listConnections(scope, institutionId)).filter(isWorking);
}

/** Takes up a connection again whose member has signed in anew. Without that, it stays as it is. */
export async function resumeAfterRepair(scope: Scope, credentialId: string) {
  const { db } = scope;
  await requireRepairable(scope, credentialId);
  const repair = await selectSessions(scope)
    .where('credentialId', '=', credentialId)
    .where('finishedAt', 'is not', null)
    .where('exchangedAt', 'is', null)
    .orderBy('id', 'desc')
    .executeTakeFirst();
  if (!repair) throw new Refusal('Please sign in at the institution first.');
  await useUp(scope, repair, credentialId);
  await db.updateTable('credential').set({ updateRequired: false }).where('id', '=', credentialId).execute();
  await tellOfConnection(scope, credentialId, 'repaired');
  await updateConnection(scope, credentialId);
  return loadCredential(scope, credentialId);
}
