import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useRefetchActiveQueries } from '@/lib/graphQl/useRefetchActiveQueries';
import { setHasAddedAccounts } from '@/state/accounts/slice';
import { useDispatch } from '@/state/hooks';
import { DELETE_ACCOUNT } from '../documents';

/** The deletion rejects, and `onCompleted` isn't called, unless the server says that the account is gone. */
export function useDeleteAccount({ onCompleted }: { onCompleted?: () => void } = {}) {
  const dispatch = useDispatch();
  const [mutate, state] = useMutation(DELETE_ACCOUNT);
  const refetchActiveQueries = useRefetchActiveQueries();

  async function deleteAccount(id: string) {
    const { data } = await mutate({ variables: { id } });
    throwIfHasMutationErrors(data);
    if (!data?.deleteAccount?.deleted) throw new Error('The account could not be deleted.');
    // It may have been the last one.
    dispatch(setHasAddedAccounts(undefined));
    onCompleted?.();
    refetchActiveQueries();
  }

  return [deleteAccount, state] as const;
}
