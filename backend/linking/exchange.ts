import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import type { MutationCreateAccountsFromPlaidTokenArgs } from '../generated/resolvers.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { idAtProvider, loadCredential } from '../institutions/institutions.ts';
import { syncConnection } from '../refresh/standInProvider.ts';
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

/**
 * The connections of the member's latest visit to a provider that hands over no token. The app asks more than once, also
 * after a visit that was broken off, so a visit is exchanged at the first call and told of again at the next.
 */
export async function exchangeLatestVisit(scope: Scope, dataProvider: 'FINICITY' | 'MX') {
  const session = await selectSessions(scope)
    .where('dataProvider', '=', dataProvider)
    .where('userId', '=', scope.userId)
    .orderBy('id', 'desc')
    .executeTakeFirst();
  if (!session?.finishedAt || session.credentialId) return [];
  const credentialId = session.exchangedAt ? session.linkedCredentialId : await exchange(scope, session);
  const credential = await loadCredential(scope, credentialId);
  return credential ? [credential] : [];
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
  await syncConnection(scope, credentialId);
  return loadCredential(scope, credentialId);
}
