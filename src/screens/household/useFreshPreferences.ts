import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { runReload } from '@/lib/graphQl/changes';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';

/** Every screen reads the household's switches from the cache. While the app was away, somebody may have changed them. */
export function useFreshPreferences() {
  const client = useApolloClient();
  useEffect(
    () =>
      onAppStateChange((status) => {
        if (status !== AppStateStatus.Active) return;
        runReload(() => client.query({ query: Common_GetHouseholdPreferencesDocument, fetchPolicy: 'network-only' }));
      }),
    [client],
  );
}
