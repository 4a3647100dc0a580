import type { DashboardWidgetName } from '@common/constants/dashboard';

import {
  getWidgetOrder,
  type DashboardWidgetSettings,
  type PlatformDashboardConfig,
} from '@common/lib/dashboard/config';

/** A widget as the customise screen edits it. It carries all of the widget's settings, known here or not. */
export type WidgetRow = DashboardWidgetSettings & { widgetName: DashboardWidgetName };

export const getWidgetRows = (
  config: PlatformDashboardConfig,
  isListed: (name: string) => name is DashboardWidgetName,
): WidgetRow[] =>
  getWidgetOrder(config)
    .filter(isListed)
    .map((widgetName) => ({ enabled: false, ...config.widgets[widgetName], widgetName }));

/** The rows take the listed widgets' places in their new order; every other widget keeps its place and settings. */
export function applyWidgetRows(config: PlatformDashboardConfig, rows: readonly WidgetRow[]): PlatformDashboardConfig {
  const waiting: string[] = rows.map(({ widgetName }) => widgetName);
  const listed = new Set(waiting);
  const order = getWidgetOrder(config).map((name) => (listed.has(name) && waiting.shift()) || name);
  const edited = rows.map(({ widgetName, ...settings }) => [widgetName, settings] as const);
  return { layout: [[...order, ...waiting]], widgets: { ...config.widgets, ...Object.fromEntries(edited) } };
}
