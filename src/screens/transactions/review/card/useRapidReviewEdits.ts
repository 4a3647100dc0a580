/*
 * Gives a review card its two writes, one for fields and one for tags. They treat failure
 * differently: `update` shows the change before the answer and reports a failure itself, while
 * `setTags` leaves a failure to its caller. Both mutations return the card's full fragment, so the
 * cached transaction is renewed without another query.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import {
  type RapidReviewTransactionFormFieldsFragment as CardTransaction,
  type UpdateTransactionMutationInput,
} from '@common/generated/graphql';
import { updateTransactionOptimisticResponse } from '../../updateTransactionOptimisticResponse';

const UPDATE_CARD_TRANSACTION = gql(`
  mutation Mobile_UpdateTransactionRapidReview($input: UpdateTransactionMutationInput!) {
    updateTransaction(input: $input) {
      transaction {
        id
        ...RapidReviewTransactionFormFields
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

const SET_CARD_TAGS = gql(`
  mutation Mobile_SetTransactionTagsRapidReview($input: SetTransactionTagsInput!) {
    setTransactionTags(input: $input) {
      errors {
        ...PayloadErrorFields
      }
      transaction {
        id
        ...RapidReviewTransactionFormFields
      }
    }
  }
`);

/** The edits of one review card. */
export function useRapidReviewEdits(transaction: CardTransaction) {
  const { id } = transaction;
  const updateTransaction = useWrite(UPDATE_CARD_TRANSACTION);
  const setTransactionTags = useWrite(SET_CARD_TAGS);

  /** `expected` shows at once, and goes again if the server refuses. */
  async function update(input: Omit<UpdateTransactionMutationInput, 'id'>, expected: Partial<CardTransaction>) {
    // The optimistic response is the whole transaction with `expected` laid over it, because the
    // mutation selects every field of the card and not just the changed one.
    try {
      await updateTransaction(
        { input: { id, ...input } },
        { optimisticResponse: updateTransactionOptimisticResponse({ ...transaction, ...expected }) },
      );
    } catch (failure) {
      // The failure ends here, so `update` doesn't reject on a refused write and callers may
      // ignore its promise.
      alertFailedWrite(failure);
    }
  }

  /** Rejects on a failure, which keeps the tag picker open with the person's choice. */
  const setTags = (tagIds: string[], previousTagIds: string[]) =>
    setTransactionTags({ input: { transactionId: id, tagIds, previousTagIds } });

  return { update, setTags };
}

export type RapidReviewEdits = ReturnType<typeof useRapidReviewEdits>;
