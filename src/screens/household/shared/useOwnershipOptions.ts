/*
 * Turns the household's members into the options of an owner picker. While the members load, or if
 * that failed, the list holds "Shared" alone, so a caller has to look at the two flags returned
 * with it to tell these cases apart.
 */
import { useMemo } from 'react';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { getSortedHouseholdUsers } from './members';
import { useHouseholdUsers } from './useHouseholdUsers';

export type OwnershipOption = { value: string; label: string; profilePictureUrl?: string | null };

const SHARED_OPTION = { value: OWNERSHIP_SHARED_VALUE, label: OWNERSHIP_SHARED_LABEL, profilePictureUrl: null };

/** "Shared", then the signed-in member, then the others by name. */
export function useOwnershipOptions({ ignoreCache = false }: { ignoreCache?: boolean } = {}) {
  // 'network-only' asks the server even when the members are already cached.
  const [{ users, currentUser, isLoadingInitialData, hasFailed, refetch }] = useHouseholdUsers({
    fetchPolicy: ignoreCache ? 'network-only' : 'cache-first',
  });
  // The array stays the same one until the members or the current user change, so callers can use
  // it as a dependency of their own memos.
  const options = useMemo<OwnershipOption[]>(
    () => [
      SHARED_OPTION,
      ...getSortedHouseholdUsers(users, currentUser?.id).map(({ id, displayName, profilePictureUrl }) => ({
        value: id,
        label: displayName,
        profilePictureUrl,
      })),
    ],
    [users, currentUser],
  );
  return { options, isLoadingInitialData, hasFailed, refetch };
}
