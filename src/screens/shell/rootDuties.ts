import { useEffect, useRef } from 'react';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { preloadScreens } from '@/navigation/preloadScreens';
import { registerRootDuty } from '@/navigation/roots/rootDuties';
import { useNavigation } from '@/navigation/useNavigation';
import { onAppStart } from '@/state/listeners';
import { AppUpdateRequiredScreenRoute } from './routes';

/** The modal stays if the flag turns off again, and is not shown twice. */
function useForcedUpdate() {
  const { showModal } = useNavigation();
  const isRequired = useIsFeatureFlagOn('force-version-update', 'off');
  const hasShown = useRef(false);

  useEffect(() => {
    if (!isRequired || hasShown.current) return;
    hasShown.current = true;
    showModal(AppUpdateRequiredScreenRoute);
  }, [isRequired, showModal]);
}

registerRootDuty('forcedUpdate', useForcedUpdate);

// A development server would have to build every screen for this.
if (!__DEV__) onAppStart(preloadScreens);
