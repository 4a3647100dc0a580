import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { track } from '@/lib/analytics/analytics';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { ReviewScreenRoute, YearlyReviewModalRoute } from './routes';
import { GET_YEAR_TRANSACTION_COUNT } from './documents';
import { useIsYearlyReviewSeason } from './useIsYearlyReviewSeason';
import { getYearlyReviewOptions, useYearlyReview } from './useYearlyReview';

/** In January, offers the review of last year to whoever hasn't answered yet, while the calling screen is in front. */
export function useYearlyReviewPrompt() {
  const { showModal } = useNavigation();
  const isSeason = useIsYearlyReviewSeason();
  const status = useYearlyReview({ track, skip: !isSeason });
  const isUnanswered =
    isSeason &&
    !status.isLoading &&
    !status.hasStartedLastYearReview &&
    !status.hasCompletedLastYearReview &&
    !status.hasDismissedYearlyReview;
  const { startDate, endDate } = getYearlyReviewOptions();
  const { data } = useQuery(GET_YEAR_TRANSACTION_COUNT, { variables: { startDate, endDate }, skip: !isUnanswered });
  const [isInFront, setIsInFront] = useState(true);
  useOnRouteFocus(() => setIsInFront(true));
  useOnRouteBlur(() => setIsInFront(false));

  // Whoever joined in the last days of a year has nothing to look back on.
  const isDue = isInFront && isUnanswered && !!data?.allTransactions.totalCount;

  // Whoever swipes it away is asked again the next time that the app starts.
  const wasShown = useRef(false);
  const show = useEffectEvent(() => {
    if (wasShown.current) return;
    wasShown.current = true;
    showModal(YearlyReviewModalRoute, {
      onViewProgress() {
        status.dismiss().catch(noop);
        showModal(ReviewScreenRoute, getYearlyReviewOptions(status.inProgressCheckin));
      },
    });
  });
  useEffect(() => {
    if (isDue) show();
  }, [isDue]);
}
