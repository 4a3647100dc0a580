import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { uniqBy } from 'es-toolkit';
import { useCallback, useEffect, useMemo, useSyncExternalStore } from 'react';

import { useCurrentReference } from '@/lib/hooks/useCurrentReference';

import { createLaterPages } from './laterPages';
import { objToKey } from './objToKey';
import { type QueryOptions, useQuery } from './useQuery';

type PagingOptions<TData, TVariables, Item> = {
  /** The document's variables but `offset` and `limit`, which the hook fills in. */
  variables: Omit<TVariables, 'offset' | 'limit'>;
  pageSize: number;
  /** Define it outside the component, so that `items` only changes with the data. */
  getItems: (data: TData) => readonly Item[];
  /** Without it, the list ends with the first page that is not full. */
  getTotalCount?: (data: TData) => number;
  /** Also tells when a page begins to load, as `isLoadingNextPage`, which draws the list once more for each page. */
  tellsLoading?: boolean;
};

/**
 * A long list, loaded by offset, in which the hundredth page costs what the second did.
 * Its root field needs the policy `pagedField` in the cache.
 * `data` is the first page's answer, and `items` are the rows of all pages.
 */
export function usePagedQuery<TData, TVariables extends OperationVariables, Item extends { id: string }>(
  query: TypedDocumentNode<TData, TVariables>,
  {
    pageSize,
    getItems,
    getTotalCount,
    tellsLoading = false,
    variables,
    ...options
  }: PagingOptions<NoInfer<TData>, NoInfer<TVariables>, Item> &
    Omit<QueryOptions<NoInfer<TData>, NoInfer<TVariables>>, 'variables'>,
) {
  const getVariables = (offset: number) =>
    ({ ...variables, offset, limit: pageSize }) as OperationVariables as TVariables;
  const first = useQuery(query, { ...options, variables: getVariables(0) });
  const { client, data, refetch: refetchFirstPage } = first;

  const listKey = objToKey(getVariables(0));
  // oxlint-disable-next-line react/exhaustive-deps -- other variables are another list
  const later = useMemo(() => createLaterPages(client, query), [client, query, listKey]);
  useEffect(() => later.clear, [later]);
  const pages = useSyncExternalStore(later.subscribe, () => later.getSnapshot().pages);
  const error = useSyncExternalStore(later.subscribe, () => later.getSnapshot().error);
  const isLoading = useSyncExternalStore(later.subscribe, () => tellsLoading && later.getSnapshot().isLoading);

  // A row added on the server moves the offsets, so one row can stand on two pages.
  const rows = useMemo(() => (data ? [data, ...pages].flatMap((page) => getItems(page)) : []), [data, pages, getItems]);
  const items = useMemo(() => uniqBy(rows, ({ id }) => id), [rows]);

  const lastPage = pages.at(-1) ?? data;
  const lastPageSize = lastPage ? getItems(lastPage).length : 0;
  const isLastPageFull = lastPageSize >= pageSize;
  // A total can be too high. Then the list ends with a page that is neither full nor brings anything new.
  const mayGoOn = pages.length === 0 || isLastPageFull || items.length > rows.length - lastPageSize;
  // A row that was taken out here lets the next page begin earlier, so that after a refetch two pages share some rows.
  const nextOffset = Math.min(rows.length, later.getSnapshot().lastOffset + lastPageSize);
  const hasNextPage =
    first.isDataAvailable &&
    (getTotalCount && lastPage ? nextOffset < getTotalCount(lastPage) && mayGoOn : isLastPageFull);

  const next = useCurrentReference(hasNextPage && { variables: getVariables(nextOffset), context: options.context });
  const fetchNextPage = useCallback(() => {
    if (next.current) void later.load(next.current);
  }, [later, next]);

  /** Reloads every page that is held, so the list keeps its place. For use after a write. */
  const refetch = useCallback(async () => {
    await Promise.allSettled([refetchFirstPage(), later.refetch()]);
  }, [later, refetchFirstPage]);

  /** Starts again with the first page alone, as pull-to-refresh does. */
  const refresh = useCallback(async () => {
    later.clear();
    await Promise.allSettled([refetchFirstPage()]);
  }, [later, refetchFirstPage]);

  return {
    ...first,
    items,
    hasNextPage,
    isLoadingNextPage: isLoading,
    /** `fetchNextPage` tries again. */
    nextPageError: error,
    fetchNextPage,
    refetch,
    refresh,
  };
}
