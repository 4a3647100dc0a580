import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useNavigation } from '@/navigation/useNavigation';
import { DELETE_TRANSACTION_TAG } from './documents';
import { DeleteTagConfirmationModalRoute } from './routes';

/** Resolves to true once the tag is gone and to false when the person thought better of it; rejects on a failure. */
export type DeleteTag = (tagId: string, transactionCount: number) => Promise<boolean>;

export function useDeleteTag(reloadTags: () => unknown): DeleteTag {
  const { showModal } = useNavigation();
  const [mutate] = useMutation(DELETE_TRANSACTION_TAG);

  const confirm = (transactionCount: number) =>
    new Promise<boolean>((answer) =>
      showModal(DeleteTagConfirmationModalRoute, {
        transactionCount,
        onConfirm: () => answer(true),
        onCancel: () => answer(false),
      }),
    );

  return async (tagId, transactionCount) => {
    if (transactionCount > 0 && !(await confirm(transactionCount))) return false;
    try {
      const { data } = await mutate({
        variables: { tagId },
        // Takes the tag off every cached transaction as well.
        update(cache, result) {
          if (result.data?.deleteTransactionTag?.errors) return;
          cache.evict({ id: cache.identify({ __typename: 'TransactionTag', id: tagId }) });
        },
      });
      throwIfHasMutationErrors(data);
      return true;
    } finally {
      reloadTags();
    }
  };
}
