import { Common_UpdateAccountGroupOrderDocument, type HouseholdPreferences } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';

type Preferences = Pick<HouseholdPreferences, 'id' | 'accountGroupOrder'>;

/** The saved order of group titles, and a way to change it that shows at once and comes back if refused. */
export function useAccountGroupOrder(preferences: Maybe<Preferences>) {
  const [mutate] = useMutation(Common_UpdateAccountGroupOrderDocument);

  const updateAccountGroupOrder = async (accountGroupOrder: string[]) => {
    const { data } = await mutate({
      variables: { input: { accountGroupOrder } },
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
    });
    throwIfHasMutationErrors(data);
  };

  return [preferences?.accountGroupOrder, updateAccountGroupOrder] as const;
}
