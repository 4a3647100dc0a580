import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { setHasAddedAccounts } from '@/state/accounts/slice';
import { useDispatch } from '@/state/hooks';
import { DELETE_ACCOUNT } from '../shared/documents';

/** The deletion rejects, and `onCompleted` isn't called, unless the server says that the account is gone. */
export function useDeleteAccount({ onCompleted }: { onCompleted?: () => void } = {}) {
  const dispatch = useDispatch();
  const sendDeletion = useWrite(DELETE_ACCOUNT);

  const [loading, deleteAccount] = useLoading(async (id: string) => {
    await sendDeletion({ id });
    // It may have been the last one.
    dispatch(setHasAddedAccounts(undefined));
    onCompleted?.();
  });

  return [deleteAccount, { loading }] as const;
}
