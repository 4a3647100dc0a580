import { GraphQlMutationError } from '@/lib/errors/errors';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { gql } from '@/lib/graphQl/gql';
import { useMutation } from '@/lib/graphQl/useMutation';
import { showAlert } from '@/platform/alert';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import {
  Common_DeleteTransactionMutationDocument,
  type RapidReviewTransactionFormFieldsFragment as CardTransaction,
  type UpdateTransactionMutationInput,
} from '@common/generated/graphql';
import { updateTransactionOptimisticResponse } from '../../updateTransactionOptimisticResponse';

export const UPDATE_CARD_TRANSACTION = gql(`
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

/** Answers whether the write went through, and has told the person if it didn't. */
async function attempt(request: Promise<{ data?: object | null }>) {
  try {
    throwIfHasMutationErrors((await request).data);
    return true;
  } catch (error) {
    showAlert(error instanceof GraphQlMutationError ? error.message : GENERAL_ERROR_MESSAGE);
    return false;
  }
}

/** The writes of one review card. */
export function useRapidReviewEdits(transaction: CardTransaction) {
  const { id } = transaction;
  const [updateTransaction] = useMutation(UPDATE_CARD_TRANSACTION);
  const [setTransactionTags] = useMutation(SET_CARD_TAGS);
  const [deleteTransaction, { loading: isDeleting }] = useMutation(Common_DeleteTransactionMutationDocument);

  /** `expected` shows at once, and goes again if the server refuses. */
  const update = (input: Omit<UpdateTransactionMutationInput, 'id'>, expected: Partial<CardTransaction>) =>
    attempt(
      updateTransaction({
        variables: { input: { id, ...input } },
        optimisticResponse: updateTransactionOptimisticResponse({ ...transaction, ...expected }),
      }),
    );

  /** Rejects on a failure, which keeps the tag picker open with the person's choice. */
  async function setTags(tagIds: string[]) {
    const { data } = await setTransactionTags({ variables: { input: { transactionId: id, tagIds } } });
    throwIfHasMutationErrors(data);
  }

  const remove = () => attempt(deleteTransaction({ variables: { input: { id } } }));

  return { update, setTags, remove, isDeleting };
}

export type RapidReviewEdits = ReturnType<typeof useRapidReviewEdits>;
