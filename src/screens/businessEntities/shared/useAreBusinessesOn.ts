import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';

export const BUSINESSES_FLAG = 'feat-business-entities-web-mobile';

/** Whether the feature is switched on, whether or not the household has a business. */
export const useAreBusinessesOn = () => useIsFeatureFlagOn(BUSINESSES_FLAG, 'on');
