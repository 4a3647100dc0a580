import { isEqual, sortBy } from 'es-toolkit';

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

/** Rows as a person has arranged them, with those that they began from. */
export type WidgetDraft = { from: readonly WidgetRow[]; rows: readonly WidgetRow[] };

const getNames = (rows: readonly WidgetRow[]) => rows.map(({ widgetName }) => widgetName);

/** The saved rows, which may be newer, with what the person has switched and moved. */
export function applyDraft(saved: readonly WidgetRow[], { from, rows }: WidgetDraft): WidgetRow[] {
  const isSwitched = (row: WidgetRow) =>
    from.some((old) => old.widgetName === row.widgetName && old.enabled !== row.enabled);
  const switched = new Map(rows.filter(isSwitched).map(({ widgetName, enabled }) => [widgetName, enabled]));
  const order = isEqual(getNames(rows), getNames(from)) ? getNames(saved) : getNames(rows);
  const placeOf = ({ widgetName }: WidgetRow) =>
    order.includes(widgetName) ? order.indexOf(widgetName) : order.length;
  return sortBy([...saved], [placeOf]).map((row) => ({ ...row, enabled: switched.get(row.widgetName) ?? row.enabled }));
}

/** The rows take the listed widgets' places in their new order; every other widget keeps its place and settings. */
export function applyWidgetRows(config: PlatformDashboardConfig, rows: readonly WidgetRow[]): PlatformDashboardConfig {
  const waiting: string[] = rows.map(({ widgetName }) => widgetName);
  const listed = new Set(waiting);
  const order = getWidgetOrder(config).map((name) => (listed.has(name) && waiting.shift()) || name);
  const edited = rows.map(({ widgetName, ...settings }) => [widgetName, settings] as const);
  return { layout: [[...order, ...waiting]], widgets: { ...config.widgets, ...Object.fromEntries(edited) } };
}
