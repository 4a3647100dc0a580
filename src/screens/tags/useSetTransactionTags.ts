/*
 * Sets a transaction's tags, and builds the optimistic answer that can show the new set before the
 * server replies.
 */
import { useWrite } from '@/lib/graphQl/useWrite';
import { Mobile_SetTransactionTagsDocument, type Mobile_SetTransactionTagsMutation } from '@common/generated/graphql';

/** The write that replaces all of a transaction's tags; an empty `tagIds` clears them. */
export const useSetTransactionTags = () => useWrite(Mobile_SetTransactionTagsDocument);

export function setTransactionTagsOptimisticResponse(
  transactionId: string,
  tagIds: readonly string[],
): Mobile_SetTransactionTagsMutation {
  // Mirrors the shape of the mutation's answer. The tags carry just an id, by which the cache
  // finds the name and colour it already stores.
  return {
    __typename: 'Mutation',
    setTransactionTags: {
      __typename: 'SetTransactionTags',
      transaction: {
        __typename: 'Transaction',
        id: transactionId,
        tags: tagIds.map((id) => ({ __typename: 'TransactionTag', id })),
      },
      errors: null,
    },
  };
}
