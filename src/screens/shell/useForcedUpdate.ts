import { useEffect, useRef } from 'react';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { AppUpdateRequiredScreenRoute } from './routes';

/** Shows the forced update. The modal stays if the flag turns off again, and is not shown twice. */
export function useForcedUpdate() {
  const { showModal } = useNavigation();
  const isRequired = useIsFeatureFlagOn('force-version-update', 'off');
  const hasShown = useRef(false);

  useEffect(() => {
    if (!isRequired || hasShown.current) return;
    hasShown.current = true;
    showModal(AppUpdateRequiredScreenRoute);
  }, [isRequired, showModal]);
}
