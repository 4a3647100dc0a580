import type { Context } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Settings } from '../settings.ts';
import { requireSelf } from './sessions.ts';

const GRANT_DAYS = 7;

/** Whether there is anybody whom a grant would let in. */
export const canLetSupportIn = ({ supportStaff }: Settings) => supportStaff.length > 0;

/** The grant that is in force for a member's account, if any. */
export async function findSupportAccess(
  { db, now, services }: Pick<Context, 'db' | 'now' | 'services'>,
  userId: string,
) {
  if (!canLetSupportIn(services.settings)) return undefined;
  return db
    .selectFrom('supportAccessGrant')
    .selectAll()
    .where('userId', '=', userId)
    .where('expiresAt', '>', now().toISOString())
    .executeTakeFirst();
}

/** Only the member can withdraw it, and nobody who already has it can prolong it. */
export async function withdrawSupportAccess(context: Context) {
  const { userId } = await requireSelf(context);
  await context.db.deleteFrom('supportAccessGrant').where('userId', '=', userId).execute();
}

/** Opens the caller's account to the people who support the app, for seven days from now. */
export async function grantSupportAccess(context: Context) {
  if (!canLetSupportIn(context.services.settings)) {
    throw new Refusal('On this server, nobody can look into your account.');
  }
  await withdrawSupportAccess(context);
  const { db, now, userId } = context;
  return db
    .insertInto('supportAccessGrant')
    .values({
      id: newId(),
      userId,
      createdAt: now().toISOString(),
      expiresAt: stampAfter(now(), GRANT_DAYS * DAY_MS),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}
