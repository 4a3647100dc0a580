import { object } from 'yup';
import type { EndOfAccess } from '../../common/rules/signals.ts';
import type { Caller, Context, Credentials, Services, Visit } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { createPool } from '../frame/pool.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { publicRoute, readBody, type RestRequest } from '../frame/rest.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import { SESSIONS_ENDED } from '../frame/sockets.ts';
import type { Db } from '../frame/tables.ts';
import { secretField } from './fields.ts';
import { findSignIn, updateSignIn } from './signIns.ts';
import { readUserRecord } from './userRecord.ts';

/** A session ends this long after the app was last started with it. */
const SESSION_LIFE_MS = 90 * DAY_MS;

const MAX_KNOWN_TOKENS = 10_000;

/** The hashes of tokens that were good lately. */
const knownTokens = new Set<string>();

/** Looks for one new token at a time: however many are made up, members don't wait behind them. */
const newTokens = createPool(() => 'turn');

function rememberToken(tokenHash: string) {
  knownTokens.delete(tokenHash);
  knownTokens.add(tokenHash);
  const [oldest] = knownTokens;
  if (oldest && knownTokens.size > MAX_KNOWN_TOKENS) knownTokens.delete(oldest);
}

interface Member {
  userId: string;
  householdId: string;
}

/** Sessions go by the device's clock, so that moving a household's clock signs nobody out. */
const nextExpiry = ({ services, deviceId }: Visit) => stampAfter(services.controls.now({ deviceId }), SESSION_LIFE_MS);

const selectMember = (db: Db) =>
  db
    .selectFrom('user')
    .innerJoin('household', 'household.id', 'user.householdId')
    .select(['user.id as userId', 'user.householdId', 'user.timezone', 'household.isDemo', 'household.isBlocked']);

export async function authenticate(
  { database, controls, settings }: Services,
  { token, actAsUserId, deviceId }: Credentials,
): Promise<Caller | undefined> {
  if (!token) return undefined;
  const tokenHash = hashToken(token);
  const findSession = () =>
    selectMember(database)
      .innerJoin('session', 'session.userId', 'user.id')
      .select(['session.id as sessionId', 'user.email'])
      .where('session.tokenHash', '=', tokenHash)
      .where('session.expiresAt', '>', controls.now({ deviceId }).toISOString())
      .executeTakeFirst();
  const session = await (knownTokens.has(tokenHash) ? findSession() : newTokens.use(undefined, findSession));
  if (!session) return undefined;
  rememberToken(tokenHash);

  const { email, ...member } = session;
  const caller = { ...member, token, isShutOut: false };
  if (!actAsUserId || actAsUserId === caller.userId || caller.isBlocked) return caller;
  const actedAs = settings.supportStaff.includes(email)
    ? await findMemberWhoLetsIn(database, controls, actAsUserId)
    : undefined;
  return actedAs ? { ...caller, ...actedAs } : { ...caller, isShutOut: true };
}

/** A member whose account is open to support at the moment. */
async function findMemberWhoLetsIn(database: Db, controls: Services['controls'], userId: string) {
  const found = await selectMember(database)
    .innerJoin('supportAccessGrant', 'supportAccessGrant.userId', 'user.id')
    .select('supportAccessGrant.expiresAt')
    .where('user.id', '=', userId)
    .executeTakeFirst();
  if (!found) return undefined;
  const { expiresAt, ...member } = found;
  return expiresAt > controls.now(member).toISOString() ? member : undefined;
}

/** Signs a member in on the requesting device, which is known from now on, and gives the user record. */
export async function startSession(visit: Visit, { userId, householdId }: Member) {
  const db = visit.unscopedDb;
  const token = newToken();
  const [sessionId, expiresAt] = [newId(), nextExpiry(visit)];
  await db
    .insertInto('session')
    .values({ id: sessionId, userId, householdId, tokenHash: hashToken(token), expiresAt })
    .execute();
  await trustDevice(visit, { userId, householdId });
  return readUserRecord(visit, { userId, sessionId, token });
}

