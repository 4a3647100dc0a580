import { DateTime } from 'luxon';
import { useMemo, type ComponentProps } from 'react';
import { MS_PER_MINUTE } from '@common/constants/time';
import { formatRelativeTimeShort } from '@common/lib/dates';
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

/** How long ago something was. The phrase does not advance while it stays on screen. */
export function RelativeDateLabel({ date, prefix, short, ...props }: Props) {
  const phrase = useMemo(() => describe(date, short), [date, short]);
  return <Text {...props}>{prefix ? `${prefix} ${phrase}` : phrase}</Text>;
}
