import { noop } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useSyncExternalStore, type ComponentProps } from 'react';
import { MS_PER_MINUTE } from '@common/constants/time';
import { createEmitter } from '@common/lib/createEmitter';
import { formatRelativeTimeShort } from '@common/lib/dates';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { Text } from './Text';

type Props = ComponentProps<typeof Text> & {
  /** An ISO date and time. */
  date: string;
  prefix?: string;
  short?: boolean;
};

const ticks = createEmitter();
let labelCount = 0;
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

/** All labels share one clock. */
function followClock(onTick: () => void) {
  const unfollow = ticks.subscribe(onTick);
  if (labelCount++ === 0) stopClock = startClock();
  return () => {
    unfollow();
    if (--labelCount === 0) stopClock();
  };
}

function describe(date: string, short?: boolean) {
  const time = DateTime.fromISO(date);
  if (!time.isValid) return '';
  if (Math.abs(time.diffNow().toMillis()) < MS_PER_MINUTE) return 'Just now';
  return short ? formatRelativeTimeShort(time) : time.toRelative({ locale: 'en-US' });
}

/** How long ago something was, kept up to date while it is on screen. */
export function RelativeDateLabel({ date, prefix, short, ...props }: Props) {
  const phrase = useSyncExternalStore(followClock, () => describe(date, short));
  return <Text {...props}>{prefix ? `${prefix} ${phrase}` : phrase}</Text>;
}
