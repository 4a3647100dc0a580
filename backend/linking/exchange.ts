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
 * What the member has just connected at a provider that hands over no token. Visits that were gone through are exchanged
 * at the first call, also if another was opened meanwhile. The app asks more than once, and after a visit that was broken
 * off as well, so the latest visit is told of again if it is the one that was exchanged.
 */
export async function exchangeVisits(scope: Scope, dataProvider: 'FINICITY' | 'MX') {
  const visits = await selectSessions(scope)
    .where('dataProvider', '=', dataProvider)
    .where('userId', '=', scope.userId)
    .orderBy('id')
    .execute();
  const credentialIds: (string | null)[] = [];
  for (const visit of visits) {
    if (visit.finishedAt && !visit.exchangedAt && !visit.credentialId) credentialIds.push(await exchange(scope, visit));
  }
  const latest = visits.at(-1);
  if (credentialIds.length === 0 && latest?.exchangedAt && !latest.credentialId) {
    credentialIds.push(latest.linkedCredentialId);
  }
  const credentials = await Promise.all(credentialIds.map((id) => loadCredential(scope, id)));
  return credentials.filter((credential) => !!credential);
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
