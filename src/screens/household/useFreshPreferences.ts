import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { onChanges, runReload, type Change } from '@/lib/graphQl/changes';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';

/** Every screen reads the household's switches from the cache. Somebody may change them elsewhere, or while the app is away. */
export function useFreshPreferences() {
  const client = useApolloClient();
  useEffect(() => {
    const reload = () =>
      runReload(() => client.query({ query: Common_GetHouseholdPreferencesDocument, fetchPolicy: 'network-only' }));
    const stops = [
      onAppStateChange((status) => {
        if (status === AppStateStatus.Active) reload();
      }),
      // This app's own mutations answer with the new switches. But whoever is alone again has nobody to share with.
      onChanges((changes) => {
        const isNews = ({ mutation = '', topics }: Change) =>
          topics.includes('household') && ['', 'deleteUserFromHousehold'].includes(mutation);
        if (changes.some(isNews)) reload();
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }, [client]);
}
