import type { Caller, Visit } from '../frame/context.ts';
import { isSuperuser, isSupportStaff } from '../household/superusers.ts';

/** The record that the app keeps of whoever is signed in. It always carries the token of the session it is read in. */
export async function readUserRecord(
  { unscopedDb: db, services }: Pick<Visit, 'unscopedDb' | 'services'>,
  { userId, sessionId, token }: Pick<Caller, 'userId' | 'sessionId' | 'token'>,
) {
  const user = await db.selectFrom('user').selectAll().where('id', '=', userId).executeTakeFirstOrThrow();
  const household = await db
    .selectFrom('household')
    .selectAll()
    .where('id', '=', user.householdId)
    .executeTakeFirstOrThrow();
  const session = await db
    .selectFrom('session')
    .select('expiresAt')
    .where('id', '=', sessionId)
    .executeTakeFirstOrThrow();

  const isEmployee = isSupportStaff({ services }, user);
  return {
    id: user.id,
    external_id: user.externalId,
    created_at: user.createdAt,
    name: user.name,
    display_name: user.displayName,
    email: user.email,
    timezone: user.timezone,
    birthday: user.birthday,
    token,
    tokenExpiration: session.expiresAt,
    household: { id: household.id, external_id: household.externalId, name: household.name },
    household_role: user.householdRole,
    is_demo: household.isDemo,
    is_temporary_demo: household.isDemo,
    is_sponsor: false,
    should_force_redirect_sponsor: false,
    has_completed_onboarding: household.hasCompletedOnboarding,
    other_info: {
      is_superuser: isSuperuser({ services }, user, household),
      is_employee: isEmployee,
    },
    split_attributes: isEmployee ? { is_employee: true } : {},
  };
}

export type UserRecord = Awaited<ReturnType<typeof readUserRecord>>;
