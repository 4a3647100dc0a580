/*
 * Sends the bulk update and the bulk delete for one selection and tells the user how each went.
 * Both writes share the same variables and the same handling of failures. After a success the
 * toast comes first, then `onSuccess`, then `onDismiss`; after a failure neither callback runs. An
 * update that unhides also asks the server how many transactions are still hidden, so that the
 * toast can give both numbers.
 */
import { useApolloClient } from '@apollo/client/react';
import { alertFailedWrite, isToldAppWide } from '@/lib/errors/alerts';
import { GraphQlMutationError, isOutcomeUnknown } from '@/lib/errors/errors';
import { logAPIError } from '@/lib/errors/reporting';
import { useWrite } from '@/lib/graphQl/useWrite';
import {
  TransactionVisibility,
  type TransactionFilterInput,
  type TransactionUpdateParams,
} from '@common/generated/graphql';
import { asksForHidden } from '../filters/asksForHidden';
import {
  BULK_DELETE_TRANSACTIONS_MUTATION,
  BULK_UPDATE_TRANSACTIONS_MUTATION,
  COUNT_TRANSACTIONS_QUERY,
} from './documents';
import { useTransactionToasts, type ToastControls } from './useTransactionToasts';

export interface BulkSelection {
  selectedTransactionIds: string[];
  excludedTransactionIds: string[];
  /**
   * Sent along as the number of transactions that the write is expected to affect, and named in
   * error toasts.
   */
  selectedCount: number;
  isAllSelected: boolean;
  filters?: TransactionFilterInput;
}

type Options = BulkSelection & { onSuccess: () => void; onDismiss: () => void; useToastResult: ToastControls };

/** The server's own words for a refusal. Any other failure has none for the user, and is reported. */
function getRefusalMessage(failure: unknown) {
  if (failure instanceof GraphQlMutationError) return failure.errors.message;
  logAPIError(failure);
  return undefined;
}

/** The two bulk writes. Each reports its outcome, and only a success closes the form. Neither rejects. */
export function useBulkTransactionOperations({ onSuccess, onDismiss, useToastResult, ...selection }: Options) {
  const { selectedTransactionIds, excludedTransactionIds, selectedCount, isAllSelected, filters = {} } = selection;
  const client = useApolloClient();
  const updateTransactions = useWrite(BULK_UPDATE_TRANSACTIONS_MUTATION);
  const deleteTransactions = useWrite(BULK_DELETE_TRANSACTIONS_MUTATION);
  const toasts = useTransactionToasts(useToastResult);

  // An unknown outcome gets its own alert, since the write may have gone through. A failure
  // already told app-wide opens no second message, and `getRefusalMessage` doesn't log it either.
  function tell(failure: unknown, show: typeof toasts.showUpdateError) {
    if (isOutcomeUnknown(failure)) alertFailedWrite(failure, { toast: useToastResult });
    else if (!isToldAppWide(failure)) show(selectedCount, getRefusalMessage(failure));
  }

  const variables = {
    selectedTransactionIds,
    excludedTransactionIds,
    allSelected: isAllSelected,
    expectedAffectedTransactionCount: selectedCount,
    filters,
  };

  /** Gives the number changed, or nothing once a failure has been reported. */
  async function sendUpdate(updates: TransactionUpdateParams) {
    try {
      return (await updateTransactions({ ...variables, updates })).affectedCount;
    } catch (failure) {
      tell(failure, toasts.showUpdateError);
      return undefined;
    }
  }

  /** Those of the selection that their account keeps hidden. */
  async function countStillHidden() {
    // Unless the filters ask for hidden transactions, the extra request is skipped.
    if (!asksForHidden(filters)) return 0;
    // When all are selected the ids aren't at hand, so the selection is described by its filters
    // less the excluded ids.
    const selected = isAllSelected
      ? { ...filters, excludeIds: excludedTransactionIds }
      : { ids: selectedTransactionIds };
    // The answer must show the state after the write, so it bypasses the cache.
    const answer = await client
      .query({
        query: COUNT_TRANSACTIONS_QUERY,
        variables: { filters: { ...selected, transactionVisibility: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY } },
        fetchPolicy: 'no-cache',
      })
      .catch(logAPIError);
    // A failed count is logged and taken as 0, so that it can't turn a finished write into an
    // error. The cap keeps the number within the selection: 5 found for 3 selected gives 3.
    return Math.min(answer?.data?.allTransactions.totalCount ?? 0, selectedCount);
  }

  async function reportUpdate({ hide, ...others }: TransactionUpdateParams, count: number) {
    if (hide === true) {
      // Showing them again is an exact undo only for known ids, none of which was hidden before.
      const canUndo = !isAllSelected && !asksForHidden(filters) && Object.keys(others).length === 0;
      // The undo goes straight to `sendUpdate`, so a failure is reported but a success opens no
      // toast and runs no callbacks. It keeps this render's variables, and so the same ids, even
      // if the selection changes later.
      toasts.showHideSuccess(count, canUndo ? () => void sendUpdate({ hide: false }) : undefined);
    } else if (hide === false) {
      const stillHidden = await countStillHidden();
      toasts.showUnhideSuccess(count - stillHidden, stillHidden);
    } else {
      toasts.showUpdateSuccess(count);
    }
  }

  async function bulkUpdate(updates: TransactionUpdateParams) {
    const count = await sendUpdate(updates);
    // Compared with undefined because 0 is a valid count, which still closes the form.
    if (count === undefined) return;
    await reportUpdate(updates, count);
    onSuccess();
    onDismiss();
  }

  async function bulkDelete() {
    try {
      toasts.showDeleteSuccess((await deleteTransactions(variables)).affectedCount);
    } catch (failure) {
      // Returning here keeps the form open after a failed delete.
      tell(failure, toasts.showDeleteError);
      return;
    }
    onSuccess();
    onDismiss();
  }

  return { bulkUpdate, bulkDelete };
}
