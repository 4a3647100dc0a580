/*
 * Turns the server's groups into a lookup from member id to count, which the filter modal reads. A
 * group without a member goes under ANYONE_VALUE.
 */
import type { WatchQueryFetchPolicy } from '@apollo/client';
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetReviewSummaryByUserDocument } from '@common/generated/graphql';
import { ANYONE_VALUE } from '@common/lib/transactionFilters/reviewStatus';

export const REVIEW_SUMMARY_BY_USER_QUERY_NAME = 'Common_GetReviewSummaryByUser';

/** How many transactions wait for each member, by id; those that wait for nobody in particular are under "anyone". */
export function useReviewSummaryByUser({ fetchPolicy = 'cache-first' }: { fetchPolicy?: WatchQueryFetchPolicy } = {}) {
  const { data, isLoadingInitialData } = useQuery(Common_GetReviewSummaryByUserDocument, { fetchPolicy });
  const reviewSummaryByUser = useMemo(
    () =>
      data &&
      Object.fromEntries(
        data.byNeedsReviewByUser.map(({ groupBy, summary }) => [
          groupBy?.needsReviewByUser?.id ?? ANYONE_VALUE,
          summary.count,
        ]),
      ),
    [data],
  );
  // The summary is undefined until data arrives, and a member for whom the server returns no group
  // has no key, so callers must supply the 0 themselves.
  return { reviewSummaryByUser, isLoadingInitialData };
}
