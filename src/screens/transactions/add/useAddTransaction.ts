import { useRef, useState } from 'react';
import { alertGeneralError } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { useNavigation } from '@/navigation/useNavigation';
import { useSetTransactionTags } from '@/screens/tags/useSetTransactionTags';
import { Common_CreateTransactionMutationDocument } from '@common/generated/graphql';
import { toCreateInput, type AddTransactionValues } from './formValues';

/**
 * Makes the transaction, then sets its tags. Once it exists, a further submission repeats only the tags,
 * and `onDone` hears of it exactly once, however the form is left.
 */
export function useAddTransaction(onDone?: (transactionId?: string) => void) {
  const { goBack } = useNavigation();
  const createTransaction = useWrite(Common_CreateTransactionMutationDocument);
  const setTransactionTags = useSetTransactionTags();
  const [untaggedId, setUntaggedId] = useState<string>();
  const progress = useRef({ isClosed: false, isReported: false });

  function report(transactionId?: string) {
    if (!progress.current.isReported) onDone?.(transactionId);
    progress.current.isReported = true;
  }

  useUnmount(() => {
    progress.current.isClosed = true;
    if (untaggedId) report(untaggedId);
  });

  async function create(values: Omit<AddTransactionValues, 'tagIds'>) {
    try {
      return (await createTransaction({ input: toCreateInput(values) })).transaction?.id;
    } catch (failure) {
      // The form tells of a refusal itself.
      if (!(failure instanceof GraphQlMutationError)) alertGeneralError(failure);
      throw failure;
    }
  }

  async function submit({ tagIds = [], ...values }: AddTransactionValues) {
    const transactionId = untaggedId ?? (await create(values));

    if (transactionId && tagIds.length > 0) {
      try {
        await setTransactionTags({ input: { transactionId, tagIds } });
      } catch (failure) {
        setUntaggedId(transactionId);
        alertGeneralError(failure);
        if (!progress.current.isClosed) return;
      }
    }
    report(transactionId);
    if (!progress.current.isClosed) goBack();
  }

  return { submit, isOnlyTagsLeft: untaggedId !== undefined };
}
