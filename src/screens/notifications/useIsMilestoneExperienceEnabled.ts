import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';

export function useIsMilestoneExperienceEnabled() {
  const { treatment, isSplitReady } = useFeatureFlag('exp-milestone-sharing-mobile', 'ca');
  return { isReady: isSplitReady, isEnabled: treatment?.toUpperCase() === 'VA' };
}
