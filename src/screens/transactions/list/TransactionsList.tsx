/*
 * Renders transactions in sections with paging, pull-to-refresh, an optional search bar and an
 * empty state. The caller owns the data, the search text and the selection; the list itself keeps
 * only the refreshing state. A press on a row goes through one handler that either toggles,
 * reports or opens the transaction, depending on the props. Row and header renderers are memoised,
 * so their identity changes only when something that affects their output does.
 */
import { useCallback, type ComponentType, type ReactElement, type Ref } from 'react';
import { View } from 'react-native';
import { FlashSectionListConnected, type FlashSectionListRef } from '@/components/kit/lists/FlashSectionList';
import type { HeaderItem } from '@/components/kit/lists/flattenSections';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useProfileFlag } from '@/screens/household/shared/useProfileFlag';
import { LIST_COLUMN } from '@/theme/pageColumn';
import type { TransactionRowFieldsFragment } from '@common/generated/graphql';
import type { TransactionSelectionMode } from '../components/Transaction';
import { SelectCategoryScreenRoute, TransactionDetailScreenRoute } from '../routes';
import type { TransactionSection } from './sections';
import { TransactionSectionHeader } from './TransactionSectionHeader';
import { TransactionsListEmpty } from './TransactionsListEmpty';
import { TransactionsListRow } from './TransactionsListRow';

export type TransactionsListSection = TransactionSection<TransactionRowFieldsFragment>;
export type TransactionsListRef = FlashSectionListRef<TransactionsListSection>;

type TransactionsListProps = {
  sections: readonly TransactionsListSection[];
  /**
   * Matters only to the built-in empty state: it has no effect while there are rows, or when
   * ListEmptyComponent is given.
   */
  isLoading?: boolean;
  hasNextPage?: boolean;
  onRequestNextPage?: () => void;
  /** The pull-to-refresh spinner turns until a returned promise has settled. */
  onRefresh?: () => unknown;
  emptyMessage?: string;
  /** Without it, a press opens the transaction. */
  onPressTransaction?: (transactionId: string) => void;
  /**
   * Not passed to the rows in selection mode.
   */
  onLongPressTransaction?: (transactionId: string) => void;
  showSearchBar?: boolean;
  /**
   * Used by the search bar and also by the built-in empty state, which words its message around it
   * even when the bar is not shown.
   */
  searchValue?: string;
  onSearchChange?: (text: string) => void;
  /**
   * Setting this makes a press toggle the row, so toggleTransaction has to come with it; without
   * that a press does nothing.
   */
  selectionMode?: TransactionSelectionMode;
  /**
   * Has to be a new function whenever the selection changes, because its identity is what renews
   * renderItem and so brings the new marks to the rows.
   */
  isTransactionChecked?: (transactionId: string) => boolean;
  toggleTransaction?: (transactionId: string) => void;
  /** Off where a section's amount would only repeat that of its one row. */
  showSectionAmounts?: boolean;
  nestedScrollEnabled?: boolean;
  listRef?: Ref<TransactionsListRef>;
  ListHeaderComponent?: ComponentType | ReactElement | null;
  /**
   * Replaces the built-in empty state altogether, including its loading, search and emptyMessage
   * variants.
   */
  ListEmptyComponent?: ReactElement;
  ListFooterComponent?: ReactElement;
};

/** In screens ahead of the end, so that a steady scroll never reaches it. */
const NEXT_PAGE_DISTANCE = 1.5;

// The index tells a section from its only row, whose id it shares when the list is ordered by amount.
const getKey = ({ id }: { id: string }, index: number) => `${id}-${index}`;

export function TransactionsList({
  isLoading,
  onRefresh,
  emptyMessage,
  onPressTransaction,
  onLongPressTransaction,
  showSearchBar,
  searchValue,
  onSearchChange,
  selectionMode,
  isTransactionChecked,
  toggleTransaction,
  showSectionAmounts = true,
  ListEmptyComponent,
  ...listProps
}: TransactionsListProps) {
  const { push, showModal } = useNavigation();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const [displaysOwnership] = useProfileFlag('displayOwnershipOnTransactionsList');
  // Takes both the household's setting and the user's own flag. A value that is still undefined
  // counts as off.
  const showOwner = Boolean(hasOwners && displaysOwnership);
  const canEditPending = Boolean(useHouseholdPreference('pendingTransactionsCanBeEdited'));
  // The callback returns what onRefresh returns, which lets useLoading wait for a promise.
  const [isRefreshing, refresh] = useLoading(() => onRefresh?.());

  const handlePress = useStableCallback((transactionId: string) => {
    // Selection mode comes first, so a list that also has onPressTransaction does not call it
    // while rows are being selected.
    if (selectionMode) toggleTransaction?.(transactionId);
    else if (onPressTransaction) onPressTransaction(transactionId);
    else push(TransactionDetailScreenRoute, { transactionId });
  });
  const chooseCategory = useStableCallback((transactionId: string) =>
    showModal(SelectCategoryScreenRoute, { transactionId }),
  );
  // True when a press picks a transaction instead of opening it. Rows then get no category
  // handler, so that a tap on the icon cannot lead away from the picking.
  const isPicker = Boolean(selectionMode ?? onPressTransaction);

  // handlePress and chooseCategory read the latest props through useStableCallback, so a new
  // onPressTransaction or toggleTransaction from the caller does not renew this function. A new
  // onLongPressTransaction does, as it is handed to the rows directly.
  const renderItem = useCallback(
    (transaction: TransactionRowFieldsFragment) => (
      <TransactionsListRow
        transaction={transaction}
        selectionMode={selectionMode}
        isChecked={isTransactionChecked?.(transaction.id)}
        showOwner={showOwner}
        pendingTransactionsCanBeEdited={canEditPending}
        onPress={handlePress}
        onLongPress={selectionMode ? undefined : onLongPressTransaction}
        onPressCategory={isPicker ? undefined : chooseCategory}
      />
    ),
    [
      selectionMode,
      isTransactionChecked,
      showOwner,
      canEditPending,
      handlePress,
      onLongPressTransaction,
      isPicker,
      chooseCategory,
    ],
  );
  // Passing undefined, not 0, is what removes the amount from the header.
  const renderSectionHeader = useCallback(
    ({ date, amount }: HeaderItem<TransactionsListSection>) => (
      <TransactionSectionHeader date={date} amount={showSectionAmounts ? amount : undefined} />
    ),
    [showSectionAmounts],
  );

  // The remaining props, among them sections, paging, listRef, header and footer, are spread
  // first, so the ones written out after them win. The refresh handler is left out when the caller
  // gave none.
  return (
    <View className="flex-1">
      {showSearchBar && (
        <SearchHeader placeholder="Search transactions" value={searchValue} onChangeText={onSearchChange} />
      )}
      <FlashSectionListConnected
        {...listProps}
        testID="transactions-list"
        contentContainerStyle={LIST_COLUMN}
        keyExtractor={getKey}
        renderItem={renderItem}
        renderSectionHeader={renderSectionHeader}
        refreshing={isRefreshing}
        onRefresh={onRefresh && (() => void refresh())}
        onEndReachedThreshold={NEXT_PAGE_DISTANCE}
        ListEmptyComponent={
          ListEmptyComponent ?? (
            <TransactionsListEmpty isLoading={isLoading} searchValue={searchValue} emptyMessage={emptyMessage} />
          )
        }
      />
    </View>
  );
}
