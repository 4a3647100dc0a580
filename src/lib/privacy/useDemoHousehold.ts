import { useCallback } from 'react';

import { useSelector, useStore } from '@/state/hooks';
import { getIsDemo, getIsTemporaryDemo } from '@/state/user/selectors';

import { showDemoHouseholdAlert } from './showDemoHouseholdAlert';

/** A demo household is a sample that the server marks as such; its members may look but not change things. */
export function useDemoHousehold() {
  const store = useStore();
  const isDemoHousehold = useSelector(getIsDemo);
  const isTemporaryDemo = useSelector(getIsTemporaryDemo);

  const blockActionForDemoHousehold = useCallback(
    (action: () => unknown) => {
      if (getIsDemo(store.getState())) showDemoHouseholdAlert();
      else action();
    },
    [store],
  );

  return {
    isDemoHousehold,
    isTemporaryDemo,
    shouldShowBanner: isDemoHousehold && isTemporaryDemo,
    showDemoHouseholdAlert,
    blockActionForDemoHousehold,
  };
}
