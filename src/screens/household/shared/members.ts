/*
 * Tells which household member is the owner, words a role for display and orders members for
 * lists. Both sorts give one kind of member rank 0 and the others rank 1, and compare names only
 * when the ranks tie. They sort a copy, because the array passed in may belong to a cached query
 * result.
 */
import { UserHouseholdRole, type Common_GetHouseholdMembersQuery } from '@common/generated/graphql';

export type HouseholdUser = Common_GetHouseholdMembersQuery['myHousehold']['users'][number];

export const isOwner = (user: Pick<HouseholdUser, 'householdRole'>) => user.householdRole === UserHouseholdRole.OWNER;

/**
 * A missing or null role also reads "Member".
 */
export const getDisplayHouseholdRole = (role?: UserHouseholdRole | null) =>
  role === UserHouseholdRole.OWNER ? 'Admin' : 'Member';

/** The current user first, then the others by display name. */
export function getSortedHouseholdUsers<User extends Pick<HouseholdUser, 'id' | 'displayName'>>(
  users: readonly User[],
  currentUserId: string | undefined,
) {
  // Without a current user id nobody gets rank 0, and the list is sorted by display name alone.
  const rank = (user: User) => (user.id === currentUserId ? 0 : 1);
  return [...users].sort((a, b) => rank(a) - rank(b) || a.displayName.localeCompare(b.displayName));
}

/** The owner first, then the others by full name. */
export function getSortedHouseholdUsersOwnerFirst<User extends Pick<HouseholdUser, 'name' | 'householdRole'>>(
  users: readonly User[],
) {
  const rank = (user: User) => (isOwner(user) ? 0 : 1);
  return [...users].sort((a, b) => rank(a) - rank(b) || a.name.localeCompare(b.name));
}
