import type { UpdateAccountMutationInput } from '@common/generated/graphql';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useRefetchActiveQueries } from '@/lib/graphQl/useRefetchActiveQueries';
import { UPDATE_ACCOUNT } from '../documents';

/** Resolves to the saved account, and rejects when the server refuses. */
export function useUpdateAccount() {
  const [mutate] = useMutation(UPDATE_ACCOUNT);
  const refetchActiveQueries = useRefetchActiveQueries();

  return async (input: UpdateAccountMutationInput) => {
    const { data } = await mutate({ variables: { input } });
    throwIfHasMutationErrors(data);
    const account = data?.updateAccount?.account;
    if (!account) throw new Error('The account was not saved');
    // An account's settings reach into net worth, transactions and investments alike.
    refetchActiveQueries();
    return account;
  };
}
