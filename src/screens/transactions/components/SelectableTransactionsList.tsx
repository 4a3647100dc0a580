/*
 * Joins the paged transactions list to the bulk selection state, held to a single choice. The
 * selection deals in ids, so the chosen id is looked up in the loaded sections before the caller
 * is told. A failure of the first load takes the place of the empty list, and a failed further
 * page shows in the footer, each with its own retry.
 */
import { ERROR_MESSAGES } from '@common/copy/errors';
import type { ReactElement } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { InlineError } from '@/components/kit/feedback/InlineError';
import {
  TransactionOrdering,
  type TransactionFilterInput,
  type TransactionRowFieldsFragment,
} from '@common/generated/graphql';
import { TransactionsList } from '../list/TransactionsList';
import { useTransactionsList } from '../list/useTransactionsList';
import { useBulkUpdateTransactionState } from '../selection/useBulkUpdateTransactionState';

type Props = {
  filters: TransactionFilterInput;
  /** Told of the chosen transaction, and of none once it is no longer chosen. */
  onSelect: (transaction?: TransactionRowFieldsFragment) => void;
  ListHeaderComponent?: ReactElement;
};

/** The transactions of a filter, the newest first, to choose one from. */
export function SelectableTransactionsList({ filters, onSelect, ListHeaderComponent }: Props) {
  const list = useTransactionsList(filters, TransactionOrdering.DATE);
  // A failed page is also reported to the list as no next page, so only the footer's retry asks
  // for it again.
  const selection = useBulkUpdateTransactionState({
    totalCount: list.totalCount,
    singleSelectionMode: true,
    // With nothing selected `id` is undefined, no transaction matches, and `onSelect` gets
    // undefined.
    onStateChange: ({ selectedTransactions: [id] }) =>
      onSelect(list.sections.flatMap(({ data }) => data).find((transaction) => transaction.id === id)),
  });
  // A failure while the list is current doesn't count here, so the rows on screen aren't treated
  // as lost.
  const hasFailed = list.hasFailed && !list.isCurrent;

  return (
    <TransactionsList
      sections={list.sections}
      isLoading={!list.isCurrent}
      hasNextPage={list.hasNextPage && !list.hasNextPageFailed}
      onRequestNextPage={list.fetchNextPage}
      emptyMessage="No transactions found"
      selectionMode="single"
      isTransactionChecked={selection.isChecked}
      toggleTransaction={selection.toggleTransaction}
      showSectionAmounts={false}
      ListHeaderComponent={ListHeaderComponent}
      ListEmptyComponent={
        hasFailed ? (
          <ErrorScreen screenError={{ description: ERROR_MESSAGES.TRANSACTIONS, onRetry: list.reload }} />
        ) : undefined
      }
      ListFooterComponent={
        list.hasNextPageFailed ? (
          <InlineError message="We couldn't load more transactions." onRetry={list.fetchNextPage} />
        ) : undefined
      }
    />
  );
}
