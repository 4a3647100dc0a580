import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect } from 'react';
import { announceForeign, announceUnheard } from '@/lib/graphQl/changes';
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

/**
 * Has what is in view follow what other members change. What they did while the line was down is told by nobody, so all of
 * it reloads once when the line is back. An API that tells nothing of it ends the subscription.
 */
export function useChangesOfOthers() {
  const client = useApolloClient();
  useEffect(() => {
    let stop = noop;
    const timer = setTimeout(() => {
      let hasConnected = false;
      const onConnected = () => {
        if (hasConnected) announceUnheard();
        hasConnected = true;
      };
      const subscription = client.subscribe({ query: ON_HOUSEHOLD_CHANGED, context: { onConnected } }).subscribe({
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
