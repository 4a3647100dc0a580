import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { asapScheduler, observeOn } from 'rxjs';
import { useState, useSyncExternalStore } from 'react';
import { useFrontFirst } from '@/navigation/useFrontFirst';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';
import {
  BudgetSystem,
  Common_GetHouseholdPreferencesDocument,
  type Common_GetHouseholdPreferencesQuery as Answer,
} from '@common/generated/graphql';

type Preferences = Required<Answer['householdPreferences']>;
type SwitchName = { [Name in keyof Preferences]: Preferences[Name] extends boolean ? Name : never }[keyof Preferences];

function follow(client: ApolloClient, select: (answer: Answer) => boolean, inTurn: (draw: () => void) => void) {
  const query = client.watchQuery({ query: Common_GetHouseholdPreferencesDocument, fetchPolicy: 'cache-first' });
  let last: boolean | undefined;
  return {
    subscribe(onChange: () => void) {
      const subscription = query.pipe(observeOn(asapScheduler)).subscribe(() => inTurn(onChange));
      return () => subscription.unsubscribe();
    },
    read() {
      const { data, loading } = query.getCurrentResult();
      if (data) last = select(data as Answer);
      return last ?? (loading ? undefined : null);
    },
    // The screens that use it have no "Try again" for it.
    retryAfterError: () => query.getCurrentResult().error && void query.refetch().catch(noop),
  };
}

function useFact(select: (answer: Answer) => boolean) {
  const client = useApolloClient();
  const inTurn = useFrontFirst();
  const [{ subscribe, read, retryAfterError }] = useState(() => follow(client, select, inTurn));
  useOnRouteReturn(retryAfterError);
  return useSyncExternalStore(subscribe, read, read);
}

/**
 * One of the household's switches: undefined while it loads, null if that failed. Where `useHouseholdPreferences` draws
 * its component anew for each of them, this does for its own alone, so a switch shows at once, whatever lies behind it.
 */
export const useHouseholdPreference = (name: SwitchName) =>
  useFact(({ householdPreferences }) => householdPreferences[name]);

/** Whether the household's budget is a flexible one. */
export const useIsFlexBudgeting = () =>
  useFact(({ budgetSystem }) => budgetSystem === BudgetSystem.FIXED_AND_FLEX) ?? false;
