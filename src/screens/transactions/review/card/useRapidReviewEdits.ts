import { alertFailedWrite } from '@/lib/errors/alerts';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { gql } from '@/lib/graphQl/gql';
import { useMutation } from '@/lib/graphQl/useMutation';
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
  const [updateTransaction] = useMutation(UPDATE_CARD_TRANSACTION);
  const [setTransactionTags] = useMutation(SET_CARD_TAGS);

  /** `expected` shows at once, and goes again if the server refuses. */
  async function update(input: Omit<UpdateTransactionMutationInput, 'id'>, expected: Partial<CardTransaction>) {
    try {
      const { data } = await updateTransaction({
        variables: { input: { id, ...input } },
        optimisticResponse: updateTransactionOptimisticResponse({ ...transaction, ...expected }),
      });
      throwIfHasMutationErrors(data);
    } catch (failure) {
      alertFailedWrite(failure);
    }
  }

  /** Rejects on a failure, which keeps the tag picker open with the person's choice. */
  async function setTags(tagIds: string[]) {
    const { data } = await setTransactionTags({ variables: { input: { transactionId: id, tagIds } } });
    throwIfHasMutationErrors(data);
  }

  return { update, setTags };
}

export type RapidReviewEdits = ReturnType<typeof useRapidReviewEdits>;
