import { DateTime } from 'luxon';
import { useSyncExternalStore, type ComponentProps } from 'react';
import { MS_PER_MINUTE } from '@common/constants/time';
import { formatRelativeTimeShort } from '@common/lib/dates';
import { followClock } from '@/lib/hooks/clock';
import { Text } from './Text';

type Props = ComponentProps<typeof Text> & {
  /** An ISO date and time. */
  date: string;
  prefix?: string;
  short?: boolean;
};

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
