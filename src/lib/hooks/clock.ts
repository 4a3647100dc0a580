import { noop } from 'es-toolkit';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { MS_PER_MINUTE } from '@common/constants/time';
import { createEmitter } from '@common/lib/createEmitter';

const ticks = createEmitter();
let followerCount = 0;
let stopClock = noop;

/** Ticks each minute, and when the app comes back from the background, where the clock stands still. */
function startClock() {
  let timer = setInterval(ticks.emit, MS_PER_MINUTE);
  const stopFollowing = onAppStateChange((status) => {
    clearInterval(timer);
    if (status !== AppStateStatus.Active) return;
    ticks.emit();
    timer = setInterval(ticks.emit, MS_PER_MINUTE);
  });
  return () => {
    clearInterval(timer);
    stopFollowing();
  };
}

/** For `useSyncExternalStore`, with a snapshot of the time. All that follow it share one clock. */
export function followClock(onTick: () => void) {
  const unfollow = ticks.subscribe(onTick);
  if (followerCount++ === 0) stopClock = startClock();
  return () => {
    unfollow();
    if (--followerCount === 0) stopClock();
  };
}

/** Has all that follow the clock look at it now. */
export const lookAtClock = () => ticks.emit();
