import { useState } from 'react';
import { Keyboard } from 'react-native';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import type { UpdateTransactionMutationInput } from '@common/generated/graphql';

// The new category or merchant may not be cached yet. A field missing here would make every list that shows it reload.
export const UPDATE_TRANSACTION = gql(`
  mutation Mobile_UpdateTransactionChoice($input: UpdateTransactionMutationInput!) {
    updateTransaction(input: $input) {
      transaction {
        id
        category {
          ...CategoryFields
        }
        merchant {
          id
          name
          logoUrl
          transactionCount
          transactionsCount
          recurringTransactionStream {
            frequency
            isActive
          }
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

type Choice = Pick<UpdateTransactionMutationInput, 'category' | 'isRecommendedCategory' | 'name'>;

/** For the screens that choose a transaction's category or merchant: they wait for the server, and close on its yes. */
export function useSaveTransactionChoice(transactionId: string) {
  const { goBack } = useNavigation();
  const updateTransaction = useWrite(UPDATE_TRANSACTION);
  const [savingChoice, setSavingChoice] = useState<Choice>();

  /** Answers whether the choice was saved. */
  async function save(choice: Choice) {
    setSavingChoice(choice);
    try {
      await updateTransaction({ input: { id: transactionId, ...choice } });
    } catch (failure) {
      setSavingChoice(undefined);
      alertFailedWrite(failure, { title: GENERAL_ERROR_MESSAGE });
      return false;
    }
    Keyboard.dismiss();
    goBack();
    return true;
  }

  return { save, savingChoice };
}
