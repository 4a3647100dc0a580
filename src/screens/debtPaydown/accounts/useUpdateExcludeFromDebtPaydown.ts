/*
 * Switches an account's place in the plan in the Apollo cache before the server answers, then
 * sends the mutation. The change sits in an optimistic layer named after the account, and both
 * outcomes remove that layer before they call back.
 */
import { useApolloClient } from '@apollo/client/react';
import { useWrite, type WriteOptions } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { UPDATE_ACCOUNT } from '@/screens/accounts/shared/documents';

interface Options {
  refetchQueries?: WriteOptions<object, object>['refetchQueries'];
  onCompleted?: () => void;
  onError?: (error: unknown) => void;
}

/** Takes a debt into the plan or out of it. Every view of the account follows at once, and goes back after a failure. */
export function useUpdateExcludeFromDebtPaydown({ refetchQueries, onCompleted, onError }: Options = {}) {
  const { cache } = useApolloClient();
  const updateAccount = useWrite(UPDATE_ACCOUNT);

  return useStableCallback(async (id: string, excludeFromDebtPaydown: boolean) => {
    const layer = `toggle-debt-account-${id}`;
    // The layer covers the stored value without overwriting it, so removing the layer is the whole
    // rollback.
    cache.recordOptimisticTransaction((layered) => {
      layered.modify({
        id: layered.identify({ __typename: 'Account', id }),
        fields: { excludeFromDebtPaydown: () => excludeFromDebtPaydown },
      });
    }, layer);
    try {
      await updateAccount({ input: { id, excludeFromDebtPaydown } }, { refetchQueries });
    } catch (error) {
      cache.removeOptimistic(layer);
      // The error isn't rethrown, so a caller learns of a failed write through onError and not
      // from the promise.
      onError?.(error);
      return;
    }
    cache.removeOptimistic(layer);
    onCompleted?.();
  });
}
