import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { getOptimisticItemOrderForMove } from '@common/lib/ordering';
import { UPDATE_TRANSACTION_TAG_ORDER } from './documents';
import type { TransactionTag } from './tags';

/** Moves a tag between positions of the sorted list: at once, and back again if the server refuses. */
export function useMoveTag(tags: readonly TransactionTag[]) {
  const updateOrder = useWrite(UPDATE_TRANSACTION_TAG_ORDER);

  return async (from: number, to: number) => {
    const moved = tags[from];
    const displaced = tags[to];
    if (!moved || !displaced || from === to) return;
    // Orders, not positions: a deleted tag may have left a gap.
    const order = getOptimisticItemOrderForMove(moved.order, displaced.order);
    try {
      await updateOrder(
        { tagId: moved.id, order: to },
        {
          optimisticResponse: {
            updateTransactionTagOrder: {
              __typename: 'UpdateTransactionTagOrder',
              householdTransactionTags: [{ __typename: 'TransactionTag', id: moved.id, order }],
              errors: null,
            },
          },
        },
      );
    } catch (error) {
      alertFailedWrite(error);
    }
  };
}
