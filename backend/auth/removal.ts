import { sql } from 'kysely';
import type { Context } from '../frame/context.ts';
import { moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { listMembers, loadUser, requireOwner } from '../household/members.ts';
import { endAllAccess, explainEnd, requireSelf } from './sessions.ts';

/** The longest-standing member takes over. What the others were to the former owner, they may not be to this one. */
async function passOwnershipOn({ db }: Context, formerOwnerId: string) {
  const successor = await db
    .selectFrom('user')
    .select('id')
    .where('id', '!=', formerOwnerId)
    .orderBy('createdAt')
    .orderBy('id')
    .executeTakeFirstOrThrow();
  await db.updateTable('user').set({ householdRole: 'owner' }).where('id', '=', successor.id).execute();
  await db
    .updateTable('user')
    .set({ financialProfile: sql<string>`json_remove(financialProfile, '$.relationshipToOwner')` })
    .execute();
}

/** Has every feature end what came with a member. Gives what those who stay should know of it. */
async function tellOfLeaving(context: Context, userId: string) {
  const told: string[] = [];
  for (const feature of context.features) told.push(...((await feature.onMemberLeaving?.(context, userId)) ?? []));
  return told;
}

/**
 * Ends a membership at once, with the sign-in, the logins at banks and all that is the member's alone. Their accounts and
 * transactions stay and become shared. Anybody can leave, and the owner can remove anybody.
 */
export async function removeMember(context: Context, userId: string) {
  const member = found(await loadUser(context, userId), 'member');
  await requireSelf(context);
  if (member.id !== context.userId) await requireOwner(context);
  if ((await listMembers(context)).length === 1) {
    throw new Refusal("You are the only member of this household, so you can't leave it.");
  }
  if (member.householdRole === 'owner') await passOwnershipOn(context, member.id);
  const more = await tellOfLeaving(context, member.id);
  await moveReferences(context, 'user', member.id);
  await explainEnd(context, member.id, member.id === context.userId ? 'left' : 'removed');
  await endAllAccess(context, member.id);
  await context.db.deleteFrom('user').where('id', '=', member.id).execute();
  const name = member.name || member.email;
  const text = `${name} can no longer sign in to it. Their accounts and transactions stay, and are shared now.`;
  for (const { id, email } of await listMembers(context)) {
    if (id === context.userId) continue;
    context.sendMail({
      to: email,
      subject: `${name} is no longer in your household`,
      text: [text, ...more].join('\n\n'),
    });
  }
}

/** Removes the household with every record, job and file that it has. All of its members are signed out. */
export async function deleteHousehold(context: Context, householdId?: string | null) {
  const { userId } = await requireSelf(context);
  await requireOwner(context);
  if (householdId !== context.householdId) throw new Refusal('This household could not be found.');
  // It can take long, and be undone. Nobody is signed out before.
  for (const feature of context.features) await feature.beforeHouseholdDeleted?.(context);
  for (const { id, email } of await listMembers(context)) {
    await explainEnd(context, id, 'householdDeleted');
    await endAllAccess(context, id);
    const text = 'Your household and all of its data were deleted, and nobody can sign in to it now.';
    if (id !== userId) context.sendMail({ to: email, subject: 'Your household was deleted', text });
  }
  await context.unscopedDb.deleteFrom('flag').where('audience', '=', context.householdId).execute();
  await context.db.deleteFrom('household').execute();
}