export async function trustDevice({ unscopedDb, deviceId }: Visit, { userId, householdId }: Member) {
  if (!deviceId) return;
  await unscopedDb
    .insertInto('knownDevice')
    .values({ userId, householdId, deviceHash: hashToken(deviceId) })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
}

export async function isKnownDevice({ unscopedDb, deviceId }: Visit, userId: string) {
  if (!deviceId) return false;
  const device = await unscopedDb
    .selectFrom('knownDevice')
    .select('userId')
    .where('userId', '=', userId)
    .where('deviceHash', '=', hashToken(deviceId))
    .executeTakeFirst();
  return device !== undefined;
}

export async function extendSession(visit: Visit, sessionId: string) {
  await visit.unscopedDb
    .updateTable('session')
    .set({ expiresAt: nextExpiry(visit) })
    .where('id', '=', sessionId)
    .execute();
}

export async function endSession({ unscopedDb, services, afterCommit }: Visit, sessionId: string) {
  const ended = unscopedDb.selectFrom('session').select('userId').where('id', '=', sessionId);
  // Whoever signs out has had the answer, and the next at this device must not profit from the code.
  await unscopedDb.deleteFrom('usedProof').where('userId', 'in', ended).execute();
  await unscopedDb.deleteFrom('session').where('id', '=', sessionId).execute();
  afterCommit(() => services.events.emit(SESSIONS_ENDED));
}

/** Keeps for the member's devices why their access is about to end. */
export async function explainEnd({ unscopedDb: db }: Visit, userId: string, reason: EndOfAccess) {
  const sessions = await db
    .selectFrom('session')
    .select(['tokenHash', 'expiresAt'])
    .where('userId', '=', userId)
    .execute();
  if (sessions.length === 0) return;
  await db
    .insertInto('endedSession')
    .values(sessions.map((session) => ({ ...session, reason })))
    .execute();
}

/** Tells the device that held a token why it no longer works. Nothing where signing in again will do. */
async function readEnd({ unscopedDb }: Visit, request: RestRequest) {
  const { token } = readBody(request, object({ token: secretField() }));
  const ended = await unscopedDb
    .selectFrom('endedSession')
    .select('reason')
    .where('tokenHash', '=', hashToken(token))
    .executeTakeFirst();
  return { reason: ended?.reason };
}

export const sessionRoutes = [publicRoute('POST', '/auth/ended-session/', readEnd)];

/**
 * Ends all that the member's old password led to: tokens, trusted devices, what was opened to others, and links, codes and
 * invitations under way.
 */
export async function endAllAccess(visit: Visit, userId: string) {
  const { unscopedDb: db, services, now, afterCommit } = visit;
  for (const table of ['session', 'knownDevice', 'oneTimeLink', 'usedProof', 'supportAccessGrant'] as const) {
    await db.deleteFrom(table).where('userId', '=', userId).execute();
  }
  await updateSignIn(db, userId, { accessEndedAt: now().toISOString() });
  await db.deleteFrom('mailedCode').where('owner', '=', userId).execute();
  await db
    .updateTable('householdInvite')
    .set({ isRevoked: true })
    .where('invitedBy', '=', userId)
    .where('usedAt', 'is', null)
    .execute();
  for (const feature of services.features) await feature.onAccessEnded?.(visit, userId);
  afterCommit(() => services.events.emit(SESSIONS_ENDED));
}

/**
 * The caller's own sign-in. Whoever acts as a member for support can't reach for the keys to that member's account, nor for
 * anything that would outlast the access they were given.
 */
export async function requireSelf({ db, caller }: Context) {
  const session = await db.selectFrom('session').select('userId').where('id', '=', caller.sessionId).executeTakeFirst();
  if (session?.userId !== caller.userId) throw new Refusal("This can't be done while acting as another member.");
  return found(await findSignIn(db, caller), 'member');
}
