/*
 * Takes "last year" from the current clock and derives two things from it: the props for the
 * review screen and the member's progress with that year's review. The hook reads the status by
 * query, picks out the entry that falls in last year and reduces it to flags, so callers needn't
 * know the shape of the query.
 */
import type { WatchQueryFetchPolicy } from '@apollo/client';
import { DateTime } from 'luxon';
import type { track as trackEvent } from '@/lib/analytics/analytics';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { ReviewEventNames } from '@common/constants/analytics';
import {
  Common_SetHasDismissedYearlyReviewDocument,
  GetYearlyReviewStatusDocument,
  type ReviewCheckinFieldsFragment,
} from '@common/generated/graphql';
import { parseISODate, toISODate } from '@common/lib/dates';

const getLastYear = () => DateTime.now().minus({ years: 1 });

/** The props with which the review screen tells, or goes on telling, of last year. */
export function getYearlyReviewOptions(checkin?: ReviewCheckinFieldsFragment | null) {
  // The clock is read at the moment of the call: on 2027-01-09 this gives 2026-01-09, and so
  // 2026-01-01 to 2026-12-31.
  const lastYear = getLastYear();
  return {
    checkin,
    startDate: toISODate(lastYear.startOf('year')),
    endDate: toISODate(lastYear.endOf('year')),
    isYearlyReview: true,
  };
}

interface Options {
  track: typeof trackEvent;
  skip?: boolean;
  /** "cache-first" for whoever stands beside another that asks. */
  fetchPolicy?: WatchQueryFetchPolicy;
}

/** How far the member has come with the review of last year. */
export function useYearlyReview({ track, skip, fetchPolicy = 'network-only' }: Options) {
  const { data, error, refetch } = useQuery(GetYearlyReviewStatusDocument, { fetchPolicy, skip });
  const setHasDismissed = useWrite(Common_SetHasDismissedYearlyReviewDocument);
  // Just the year is compared, so in January 2027 an entry that starts on 2025-01-01 is passed
  // over. The first match wins.
  const lastYear = data?.reviewCheckinsByMonth?.find(({ reviewStartDate }) =>
    parseISODate(reviewStartDate ?? '').hasSame(getLastYear(), 'year'),
  );

  // Loading ends with data or with an error. After an error without data the three flags are false
  // too.
  return {
    isLoading: !data && !error,
    refetch,
    inProgressCheckin: lastYear?.inProgressCheckin,
    hasStartedLastYearReview: !!lastYear?.inProgressCheckin,
    hasCompletedLastYearReview: !!lastYear?.completedCheckins?.length,
    hasDismissedYearlyReview: !!data?.userProfile.dismissedYearlyReviewAt,
    // The event is tracked before the write is sent, so it counts even if the write fails. The
    // write is returned so that the caller can deal with a failure.
    dismiss() {
      track(ReviewEventNames.YearlyReviewDismissed);
      return setHasDismissed({});
    },
  };
}
