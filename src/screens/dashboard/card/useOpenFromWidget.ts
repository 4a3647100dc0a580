import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { DashboardEventNames } from '@common/constants/analytics';
import type { DashboardWidgetName } from '@common/constants/dashboard';
import { getDashboardWidgetSource } from '../widgetHelpers';

/** Gives a function that pushes a screen by name, and records that this widget led there. */
export function useOpenFromWidget(widgetName: DashboardWidgetName) {
  const { navigateToRouteName } = useNavigation();
  return useStableCallback((routeName: string, props?: object) => {
    track(DashboardEventNames.DashboardWidgetClicked, { type: widgetName, destination: routeName });
    navigateToRouteName(routeName, { ...props, source: getDashboardWidgetSource(widgetName) });
  });
}
