/*
 * Runs the submission behind the add form as two steps that can fail separately. State remembers a
 * transaction whose tags failed, so that the next submission skips the creation, while a ref
 * tracks whether the form is gone and whether the caller was told.
 */
import { union } from 'es-toolkit';
import { useRef, useState } from 'react';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { useNavigation } from '@/navigation/useNavigation';
import { useSetTransactionTags } from '@/screens/tags/useSetTransactionTags';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import {
  Common_CreateTransactionMutationDocument,
  type Common_CreateTransactionMutationMutation,
} from '@common/generated/graphql';
import { toCreateInput, type AddTransactionValues } from './formValues';

type CreatedTransaction = NonNullable<
  NonNullable<Common_CreateTransactionMutationMutation['createTransaction']>['transaction']
>;

/**
 * Makes the transaction, then sets its tags. Once it exists, a further submission repeats only the tags,
 * and `onDone` hears of it exactly once, however the form is left.
 */
export function useAddTransaction(onDone?: (transactionId?: string) => void) {
  const { goBack } = useNavigation();
  const createTransaction = useWrite(Common_CreateTransactionMutationDocument);
  const setTransactionTags = useSetTransactionTags();
  const [untagged, setUntagged] = useState<CreatedTransaction>();
  // A ref, because a submission under way must notice an unmount that happens after it began;
  // state captured in its closure would stay old.
  const progress = useRef({ isClosed: false, isReported: false });

  function report(transactionId?: string) {
    if (!progress.current.isReported) onDone?.(transactionId);
    progress.current.isReported = true;
  }

  // Covers leaving after the tags failed. When the form is left during the first submission,
  // `untagged` is not set yet and `submit` reports by itself later.
  useUnmount(() => {
    progress.current.isClosed = true;
    if (untagged) report(untagged.id);
  });

  async function create(values: Omit<AddTransactionValues, 'tagIds'>) {
    return (await createTransaction({ input: toCreateInput(values) }).catch(alertUnlessRefused)).transaction;
  }

  /** The household's rules have run by now: they may have given it tags, which stay, or split it into parts. */
  async function addTags({ splitTransactions: parts, ...whole }: CreatedTransaction, tagIds: string[]) {
    // Requests go one after another, so a failure leaves the later parts untouched, and a repeat
    // begins again at the first part.
    for (const { id: transactionId, tags } of parts.length > 0 ? parts : [whole]) {
      const given = tags.map(({ id }) => id);
      await setTransactionTags({ input: { transactionId, tagIds: union(given, tagIds) } });
    }
  }

  async function submit({ tagIds = [], ...values }: AddTransactionValues) {
    const transaction = untagged ?? (await create(values));

    // Without chosen tags no request is sent, so clearing them before a repeat simply reports and
    // closes.
    if (transaction && tagIds.length > 0) {
      try {
        await addTags(transaction, tagIds);
      } catch (failure) {
        setUntagged(transaction);
        alertFailedWrite(failure, { title: GENERAL_ERROR_MESSAGE });
        // An open form stays for another try. Once it is closed nobody can repeat, and the unmount
        // handler ran too early to report, so control falls through to the report below.
        if (!progress.current.isClosed) return;
      }
    }
    report(transaction?.id);
    if (!progress.current.isClosed) goBack();
  }

  return { submit, isOnlyTagsLeft: untagged !== undefined };
}
