import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';

/** Whether "Refresh all" shows each account's progress, rather than a toast at its start and one at its end. */
export const useIsSyncTransparencyOn = () => useIsFeatureFlagOn('feat-sync-transparency-mobile', 'off');
