import type { Context, Scope, Visit } from '../frame/context.ts';
import { createScope } from '../frame/context.ts';
import { DAY_MS, MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import type { Row } from '../frame/tables.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import {
  findByProviderId,
  findInstitution,
  isSyncDisabled,
  loadCredential,
  type Institution,
  type Product,
} from '../institutions/institutions.ts';

export type ConnectSession = Row<'connectSession'>;
type PageProvider = 'PLAID' | 'FINICITY' | 'MX';

const LASTS_MS = 30 * MINUTE_MS;

/** Refuses an institution that a provider can't connect now. */
export function requireConnectable(institution: Institution | null, dataProvider: DataProviderLegacy) {
  const { name, isClosed, dataProviders } = found(institution, 'institution');
  if (!dataProviders.includes(dataProvider)) throw new Refusal(`${name} can't be connected this way.`);
  if (isClosed) throw new Refusal(`${name} takes no new connections right now.`);
}

export const refuseEnded = () => new Refusal('This connection was ended. Please add the institution again.');

/** The connection that a person wants to repair. One that was ended stays so. */
export async function requireRepairable(scope: Scope, credentialId: string, dataProvider?: DataProviderLegacy) {
  const credential = found(await loadCredential(scope, credentialId), 'connection');
  if (dataProvider && credential.dataProvider !== dataProvider)
    throw new Refusal("This connection can't be repaired this way.");
  if (isSyncDisabled(credential)) throw refuseEnded();
  return credential;
}

/** Opens a visit to a provider's page, and gives the token that its address carries. */
export async function openSession(
  { db, now, userId }: Context,
  session: Pick<ConnectSession, 'dataProvider' | 'institutionId' | 'credentialId'>,
  tokenPrefix = '',
) {
  const token = tokenPrefix + newToken();
  await db.deleteFrom('connectSession').where('expiresAt', '<', stampAfter(now(), -DAY_MS)).execute();
  await db
    .insertInto('connectSession')
    .values({
      ...session,
      id: newId(),
      userId,
      tokenHash: hashToken(token),
      createdAt: now().toISOString(),
      expiresAt: stampAfter(now(), LASTS_MS),
    })
    .execute();
  return token;
}

/** Opens a visit to a provider's page, at an institution if one was chosen. */
export function openVisit(
  context: Context,
  dataProvider: PageProvider,
  providerId: string | null | undefined,
  prefix = '',
) {
  const institution = findByProviderId(dataProvider, providerId);
  if (providerId) requireConnectable(institution, dataProvider);
  return openSession(context, { dataProvider, institutionId: institution?.id ?? null, credentialId: null }, prefix);
}

export async function openRepair(context: Context, dataProvider: PageProvider, credentialId: string, prefix = '') {
  const { institutionId } = await requireRepairable(context, credentialId, dataProvider);
  return openSession(context, { dataProvider, institutionId, credentialId }, prefix);
}

/** The session that a page's address opens, with its household. Nothing for one that is unknown, over or too old. */
export async function findOpenSession(visit: Visit, dataProvider: DataProviderLegacy, token: string) {
  const { unscopedDb, services } = visit;
  const session = await unscopedDb
    .selectFrom('connectSession')
    .selectAll()
    .where('tokenHash', '=', hashToken(token))
    .where('dataProvider', '=', dataProvider)
    .where('finishedAt', 'is', null)
    .executeTakeFirst();
  if (!session) return undefined;
  const { householdId, userId } = session;
  const now = () => services.controls.now({ householdId });
  if (session.expiresAt <= now().toISOString()) return undefined;
  const user = await unscopedDb.selectFrom('user').select('timezone').where('id', '=', userId).executeTakeFirst();
  const scope = createScope({ ...visit, now }, { householdId, userId, timezone: user?.timezone ?? null });
  return { session, scope };
}

/** Notes that a person went through with a visit. Gives the token to exchange for the accounts. */
export async function finishSession(
  { db, now }: Scope,
  { id }: ConnectSession,
  institution: Institution,
  products: Product[],
) {
  const publicToken = newToken();
  await db
    .updateTable('connectSession')
    .set({
      institutionId: institution.id,
      products: JSON.stringify(products),
      publicTokenHash: hashToken(publicToken),
      finishedAt: now().toISOString(),
    })
    .where('id', '=', id)
    .execute();
  return publicToken;
}

/** Marks a session as exchanged, for this once. */
export async function useUp({ db, now }: Scope, { id }: ConnectSession, linkedCredentialId: string | null = null) {
  await db
    .updateTable('connectSession')
    .set({ exchangedAt: now().toISOString(), linkedCredentialId })
    .where('id', '=', id)
    .execute();
}

export const institutionOf = ({ institutionId }: ConnectSession) =>
  found(findInstitution(institutionId), 'institution');
