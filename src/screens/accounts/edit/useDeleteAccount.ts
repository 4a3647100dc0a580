import { useWrite } from '@/lib/graphQl/useWrite';
import { useForgetHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useLoading } from '@/lib/hooks/useLoading';
import { DELETE_ACCOUNT } from '../shared/documents';

/** The deletion rejects, and `onCompleted` isn't called, unless the server says that the account is gone. */
export function useDeleteAccount({ onCompleted }: { onCompleted?: () => void } = {}) {
  const forgetHasAccounts = useForgetHasAccounts();
  const sendDeletion = useWrite(DELETE_ACCOUNT);

  const [loading, deleteAccount] = useLoading(async (id: string) => {
    await sendDeletion({ id });
    forgetHasAccounts();
    onCompleted?.();
  });

  return [deleteAccount, { loading }] as const;
}
