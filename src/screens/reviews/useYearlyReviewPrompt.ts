import { noop } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { track } from '@/lib/analytics/analytics';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getUserCreatedAt } from '@/state/user/selectors';
import { ReviewScreenRoute, YearlyReviewModalRoute } from './routes';
import { getYearlyReviewOptions, useYearlyReview } from './useYearlyReview';

const PROMPT_FLAG = 'yearly-review-prompt';

/** Whether the member can look back on a year with the app, and it is the month for it. */
function useIsSeason() {
  const isPrivate = useSelector(getIsPrivacyMode);
  const joinedAt = useSelector(getUserCreatedAt);
  const { isOn } = useFeatureFlag(PROMPT_FLAG);
  const { hasAccounts } = useHasAccounts();
  const now = DateTime.now();
  return isOn && now.month === 1 && !isPrivate && !!hasAccounts && !!joinedAt && joinedAt.year < now.year;
}

/** In January, offers the review of last year to whoever hasn't answered yet, while the calling screen is in front. */
export function useYearlyReviewPrompt() {
  const { showModal } = useNavigation();
  const isSeason = useIsSeason();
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
