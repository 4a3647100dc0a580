import { useMemo, type ComponentType } from 'react';
import { createLoader, useLoader } from '@/lib/loader';
import { CrashBoundary } from '../CrashBoundary';
import { NavigationContext } from '../NavigationContext';
import { FIRST_TAB_STACK_ID, STACK_ID } from '../tabs';
import { giveHeadStart } from '../preloadScreens';
import { useShownRoot } from './shownRoot';

interface Duty {
  Hook: ComponentType;
  isUrgent: boolean;
}

const duties: Duty[] = [];

const headStart = createLoader(() => giveHeadStart().then(() => true));

/**
 * Has a hook run once, whichever screen is in front, for as long as a signed-in root stands. Unless it is urgent, it
 * begins after the first screen.
 */
export function registerRootDuty(useDuty: () => void, { isUrgent = false } = {}) {
  function Hook() {
    useDuty();
    return null;
  }
  duties.push({ Hook, isUrgent });
}

/** Each duty is a component of its own, so one that redraws costs the others nothing. */
export function RootDuties() {
  const root = useShownRoot();
  const { value: isTime } = useLoader(headStart, root?.userId !== undefined);
  const componentId = root?.tabs ? FIRST_TAB_STACK_ID : STACK_ID;
  const context = useMemo(() => ({ componentId, routeName: '' }), [componentId]);
  if (root?.userId === undefined) return null;
  return (
    <NavigationContext key={root.userId} value={context}>
      <CrashBoundary>
        {duties.map(({ Hook, isUrgent }, index) => (isTime || isUrgent) && <Hook key={index} />)}
      </CrashBoundary>
    </NavigationContext>
  );
}
