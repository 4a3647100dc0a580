import { ERROR_MESSAGES } from '@common/copy/errors';
import { memo, useEffect, useEffectEvent, useRef, type ComponentType, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useDemoButtonRoom } from '@/components/privacy/FloatingDemoModeButton';
import { QelButton } from '@/components/qel/QelButton';
import { ListHeader } from '@/components/kit/lists/ListHeader';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { announceChanges } from '@/lib/graphQl/changes';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { createScreenState } from '@/navigation/createScreenState';
import { spacePx } from '@/theme/tokens';
import { TransactionOrdering, type TransactionFilterInput } from '@common/generated/graphql';
import { asksOnlyForReview } from '../list/asksOnlyForReview';
import { cleanSearchIfNumber } from '../list/cleanSearchIfNumber';
import { ReviewAllTransactionsButton } from '../list/ReviewAllTransactionsButton';
import { isOrderedByAmount } from '../list/sections';
import { TransactionsList, type TransactionsListRef, type TransactionsListSection } from '../list/TransactionsList';
import { TransactionsListEmpty, type EmptyAction } from '../list/TransactionsListEmpty';
import { TransactionsSummaryHeader } from '../list/TransactionsSummaryHeader';
import { useTransactionsList } from '../list/useTransactionsList';
import { BottomOverlay } from '../selection/BottomOverlay';
import { SelectAllRow } from '../selection/SelectAllRow';
import { TransactionBulkUpdateOverlay } from '../selection/TransactionBulkUpdateOverlay';
import { useBulkEditing } from '../selection/useBulkEditing';
import { NeedsReviewEmpty } from './NeedsReviewEmpty';

const SEARCH_DELAY_MS = 80;
const NO_SECTIONS: TransactionsListSection[] = [];

/** Even a refused review reloads the list, which wasn't what the server has. */
const announceReview = () => announceChanges('transactions');

const useTypedSearch = createScreenState<string>();

interface SearchProps {
  value: string;
  onChangeText: (text: string) => void;
  isSelecting: boolean;
  canSelect: boolean;
  /** Absent where the list is a choice of one. */
  onSelect?: () => void;
  onCancel: () => void;
}

/** Left as it is while pages arrive. */
const Search = memo(function Search({ isSelecting, canSelect, onSelect, onCancel, ...field }: SearchProps) {
  return (
    <SearchHeader
      placeholder="Search transactions"
      {...field}
      right={
        onSelect && (
          <QelButton
            variant="default"
            size="sm"
            className="min-w-20"
            disabled={!canSelect && !isSelecting}
            onPress={() => (isSelecting ? onCancel() : onSelect())}
          >
            {isSelecting ? 'Cancel' : 'Select'}
          </QelButton>
        )
      }
    />
  );
});

/** One element for all pages, so that none draws it anew. */
const NEXT_PAGE = <LoadingArea />;

type TransactionsListContainerProps = {
  filters: TransactionFilterInput;
  orderBy?: TransactionOrdering;
  emptyMessage?: string;
  emptyAction?: EmptyAction;
  ListHeaderComponent?: ComponentType | ReactElement | null;
  onDidFetchSections?: (sections: TransactionsListSection[]) => void;
  /** Told what the list shows, with what is typed into its search field. */
  onChangeFilters?: (filters: TransactionFilterInput) => void;
  /** Off where the header tells the total already. */
  showTotal?: boolean;
  /** What can be done with all that the total counts. */
  belowTotal?: ReactNode;
  /** For a header whose own controls change the filters: the page stays where it is, and the header isn't faded. */
  keepsPlace?: boolean;
  /** Reloads the header's own data when the list is pulled. */
  onRefresh?: () => unknown;
  /** The search field, and the button beside it that starts a bulk edit. */
  showSearchBar?: boolean;
  initialSearch?: string;
  /** Makes the list a choice of one transaction: nothing can be edited from it. */
  onPressTransaction?: (transactionId: string) => void;
  /** With it, a list in which nothing is left to review says so and offers this way out. */
  onPressViewAll?: () => void;
};

