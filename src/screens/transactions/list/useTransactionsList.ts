import { useEffect, useMemo, useRef } from 'react';
import { onChanges } from '@/lib/graphQl/changes';
import { objToKey } from '@/lib/graphQl/objToKey';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  TransactionOrdering,
  type Mobile_GetTransactionsListQuery as Page,
  type TransactionFilterInput,
} from '@common/generated/graphql';
import { asksForHidden } from '../filters/asksForHidden';
import { canMoveRows } from './canMoveRows';
import { TRANSACTIONS_LIST_QUERY, TRANSACTIONS_SUMMARY_QUERY } from './documents';
import { groupTransactionsByAmount, groupTransactionsByDate, isOrderedByAmount } from './sections';

const PAGE_SIZE = 30;

/** Up to this many rows are fetched again without asking whether anything came or went. */
const CHEAP_RELOAD_ROWS = 3 * PAGE_SIZE;

const getItems = (page: Page) => page.allTransactions.results;
const getTotalCount = (page: Page) => page.allTransactions.totalCount;

/** The transactions of a filter in sections, page by page, with their count and sum. */
export function useTransactionsList(filters: TransactionFilterInput, orderBy: TransactionOrdering) {
  const cacheKey = objToKey(filters);
  const list = usePagedQuery(TRANSACTIONS_LIST_QUERY, {
    variables: { filters, cacheKey, orderBy },
    pageSize: PAGE_SIZE,
    getItems,
    getTotalCount,
  });
  const { items, data, error, isDataAvailable, isNetworkRequestInFlight } = list;

  // Asked once the rows are here, so that the server doesn't add up everything while they wait.
  const summary = useQuery(TRANSACTIONS_SUMMARY_QUERY, { variables: { filters }, skip: !isDataAvailable });
  const totals = summary.isDataAvailable ? summary.data?.aggregates[0]?.summary : undefined;

  const totalCount = data?.allTransactions.totalCount ?? 0;
  const showsHidden = asksForHidden(filters);
  const sections = useMemo(
    () =>
      isOrderedByAmount(orderBy)
        ? groupTransactionsByAmount(items)
        : groupTransactionsByDate({
            transactions: items,
            totalCount,
            isDescending: orderBy !== TransactionOrdering.INVERSE_DATE,
            hideHiddenTransactions: !showsHidden,
          }),
    [items, orderBy, totalCount, showsHidden],
  );

  const haveRowsMoved = useRef(false);
  useEffect(() => onChanges((changes) => void (haveRowsMoved.current ||= changes.some(canMoveRows))), []);
  function withSummary(loading: Promise<void>) {
    haveRowsMoved.current = false;
    return Promise.allSettled([loading, isDataAvailable && summary.refetch()]);
  }
  const reload = useStableCallback(() => withSummary(list.refetch()));
  const refresh = useStableCallback(() => withSummary(list.refresh()));

  // Most edits reach their row through the cache, so a long list is fetched again only when rows came, went or moved.
  async function reloadIfCountChanged() {
    const fresh = await summary.refetch();
    if (fresh.data?.aggregates[0]?.summary.count !== totalCount) await list.refetch();
  }
  useReloadOn(['transactions'], () =>
    haveRowsMoved.current || items.length <= CHEAP_RELOAD_ROWS ? reload() : reloadIfCountChanged(),
  );

  return {
    cacheKey,
    sections,
    totalCount,
    totalSelectableCount: isDataAvailable ? (data?.allTransactions.totalSelectableCount ?? 0) : 0,
    sum: totals?.sum,
    /** False while `sections` are still those of the filter or order before. */
    isCurrent: isDataAvailable,
    hasFailed: Boolean(error) && !isNetworkRequestInFlight,
    hasNextPage: list.hasNextPage,
    hasNextPageFailed: Boolean(list.nextPageError),
    fetchNextPage: list.fetchNextPage,
    /** Keeps the list's place. */
    reload,
    /** Starts again with the first page. */
    refresh,
  };
}
