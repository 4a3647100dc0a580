import { DateTime } from 'luxon';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getUserCreatedAt } from '@/state/user/selectors';

const PROMPT_FLAG = 'yearly-review-prompt';

/** Whether the member can look back on a year with the app, and it is the month for it. */
export function useIsYearlyReviewSeason() {
  const isPrivate = useSelector(getIsPrivacyMode);
  const joinedAt = useSelector(getUserCreatedAt);
  const { isOn } = useFeatureFlag(PROMPT_FLAG);
  const { hasAccounts } = useHasAccounts();
  const now = DateTime.now();
  return isOn && now.month === 1 && !isPrivate && !!hasAccounts && !!joinedAt && joinedAt.year < now.year;
}