/** The transactions of a filter with their total. It scrolls by itself, so it needs a bounded height. */
export function TransactionsListContainer({
  orderBy = TransactionOrdering.DATE,
  emptyMessage,
  emptyAction,
  ListHeaderComponent: Header,
  onDidFetchSections,
  onChangeFilters,
  showTotal = true,
  belowTotal,
  keepsPlace = false,
  onRefresh,
  showSearchBar = false,
  initialSearch,
  onPressTransaction,
  onPressViewAll,
  ...props
}: TransactionsListContainerProps) {
  const [typed, setTyped] = useTypedSearch(() => initialSearch ?? props.filters.search ?? '');
  const search = useDebounce(typed, typed ? SEARCH_DELAY_MS : 0);
  const filters = showSearchBar ? { ...props.filters, search: cleanSearchIfNumber(search) } : props.filters;

  const list = useTransactionsList(filters, orderBy);
  const { isCurrent, hasFailed, totalCount } = list;
  const sections = hasFailed && !isCurrent ? NO_SECTIONS : list.sections;
  const hasRows = sections.length > 0;
  const bulk = useBulkEditing({ filters, totalCount: list.totalSelectableCount });
  const offersReviewAll = Boolean(filters.needsReview) && isCurrent && hasRows && !bulk.isSelecting;
  const demoButtonRoom = useDemoButtonRoom();

  const listRef = useRef<TransactionsListRef>(null);
  const scrollKey = keepsPlace ? '' : list.cacheKey;
  useEffect(() => listRef.current?.scrollToOffset({ offset: 0, animated: false }), [scrollKey, orderBy]);

  const reportFilters = useEffectEvent(() => onChangeFilters?.(filters));
  useEffect(() => reportFilters(), [list.cacheKey]);

  const reportSections = useEffectEvent(() => onDidFetchSections?.(sections));
  useEffect(() => {
    if (isCurrent) reportSections();
  }, [isCurrent, sections]);

  const failure = <ErrorScreen screenError={{ description: ERROR_MESSAGES.TRANSACTIONS, onRetry: list.reload }} />;

  function renderEmpty() {
    if (hasFailed) return failure;
    const isAllReviewed = isCurrent && asksOnlyForReview(filters);
    if (isAllReviewed && onPressViewAll) return <NeedsReviewEmpty onPressViewAll={onPressViewAll} />;
    return (
      <TransactionsListEmpty
        isLoading={!isCurrent}
        searchValue={search}
        accountIds={filters.accounts}
        emptyMessage={emptyMessage}
        action={emptyAction}
      />
    );
  }

  function renderFooter() {
    if (list.hasNextPageFailed) {
      return <InlineError message="We couldn't load more transactions." onRetry={list.fetchNextPage} />;
    }
    if (list.hasNextPage) return NEXT_PAGE;
    // Room for what floats over the end of the list.
    return (
      <View
        className={bulk.isSelecting || offersReviewAll ? 'h-32' : 'h-xl'}
        style={{ marginBottom: demoButtonRoom }}
      />
    );
  }

  return (
    <View className="flex-1 bg-background-page">
      {showSearchBar && (
        <Search
          value={typed}
          onChangeText={setTyped}
          isSelecting={bulk.isSelecting}
          canSelect={hasRows}
          onSelect={onPressTransaction ? undefined : bulk.start}
          onCancel={bulk.stop}
        />
      )}
      {bulk.isSelecting && <SelectAllRow selection={bulk.selection} totalCount={list.totalSelectableCount} />}
      {/* The rows of the filter before stay, faded, so that the list doesn't flash with every key. */}
      <View
        aria-busy={!isCurrent && !hasFailed}
        style={[styles.list, !isCurrent && hasRows && !keepsPlace && styles.outdated]}
      >
        {hasFailed && !hasRows && !Header ? (
          // Beside a list it could not stand in the middle.
          failure
        ) : (
          <TransactionsList
            listRef={listRef}
            sections={sections}
            hasNextPage={list.hasNextPage && !list.hasNextPageFailed}
            onRequestNextPage={list.fetchNextPage}
            onRefresh={() => Promise.all([list.refresh(), onRefresh?.()])}
            showSectionAmounts={!isOrderedByAmount(orderBy)}
            selectionMode={bulk.isSelecting ? 'multiple' : undefined}
            isTransactionChecked={bulk.selection.isChecked}
            toggleTransaction={isCurrent ? bulk.selection.toggleTransaction : undefined}
            onPressTransaction={onPressTransaction}
            onLongPressTransaction={showSearchBar && isCurrent && !onPressTransaction ? bulk.start : undefined}
            ListHeaderComponent={
              <ListHeader>
                {typeof Header === 'function' ? <Header /> : Header}
                {hasFailed && hasRows && <InlineError message={ERROR_MESSAGES.TRANSACTIONS} onRetry={list.reload} />}
                {showTotal && hasRows && (
                  <View className="px-default py-sm">
                    <TransactionsSummaryHeader count={totalCount} sum={list.sum} />
                    {belowTotal}
                  </View>
                )}
              </ListHeader>
            }
            ListEmptyComponent={renderEmpty()}
            ListFooterComponent={renderFooter()}
          />
        )}
      </View>
      {offersReviewAll && (
        <View
          className="absolute z-10 self-center rounded-md shadow-lg"
          style={{ bottom: demoButtonRoom + spacePx.xl }}
        >
          <ReviewAllTransactionsButton totalCount={totalCount} filters={filters} onCompleted={announceReview} />
        </View>
      )}
      {bulk.isBarVisible && (
        <BottomOverlay {...bulk.barProps}>
          <TransactionBulkUpdateOverlay count={bulk.selection.totalSelected} onEdit={bulk.edit} />
        </BottomOverlay>
      )}
    </View>
  );
}

export const TransactionsListContainerConnected = memo(TransactionsListContainer);

const styles = StyleSheet.create({ list: { flex: 1 }, outdated: { opacity: 0.5 } });
