/*
 * Reads the household's recurring streams with one query and derives the rest from that answer:
 * the list itself, the part that waits for a review, and whether a side already has a reviewed
 * stream. When one of the watched kinds of data changes, the same query is fetched again, unless
 * the caller skips it.
 */
import { useMemo } from 'react';
import {
  Common_GetRecurringStreamsDocument as GET_RECURRING_STREAMS,
  RecurringStreamReviewStatus,
  RecurringType,
} from '@common/generated/graphql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';

/** Every stream of the household, those that wait for a review among them. */
export function useRecurringStreams({ skip = false }: { skip?: boolean } = {}) {
  const { data, error, isLoadingInitialData, isNetworkRequestInFlight, refetch } = useQuery(GET_RECURRING_STREAMS, {
    variables: { includeLiabilities: true },
    fetchPolicy: 'cache-first',
    skip,
  });
  useReloadOn(['recurring', 'merchants', 'credit'], () => !skip && refetch());

  // Tied to `data`, so the lists keep their identity between renders of the same answer. Before
  // the first answer it is an empty list.
  const streams = useMemo(() => data?.recurringTransactionStreams.map(({ stream }) => stream) ?? [], [data]);
  const pendingStreams = useMemo(
    () => streams.filter(({ reviewStatus }) => reviewStatus === RecurringStreamReviewStatus.PENDING),
    [streams],
  );
  // Counts each status other than PENDING.
  const hasApproved = (type: RecurringType) =>
    streams.some(
      ({ reviewStatus, recurringType }) =>
        reviewStatus !== RecurringStreamReviewStatus.PENDING && recurringType === type,
    );

  return {
    hasExpenses: hasApproved(RecurringType.EXPENSE),
    hasIncome: hasApproved(RecurringType.INCOME),
    streams,
    pendingStreams,
    pendingStreamsCount: pendingStreams.length,
    isLoading: isLoadingInitialData,
    isReloading: isNetworkRequestInFlight,
    /** There is nothing to show, because the streams couldn't be read. */
    error: data ? undefined : error,
    refetch,
  };
}
