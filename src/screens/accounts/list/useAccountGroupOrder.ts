/*
 * Pairs the saved order of the account groups with a function that replaces it. Each write sends
 * the full list of titles, along with a predicted answer when the preferences are known.
 */
import { Common_UpdateAccountGroupOrderDocument, type HouseholdPreferences } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { useWrite } from '@/lib/graphQl/useWrite';

type Preferences = Pick<HouseholdPreferences, 'id' | 'accountGroupOrder'>;

/** The saved order of group titles, and a way to change it that shows at once and comes back if refused. */
export function useAccountGroupOrder(preferences: Maybe<Preferences>) {
  const updateOrder = useWrite(Common_UpdateAccountGroupOrderDocument, { orderKey: 'accountGroupOrder' });

  // The predicted answer needs the id of the preferences to reach the right cached record. Without
  // preferences there is none, so the new order has to wait for the server's answer.
  const updateAccountGroupOrder = (accountGroupOrder: string[]) =>
    updateOrder(
      { input: { accountGroupOrder } },
      {
        optimisticResponse: preferences
          ? {
              updateAccountGroupOrder: {
                __typename: 'UpdateAccountGroupOrderMutation',
                household: {
                  __typename: 'Household',
                  preferences: { __typename: 'HouseholdPreferences', id: preferences.id, accountGroupOrder },
                },
                errors: null,
              },
            }
          : undefined,
      },
    );

  // The order is undefined while the preferences are missing, so callers must allow for that.
  return [preferences?.accountGroupOrder, updateAccountGroupOrder] as const;
}
