import type { Visit } from '../frame/context.ts';
import { HOUR_MS, stampAfter } from '../frame/dates.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import type { Row } from '../frame/tables.ts';

type Purpose = Row<'oneTimeLink'>['purpose'];

/** The token of a link that works once, for an hour. The member's earlier link of that purpose stops working. */
export async function createLinkToken(
  { unscopedDb: db, now }: Visit,
  { userId, householdId }: { userId: string; householdId: string },
  purpose: Purpose,
) {
  const token = newToken();
  await db.deleteFrom('oneTimeLink').where('userId', '=', userId).where('purpose', '=', purpose).execute();
  await db
    .insertInto('oneTimeLink')
    .values({ userId, householdId, purpose, tokenHash: hashToken(token), expiresAt: stampAfter(now(), HOUR_MS) })
    .execute();
  return token;
}

/** Uses a link up and gives its member, or nothing for one that is unknown, used or expired. */
export function redeemLinkToken({ unscopedDb, now }: Visit, token: string, purpose: Purpose) {
  return unscopedDb
    .deleteFrom('oneTimeLink')
    .where('tokenHash', '=', hashToken(token))
    .where('purpose', '=', purpose)
    .where('expiresAt', '>', now().toISOString())
    .returning(['userId', 'householdId'])
    .executeTakeFirst();
}
