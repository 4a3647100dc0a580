import { sql } from 'kysely';
import { boolean, object, string } from 'yup';
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { memberRoute, publicRoute, readBody, type RestRequest } from '../frame/rest.ts';
import { deliverNotifications } from './delivery.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';

const DEVICE = object({
  platform_vendor: string().required().oneOf(['APPLE', 'GOOGLE']),
  token: string().required().max(4096),
});

/** A token belongs to whoever registered it last, in whichever household. */
async function registerDevice({ unscopedDb, caller }: Context, request: RestRequest) {
  const { token, platform_vendor: vendor } = readBody(request, DEVICE);
  // The session's own member: an employee's phone must not get the notifications of a member they act as.
  const holder = await unscopedDb
    .selectFrom('session')
    .select(['id as sessionId', 'userId', 'householdId'])
    .where('id', '=', caller.sessionId)
    .executeTakeFirstOrThrow();
  await unscopedDb
    .insertInto('pushDevice')
    .values({ token, vendor, ...holder })
    .onConflict((conflict) => conflict.doUpdateSet({ vendor, ...holder }))
    .execute();
}

/** Whoever opens a notification on the phone has seen and read it. */
async function markOpened({ db, userId, now }: Context, request: RestRequest) {
  if (!readBody(request, object({ opened: boolean() })).opened) return;
  const [id, stamp] = [request.params.id ?? '', now().toISOString()];
  await db
    .updateTable('sentNotification')
    .set({ openedAt: stamp, seenAt: stamp })
    .where('id', '=', id)
    .where('userId', '=', userId)
    .execute();
  await db
    .updateTable('notification')
    .set({ readAt: sql`coalesce(readAt, ${stamp})`, seenAt: sql`coalesce(seenAt, ${stamp})` })
    .where('id', '=', id)
    .where('userId', '=', userId)
    .execute();
}

async function markAllSeen({ db, userId, now }: Context, request: RestRequest) {
  if (!readBody(request, object({ seen: boolean() })).seen) return;
  await db
    .updateTable('sentNotification')
    .set({ seenAt: now().toISOString() })
    .where('userId', '=', userId)
    .where('seenAt', 'is', null)
    .execute();
}

/** Each member's notifications, and where else they want them. The app reports unasked, so a demo household may too. */
export const notifications: Feature = {
  name: 'notifications',
  migrations,
  topics: {
    notification: ['notifications'],
    notificationPreference: ['notifications'],
  },
  jobs: [deliverNotifications],
  routes: [
    memberRoute('POST', '/notifications/devices/', registerDevice, { allowDemo: true }),
    memberRoute('PATCH', '/notifications/sent/:id/', markOpened, { allowDemo: true }),
    memberRoute('PATCH', '/notifications/', markAllSeen, { allowDemo: true }),
    // Stands in for the marketing service's count of followed links, and counts nothing.
    publicRoute('POST', '/click/:id', () => ({})),
  ],
  resolvers,
};
