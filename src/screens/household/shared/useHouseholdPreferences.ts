import type { WatchQueryFetchPolicy } from '@apollo/client';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import {
  Common_GetHouseholdPreferencesDocument,
  Common_UpdateHouseholdPreferencesDocument,
  type UpdateHouseholdPreferencesInput,
} from '@common/generated/graphql';

type HouseholdPreferenceChanges = Partial<Record<keyof UpdateHouseholdPreferencesInput, boolean>>;

/**
 * The household's switches, to change them. A change shows everywhere at once, and is undone if the update rejects.
 * To read one, take `useHouseholdPreference`.
 */
export function useHouseholdPreferences({ fetchPolicy = 'cache-first' }: { fetchPolicy?: WatchQueryFetchPolicy } = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Common_GetHouseholdPreferencesDocument, {
    fetchPolicy,
  });
  // Most screens leave out what depends on these, and have no "Try again" for them.
  useOnRouteReturn(() => error && void refetch());
  const update = useWrite(Common_UpdateHouseholdPreferencesDocument, { orderKey: 'householdPreferences' });
  const householdPreferences = data?.householdPreferences;

  const updateHouseholdPreferences = useStableCallback((changes: HouseholdPreferenceChanges) =>
    update(
      // Only what changed: the switches as loaded would undo what another member has set since.
      { input: changes },
      {
        optimisticResponse: householdPreferences && {
          __typename: 'Mutation',
          updateHouseholdPreferences: {
            __typename: 'UpdateHouseholdPreferences',
            householdPreferences: { ...householdPreferences, ...changes },
          },
        },
      },
    ),
  );

  return {
    householdPreferences,
    isLoadingInitialData,
    error,
    refetch,
    updateHouseholdPreferences,
  };
}
