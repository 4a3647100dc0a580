import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { ReviewScreenRoute, YearlyReviewModalRoute } from './routes';
import { useIsYearlyReviewSeason } from './useIsYearlyReviewSeason';
import { getYearlyReviewOptions, useYearlyReview } from './useYearlyReview';

/** In January, offers the review of last year to whoever hasn't answered yet, while the calling screen is in front. */
export function useYearlyReviewPrompt() {
  const { showModal } = useNavigation();
  const isSeason = useIsYearlyReviewSeason();
  const status = useYearlyReview({ track, skip: !isSeason });
  const [isInFront, setIsInFront] = useState(true);
  useOnRouteFocus(() => setIsInFront(true));
  useOnRouteBlur(() => setIsInFront(false));

  const isDue =
    isSeason &&
    isInFront &&
    !status.isLoading &&
    !status.hasStartedLastYearReview &&
    !status.hasCompletedLastYearReview &&
    !status.hasDismissedYearlyReview;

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
