/*
 * Shows the date and a salutation that fits the hour, followed by the user's display name if there
 * is one. The time is read at the first draw and again on DASHBOARD_REFRESH; in between, both
 * lines stay as they are.
 */
import { DateTime } from 'luxon';
import { useState } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { useEventListener } from '@/lib/events/useEventListener';
import { useSelector } from '@/state/hooks';
import { getUserDisplayName } from '@/state/user/selectors';

/**
 * The evening runs on past midnight: 23 and 4 both give "Good evening", 5 to 11 the morning, 12 to
 * 17 the afternoon.
 */
function getSalutation(hour: number) {
  if (hour < 5 || hour >= 18) return 'Good evening';
  return hour < 12 ? 'Good morning' : 'Good afternoon';
}

export function Greeting() {
  const name = useSelector(getUserDisplayName);
  const [now, setNow] = useState(() => DateTime.now());
  useEventListener(DASHBOARD_REFRESH, () => setNow(DateTime.now()));

  return (
    <View className="mb-default gap-3xs px-2xs">
      <QelText size="sm" color="secondary">
        {now.toFormat('EEEE, MMMM d')}
      </QelText>
      <QelText size="xl" numberOfLines={2} className="font-secondary-medium">
        {getSalutation(now.hour) + (name && `, ${name}`)}
      </QelText>
    </View>
  );
}
