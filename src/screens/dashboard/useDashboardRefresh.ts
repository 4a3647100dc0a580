import { useState } from 'react';
import { ALL_WIDGETS_READY, DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useEventListener } from '@/lib/events/useEventListener';
import { lookAtClock } from '@/lib/hooks/clock';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useTimeoutIf } from '@/lib/hooks/useTimeoutIf';
import { useToday } from '@/lib/hooks/useToday';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getTodayISODate } from '@common/lib/dates';

/** Ends the wait when there is no card to say that it has finished. */
const LONGEST_REFRESH_MS = 10_000;

/**
 * Keeps the dashboard, which is never closed, up to date: on request, and whenever it or the app comes back into view.
 * What is keyed by `day` is made anew on a new day, since the cards' periods all end today.
 */
export function useDashboardRefresh() {
  const day = useToday();
  const [isRefreshing, setIsRefreshing] = useState(false);
  const [requestCount, setRequestCount] = useState(0);
  useEventListener(ALL_WIDGETS_READY, () => setIsRefreshing(false));
  useTimeoutIf(() => setIsRefreshing(false), LONGEST_REFRESH_MS, isRefreshing);

  const revalidate = useStableCallback(() => {
    if (getTodayISODate() === day) events.emit(DASHBOARD_REFRESH, { showLoading: false });
    else lookAtClock();
  });
  useReloadOn('anything', revalidate);

  const refresh = useStableCallback(() => {
    setIsRefreshing(true);
    setRequestCount(requestCount + 1);
    revalidate();
  });

  return { day, isRefreshing, refresh, requestCount };
}
