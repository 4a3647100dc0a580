import { useApolloClient } from '@apollo/client/react';
import { logAPIError } from '@/lib/errors/reporting';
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
  hasSucceeded,
} from './documents';
import { useTransactionToasts, type ToastControls } from './useTransactionToasts';

export interface BulkSelection {
  selectedTransactionIds: string[];
  excludedTransactionIds: string[];
  selectedCount: number;
  isAllSelected: boolean;
  filters?: TransactionFilterInput;
}

type Options = BulkSelection & { onSuccess: () => void; onDismiss: () => void; useToastResult: ToastControls };

/** A request that fails has no payload, which reads as a failure like any refusal. */
function withoutAnswer(error: unknown) {
  logAPIError(error);
  return { data: undefined };
}

/** The two bulk writes. Each reports its outcome, and only a success closes the form. Neither rejects. */
export function useBulkTransactionOperations({ onSuccess, onDismiss, useToastResult, ...selection }: Options) {
  const { selectedTransactionIds, excludedTransactionIds, selectedCount, isAllSelected, filters = {} } = selection;
  // The client rather than a hook's mutation: "Undo" is pressed after the form has gone.
  const client = useApolloClient();
  const toasts = useTransactionToasts(useToastResult);

  const variables = {
    selectedTransactionIds,
    excludedTransactionIds,
    allSelected: isAllSelected,
    expectedAffectedTransactionCount: selectedCount,
    filters,
  };

  /** Gives the number changed, or nothing once a failure has been reported. */
  async function sendUpdate(updates: TransactionUpdateParams) {
    const { data } = await client
      .mutate({ mutation: BULK_UPDATE_TRANSACTIONS_MUTATION, variables: { ...variables, updates } })
      .catch(withoutAnswer);
    const payload = data?.bulkUpdateTransactions;
    if (hasSucceeded(payload)) return payload?.affectedCount;
    toasts.showUpdateError(selectedCount, payload?.errors?.message);
    return undefined;
  }

  /** Those of the selection that their account keeps hidden. */
  async function countStillHidden() {
    if (!asksForHidden(filters)) return 0;
    const selected = isAllSelected
      ? { ...filters, excludeIds: excludedTransactionIds }
      : { ids: selectedTransactionIds };
    const { data } = await client
      .query({
        query: COUNT_TRANSACTIONS_QUERY,
        variables: { filters: { ...selected, transactionVisibility: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY } },
        fetchPolicy: 'no-cache',
      })
      .catch(withoutAnswer);
    return Math.min(data?.allTransactions.totalCount ?? 0, selectedCount);
  }

  async function reportUpdate({ hide, ...others }: TransactionUpdateParams, count: number) {
    if (hide === true) {
      // Showing them again is an exact undo only for known ids, none of which was hidden before.
      const canUndo = !isAllSelected && !asksForHidden(filters) && Object.keys(others).length === 0;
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
    if (count === undefined) return;
    await reportUpdate(updates, count);
    onSuccess();
    onDismiss();
  }

  async function bulkDelete() {
    const { data } = await client
      .mutate({ mutation: BULK_DELETE_TRANSACTIONS_MUTATION, variables })
      .catch(withoutAnswer);
    const payload = data?.bulkDeleteTransactions;
    if (!hasSucceeded(payload)) return toasts.showDeleteError(selectedCount, payload?.errors?.message);
    toasts.showDeleteSuccess(payload?.affectedCount);
    onSuccess();
    onDismiss();
  }

  return { bulkUpdate, bulkDelete };
}
