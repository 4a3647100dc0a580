import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect } from 'react';
import { hearOfOthers } from '@/lib/graphQl/changes';
import { gql } from '@/lib/graphQl/gql';

export const ON_HOUSEHOLD_CHANGED = gql(`
  subscription Mobile_OnHouseholdChanged {
    onHouseholdChanged {
      toldAt
      topics
    }
  }
`);

/** What follows the first figures is more urgent, and the server tells afterwards what was changed meanwhile. */
const DELAY_MS = 500;

/** Has what is in view follow what other members change. An API that tells nothing of it ends the subscription. */
export function useChangesOfOthers() {
  const client = useApolloClient();
  useEffect(() => {
    let stop = noop;
    const timer = setTimeout(() => {
      const subscription = client.subscribe({ query: ON_HOUSEHOLD_CHANGED }).subscribe({
        next({ data }) {
          const change = data?.onHouseholdChanged;
          if (change) hearOfOthers(change.topics, change.toldAt);
        },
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
