import { useEffect, useState } from 'react';
import { ALL_WIDGETS_READY, DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useEventListener } from '@/lib/events/useEventListener';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useTimeoutIf } from '@/lib/hooks/useTimeoutIf';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getTodayISODate } from '@common/lib/dates';

/** Ends the wait when there is no card to say that it has finished. */
const LONGEST_REFRESH_MS = 10_000;
const LOOK_AT_CLOCK_MS = 60_000;

/**
 * Keeps the dashboard, which is never closed, up to date: on request, and whenever it or the app comes back into view.
 * What is keyed by `day` is made anew on a new day, since the cards' periods all end today.
 */
export function useDashboardRefresh() {
  const [day, setDay] = useState(getTodayISODate);
  const [isRefreshing, setIsRefreshing] = useState(false);
  useEventListener(ALL_WIDGETS_READY, () => setIsRefreshing(false));
  useTimeoutIf(() => setIsRefreshing(false), LONGEST_REFRESH_MS, isRefreshing);

  const revalidate = useStableCallback(() => {
    const today = getTodayISODate();
    if (today === day) events.emit(DASHBOARD_REFRESH, { showLoading: false });
    else setDay(today);
  });
  useReloadOn('anything', revalidate);

  // It may be in view at midnight.
  useEffect(() => {
    const timer = setInterval(() => setDay(getTodayISODate()), LOOK_AT_CLOCK_MS);
    return () => clearInterval(timer);
  }, []);

  const refresh = useStableCallback(() => {
    setIsRefreshing(true);
    revalidate();
  });

  return { day, isRefreshing, refresh };
}
