import type { Context, Scope } from '../frame/context.ts';
import { requireSelf } from '../auth/sessions.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { requiredText } from '../frame/input.ts';
import { found, Refusal, tooManyRequests } from '../frame/refusal.ts';
import { hashToken, newToken } from '../frame/secrets.ts';
import { displayNameOf, readMe, requireOwner } from '../household/members.ts';

/** The app names the same number of days. */
const LIFE_DAYS = 30;
const MAX_GRANTS = 10;

/** Only those that still open something. */
export const listGrants = ({ db, now }: Scope) =>
  db
    .selectFrom('accessGrant')
    .selectAll()
    .where('expiresAt', '>', now().toISOString())
    .orderBy('createdAt', 'desc')
    .execute();

/** Mails an advisor a link to the household's figures, in place of an earlier one. */
export async function grantAccess(context: Context, typedEmail: string) {
  await requireSelf(context);
  await requireOwner(context);
  const { db, now, services } = context;
  const toEmail = requiredText(typedEmail, 'email').toLowerCase();
  if (!services.settings.advisors.includes(toEmail)) {
    throw new Refusal('This address belongs to no advisor of the programme.', { code: 'SPONSOR_NOT_FOUND' });
  }
  await db.deleteFrom('accessGrant').where('toEmail', '=', toEmail).execute();
  if ((await listGrants(context)).length >= MAX_GRANTS) throw tooManyRequests();

  const token = newToken();
  const giver = displayNameOf(await readMe(context));
  context.sendMail({
    to: toEmail,
    subject: `${giver} gave you access to their finances`,
    text: `You can look at the household's accounts and latest transactions for ${LIFE_DAYS} days. Keep this link to yourself.`,
    link: `${services.publicUrl()}/advisor/${token}`,
  });
  return db
    .insertInto('accessGrant')
    .values({
      id: newId(),
      toEmail,
      userGivingAccessId: context.userId,
      tokenHash: hashToken(token),
      createdAt: now().toISOString(),
      expiresAt: stampAfter(now(), LIFE_DAYS * DAY_MS),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}

export async function revokeAccess(context: Context, id: string) {
  await requireOwner(context);
  found(await context.db.deleteFrom('accessGrant').where('id', '=', id).returning('id').executeTakeFirst(), 'access');
}
