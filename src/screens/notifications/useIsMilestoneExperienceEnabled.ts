/*
 * Turns one feature flag into a ready mark and a yes or no; a missing treatment counts as no.
 */
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';

/** The notification type of net-worth milestones. */
export const MILESTONE_NOTIFICATION_TYPE = 'NetWorthMilestone';

export function useIsMilestoneExperienceEnabled() {
  const { treatment, isSplitReady } = useFeatureFlag('exp-milestone-sharing-mobile', 'ca');
  return { isReady: isSplitReady, isEnabled: treatment?.toUpperCase() === 'VA' };
}
