import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect } from 'react';
import { announceForeign } from '@/lib/graphQl/changes';
import { gql } from '@/lib/graphQl/gql';

export const ON_HOUSEHOLD_CHANGED = gql(`
  subscription Mobile_OnHouseholdChanged {
    onHouseholdChanged {
      mutations
    }
  }
`);

/** A start has more urgent things to load. */
const DELAY_MS = 3000;

/** Has what is in view follow what other members change. An API that tells nothing of it ends the subscription. */
export function useChangesOfOthers() {
  const client = useApolloClient();
  useEffect(() => {
    let stop = noop;
    const timer = setTimeout(() => {
      const subscription = client.subscribe({ query: ON_HOUSEHOLD_CHANGED }).subscribe({
        next: ({ data }) => announceForeign(data?.onHouseholdChanged?.mutations ?? []),
        error: noop,
      });
      stop = () => subscription.unsubscribe();
    }, DELAY_MS);
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [client]);
}
