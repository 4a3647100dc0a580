/*
 * Reports a widget's loading, reloading and unmounting as events that carry its name.
 */
import { useEffect, useMemo } from 'react';
import { WIDGET_REFRESH_COMPLETED, WIDGET_REFRESH_STARTED, WIDGET_UNMOUNTED } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import type { DashboardWidgetName } from '@common/constants/dashboard';

/** Tells the dashboard while a widget is loading. Spread the result onto the widget's `DashboardCard`. */
export function useDashboardWidgetLifecycle(widgetName: DashboardWidgetName, isLoading: boolean) {
  // Has to keep its identity between renders: the effect below depends on it, and a new object
  // would make it report again each time.
  const reports = useMemo(
    () => ({
      onRefreshStarted: () => events.emit(WIDGET_REFRESH_STARTED, { widgetName }),
      onRefreshCompleted: () => events.emit(WIDGET_REFRESH_COMPLETED, { widgetName }),
    }),
    [widgetName],
  );

  // Runs on mount too, so a widget that starts out loaded reports a completion without a start.
  useEffect(() => {
    if (isLoading) reports.onRefreshStarted();
    else reports.onRefreshCompleted();
  }, [isLoading, reports]);

  useEffect(() => () => events.emit(WIDGET_UNMOUNTED, { widgetName }), [widgetName]);

  return reports;
}
