import { useState } from 'react';
import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import {
  Common_GetHouseholdMembersDocument,
  type Common_GetHouseholdMembersQuery,
  type Common_GetHouseholdMembersQueryVariables,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getSubstituteAvatarColors } from './avatarColors';
import { isOwner, type HouseholdUser } from './members';

export const HOUSEHOLD_MEMBERS_QUERY = Common_GetHouseholdMembersDocument;

type Options = QueryOptions<Common_GetHouseholdMembersQuery, Common_GetHouseholdMembersQueryVariables>;

const NO_USERS: HouseholdUser[] = [];

/** The household's members, fetched once: `const [{ users }] = useHouseholdUsers()`. */
export function useHouseholdUsers({ fetchPolicy = 'cache-first', ...options }: Options = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(HOUSEHOLD_MEMBERS_QUERY, { ...options, fetchPolicy });
  const hasFailed = !data && !!error;
  const users = data?.myHousehold.users ?? NO_USERS;
  const currentUser = data?.me;
  const householdOwner = users.find(isOwner);
  const isCurrentUserOwner = currentUser !== undefined && currentUser.id === householdOwner?.id;

  return [
    { users, isLoadingInitialData, hasFailed, refetch, currentUser, householdOwner, isCurrentUserOwner },
  ] as const;
}

/** The colour that a member chose, or the one that tells them from another member with the same default. */
export function useHouseholdMemberAvatarColor(userId: Maybe<string>) {
  // A list's rows are used again for other owners, and to start and end a query with each would slow down a fling.
  const [isNeeded, setIsNeeded] = useState(!!userId);
  if (userId && !isNeeded) setIsNeeded(true);
  const [{ users }] = useHouseholdUsers({ skip: !isNeeded });
  const member = users.find(({ id }) => id === userId);
  return member && (member.avatarColor || getSubstituteAvatarColors(users).get(member.id));
}
