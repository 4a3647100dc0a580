import type { UpdateHoldingInput } from '@common/generated/graphql';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useRefetchActiveQueries } from '@/lib/graphQl/useRefetchActiveQueries';
import { DELETE_HOLDING_MUTATION, UPDATE_HOLDING_MUTATION } from '../documents';

// A holding is part of its account's balance and of net worth, so each write brings all open screens up to date.

/** Rejects unless the server has saved the change. */
export function useUpdateHolding() {
  const [mutate] = useMutation(UPDATE_HOLDING_MUTATION);
  const refetchAll = useRefetchActiveQueries();
  return async (input: UpdateHoldingInput) => {
    const { data } = await mutate({ variables: { input } });
    throwIfHasMutationErrors(data);
    refetchAll();
  };
}

/** Rejects unless the server has deleted the holding. */
export function useDeleteHolding() {
  const [mutate] = useMutation(DELETE_HOLDING_MUTATION);
  const refetchAll = useRefetchActiveQueries();
  return async (id: string) => {
    const { data } = await mutate({ variables: { id } });
    throwIfHasMutationErrors(data);
    if (!data?.deleteHolding?.deleted) throw new Error('The holding could not be deleted.');
    refetchAll();
  };
}
