/*
 * Gives a function that creates a manual holding and afterwards has the active queries load again.
 */
import { Common_CreateManualHoldingDocument, type CreateManualHoldingInput } from '@common/generated/graphql';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useRefetchActiveQueries } from '@/lib/graphQl/useRefetchActiveQueries';

/** Rejects unless the server has added the holding. */
export function useCreateHolding() {
  const [mutate] = useMutation(Common_CreateManualHoldingDocument);
  const refetchAll = useRefetchActiveQueries();
  return async (input: CreateManualHoldingInput) => {
    const { data } = await mutate({ variables: { input } });
    // Must come before the refetch: when it throws, the promise rejects and nothing is loaded
    // again.
    throwIfHasMutationErrors(data);
    // Not awaited, so the caller goes on without waiting for the reloaded data.
    refetchAll();
  };
}
