import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';
import { onChanges, runReload } from '@/lib/graphQl/changes';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { Common_HasActivityDocument } from '@common/generated/graphql';

/** Keeps the bells' dot in step: any change, and any time away, may have brought a notification. */
export function useNewActivity() {
  const client = useApolloClient();
  useEffect(() => {
    const reload = () =>
      runReload(() => client.query({ query: Common_HasActivityDocument, fetchPolicy: 'network-only' }));
    const stops = [
      onChanges(reload),
      onAppStateChange((status) => {
        if (status === AppStateStatus.Active) reload();
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }, [client]);
}
