import type { ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useQuery as useApolloQuery } from '@apollo/client/react';
import { useEffect, useMemo, useRef } from 'react';

import { useCurrentReference } from '@/lib/hooks/useCurrentReference';

import { countChanges } from './changes';
import { objToKey } from './objToKey';
import { getOperationKey } from './operationKey';

export type QueryOptions<TData, TVariables extends OperationVariables> = Omit<
  useApolloQuery.Base.Options<TData, TVariables>,
  'variables' | 'returnPartialData'
> & {
  variables?: TVariables;
  /** Runs each time a load ends with data, but not when the cache changes afterwards. */
  onCompleted?: (data: TData) => void;
  onError?: (error: ErrorLike) => void;
};

export type QueryResult<TData, TVariables extends OperationVariables> = Omit<
  useApolloQuery.Base.Result<TData, TVariables>,
  'loading'
> & {
  /** The fresh data, or the previous data while there is none. */
  data: TData | undefined;
  /** A request is in flight and there is nothing to show yet. */
  isLoadingInitialData: boolean;
  /** `data` belongs to the current variables. */
  isDataAvailable: boolean;
  isNetworkRequestInFlight: boolean;
};

type WatchedResult<TData, TVariables extends OperationVariables> = useApolloQuery.Base.Result<TData, TVariables> & {
  data: TData | undefined;
};

/** The client's hook, whose overloads can't be resolved while the variables are generic. */
export const useWatchedQuery = useApolloQuery as <TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  options: Omit<QueryOptions<TData, TVariables>, 'onCompleted' | 'onError'>,
) => WatchedResult<TData, TVariables>;

const hasContent = <TData>(data: TData | undefined): data is TData => Object.keys(data ?? {}).length > 0;

/** Answers from the cache, asks the server as well, and keeps the last data while new data loads. */
export function useQueryAsIs<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  { onCompleted, onError, ...options }: QueryOptions<NoInfer<TData>, NoInfer<TVariables>> = {},
): QueryResult<TData, TVariables> {
  const result = useWatchedQuery(query, options);

  const callbacks = useCurrentReference({ onCompleted, onError });
  const settledKey = useRef<string>(undefined);
  useEffect(() => {
    if (result.loading || options.skip) {
      settledKey.current = undefined;
      return;
    }
    // New variables that the cache answers never pass through `loading`.
    const key = objToKey(result.variables);
    if (settledKey.current === key) return;
    settledKey.current = key;
    if (result.error) callbacks.current.onError?.(result.error);
    else if (hasContent(result.data)) callbacks.current.onCompleted?.(result.data);
  }, [result, options.skip, callbacks]);

  return useMemo(() => {
    const { loading, data: freshData, ...rest } = result;
    const isDataAvailable = hasContent(freshData);
    const data = isDataAvailable ? freshData : rest.previousData;
    return {
      ...rest,
      data,
      isDataAvailable,
      isLoadingInitialData: loading && !data,
      isNetworkRequestInFlight: loading,
    };
  }, [result]);
}

/** The count of changes at which each question was last put to the server by somebody who would do with the cache. */
const askedAt = new Map<string, number>();

/**
 * The same, where "cache-first" asks the server too once anything has changed since. What showed this before may be
 * covered, and then it reloads only on its return.
 */
export function useQuery<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  options: QueryOptions<NoInfer<TData>, NoInfer<TVariables>> = {},
): QueryResult<TData, TVariables> {
  const { fetchPolicy, skip, variables } = options;
  const key = fetchPolicy === 'cache-first' && !skip ? objToKey({ query: getOperationKey(query), variables }) : '';
  // Stays as it was at first, or each change would have everybody ask once more than they reload.
  const isOutdated = useMemo(() => key !== '' && (askedAt.get(key) ?? 0) < countChanges(), [key]);
  const result = useQueryAsIs(query, isOutdated ? { ...options, fetchPolicy: 'cache-and-network' } : options);

  const askedWith = useRef<number>(undefined);
  useEffect(() => {
    if (key === '') return;
    if (result.isNetworkRequestInFlight) askedWith.current ??= countChanges();
    else if (askedWith.current !== undefined) {
      if (!result.error) askedAt.set(key, askedWith.current);
      askedWith.current = undefined;
    }
  }, [key, result]);
  return result;
}
