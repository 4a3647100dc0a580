/*
 * Lists merchants page by page, with a search field and a choice of order that both feed the
 * variables of one paged query. What is typed passes through a trim and a debounce before it
 * becomes the search, so the field follows each key while the query waits for a pause. The loaded
 * rows are then filtered, headed and given to a section list, which asks for the next page as it
 * is scrolled. Choosing a row is left to the caller.
 */
import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { SectionList } from '@/components/kit/lists/SectionList';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useLoading } from '@/lib/hooks/useLoading';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { useReloadOn } from '@/navigation/useReloadOn';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import { MerchantOrdering, type Mobile_GetMerchantsListScreenQuery as Page } from '@common/generated/graphql';
import { GET_MERCHANTS_QUERY } from './documents';
import { MerchantListItem } from './shared/MerchantListItem';

const PAGE_SIZE = 20;

/**
 * Serves as the initial order, and is also the first entry in the menu below.
 */
const DEFAULT_ORDER = MerchantOrdering.TRANSACTION_COUNT;
const ORDER_OPTIONS = [
  { value: MerchantOrdering.TRANSACTION_COUNT, label: 'Transaction count' },
  { value: MerchantOrdering.NAME, label: 'Alphabetical' },
];

/**
 * Defined outside the component so that the paged query gets the same function on each render.
 */
const getMerchants = ({ merchants }: Page) => merchants;

/**
 * Derived from the query's result, so the type follows the fields that the document selects.
 */
export type ListedMerchant = Page['merchants'][number];

interface Props {
  /** Over the rows, in place of their number. */
  title?: string;
  /** Who can't be chosen, such as the merchant that is being deleted. */
  excludedId?: string;
  /**
   * Gets the whole row rather than its id, so a picker can use the name without another query.
   */
  onPressMerchant: (merchant: ListedMerchant) => void;
}

/** The household's merchants, with a search and two orders. */
export function MerchantsList({ title, excludedId, onPressMerchant }: Props) {
  // typed is what the field shows; search, derived below, is what is queried.
  const [typed, setTyped] = useState('');
  const [orderBy, setOrderBy] = useState<MerchantOrdering>(DEFAULT_ORDER);
  // Trimmed before the debounce: "gym" and "gym " give the same search, and spaces alone count as
  // no search.
  const search = useDebounce(typed.trim(), TYPEAHEAD_DEBOUNCE_TIME_MS);
  const list = usePagedQuery(GET_MERCHANTS_QUERY, {
    variables: { search, orderBy },
    pageSize: PAGE_SIZE,
    getItems: getMerchants,
    tellsLoading: true,
  });
  // Transactions matter here too, because the default order is by their count.
  useReloadOn(['merchants', 'transactions'], list.refetch);
  // This flag covers a pull to refresh alone. Reloads from the line above call list.refetch
  // directly and don't show the spinner of the pull.
  const [isRefreshing, refresh] = useLoading(list.refetch);

  // Excluded after loading, so a page of 20 that contains the merchant shows 19 rows.
  const merchants = list.items.filter(({ id }) => id !== excludedId);
  // Taken from the answer and not from the rows, which may be just the first page of many.
  const count = list.data?.merchantCount ?? 0;
  // The caller's title wins, then the search, then the number of merchants. The number is
  // therefore seen when there is neither a title nor a search.
  const heading = title ?? (search ? 'Search results' : pluralize('merchant', count, { inclusive: true }));
  // Rebuilt on each render so that the check mark sits at the current order.
  const actions = ORDER_OPTIONS.map(({ value, label }) => ({
    title: label,
    icon: value === orderBy ? ('check' as const) : undefined,
    onPress: () => setOrderBy(value),
  }));

  // The error page replaces the list just while nothing has loaded; a later failure leaves the
  // rows on screen.
  if (list.error && !list.data) return <ErrorScreen screenError={{ onRetry: list.refresh }} />;
  // With no merchants there is no section at all rather than an empty one, so the heading goes and
  // the empty text takes its place. That text waits until no request is running, so it doesn't
  // flash up during loading. After a failed next page hasNextPage is passed as false, which keeps
  // scrolling from asking for that page again and again.
  return (
    <>
      <SearchHeader
        placeholder="Search"
        value={typed}
        onChangeText={setTyped}
        right={
          <ContextMenu title="Sort by" actions={actions}>
            <QelPressable aria-label="Sort by" useMinimumArea className="size-9 items-center justify-center">
              <Icon name="arrow-up-down" size={18} color="content.secondary" />
            </QelPressable>
          </ContextMenu>
        }
      />
      <SectionList
        sections={merchants.length > 0 ? [{ data: merchants }] : []}
        keyExtractor={({ id }) => id}
        hasNextPage={list.hasNextPage && !list.nextPageError}
        onRequestNextPage={list.fetchNextPage}
        refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={refresh} />}
        renderSectionHeader={() => <ListBand title={heading} />}
        renderItem={({ item }) => <MerchantListItem {...item} onPress={() => onPressMerchant(item)} />}
        ListFooterComponent={list.isNetworkRequestInFlight || list.isLoadingNextPage ? <LoadingArea /> : undefined}
        ListEmptyComponent={
          list.isNetworkRequestInFlight ? undefined : (
            <Empty
              icon="search"
              title="No merchants found"
              subtitle={search ? 'Try searching for something else.' : 'They come with your transactions.'}
            />
          )
        }
      />
    </>
  );
}
