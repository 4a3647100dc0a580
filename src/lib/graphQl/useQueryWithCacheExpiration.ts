import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import type { DocumentNode } from 'graphql';
import { Duration, type DurationLike } from 'luxon';
import { useEffect } from 'react';

import { getOperationKey } from './operationKey';
import { type QueryOptions, useQueryAsIs } from './useQuery';

/** When each operation's data last counted as fresh, shared by every screen that asks for it. */
const freshSince = new Map<string | DocumentNode, number>();

/** Answers from the cache alone until the data is older than `cacheExpiration`. */
export function useQueryWithCacheExpiration<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  {
    cacheExpiration,
    ...options
  }: QueryOptions<NoInfer<TData>, NoInfer<TVariables>> & { cacheExpiration: DurationLike },
) {
  const result = useQueryAsIs(query, { fetchPolicy: 'cache-first', ...options });

  useEffect(() => {
    if (options.skip) return;
    const key = getOperationKey(query);
    const since = freshSince.get(key);
    if (since === undefined) {
      if (result.data) freshSince.set(key, Date.now());
    } else if (Date.now() - since > Duration.fromDurationLike(cacheExpiration).toMillis()) {
      // Noted first: the refetch renders again, and each render would start another.
      freshSince.set(key, Date.now());
      // A failure reaches the screen as `error`.
      result.refetch().catch(() => {});
    }
  });

  return result;
}
