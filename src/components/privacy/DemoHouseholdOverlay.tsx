import type { PropsWithChildren } from 'react';

import { DEMO_HOUSEHOLD } from '@common/copy/demoHousehold';

import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';

import { ScreenOverlay } from './ScreenOverlay';

/** Wraps the content of a screen that a demo household may see but not use. */
export function DemoHouseholdOverlay({ children }: PropsWithChildren) {
  const { isDemoHousehold, showDemoHouseholdAlert } = useDemoHousehold();
  return (
    <ScreenOverlay hidden={!isDemoHousehold} onPress={showDemoHouseholdAlert} label={DEMO_HOUSEHOLD.FEATURE_DISABLED}>
      {children}
    </ScreenOverlay>
  );
}
