import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { DELETE_TRANSACTION_TAG } from './documents';
import { DeleteTagConfirmationModalRoute } from './routes';

/** Resolves to true once the tag is gone and to false when the person thought better of it; rejects on a failure. */
export type DeleteTag = (tagId: string, transactionCount: number) => Promise<boolean>;

export function useDeleteTag(): DeleteTag {
  const { showModal } = useNavigation();
  const deleteTag = useWrite(DELETE_TRANSACTION_TAG, {
    // Takes the tag off every cached transaction as well.
    update: (cache, _, { tagId }) =>
      void cache.evict({ id: cache.identify({ __typename: 'TransactionTag', id: tagId }) }),
  });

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
    await deleteTag({ tagId });
    return true;
  };
}
