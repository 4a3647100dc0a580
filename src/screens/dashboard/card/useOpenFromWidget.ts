/*
 * Builds the function with which a widget opens screens: it tracks the click with the widget and
 * the destination, then pushes the route.
 */
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { PassPropsArgument, Route } from '@/navigation/route';
import { useNavigation } from '@/navigation/useNavigation';
import { DashboardEventNames } from '@common/constants/analytics';
import type { DashboardWidgetName } from '@common/constants/dashboard';
import { getDashboardWidgetSource } from '../widgetHelpers';

/** Gives a function that pushes a screen, and records that this widget led there. */
export function useOpenFromWidget(widgetName: DashboardWidgetName) {
  const { push } = useNavigation();
  // `NoInfer` lets the route alone settle `Props`, so props that don't fit it fail to compile.
  return useStableCallback(<Props>(route: Route<Props>, ...[passProps]: PassPropsArgument<NoInfer<Props>>) => {
    track(DashboardEventNames.DashboardWidgetClicked, { type: widgetName, destination: route.routeName });
    // `source` comes last, so it replaces one given by the caller.
    push(route as Route<object>, { ...passProps, source: getDashboardWidgetSource(widgetName) });
  });
}
