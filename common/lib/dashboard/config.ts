import { isPlainObject } from 'es-toolkit';

import { DashboardWidgetName } from '@common/constants/dashboard';

export interface DashboardWidgetSettings {
  enabled: boolean;
  /** Its meaning belongs to the widget. */
  filter?: string | null;
}

/** Names are plain texts: other clients of the household may store widgets that this app doesn't know. */
export interface PlatformDashboardConfig {
  /** Columns of widget names. This app writes one column. */
  layout: string[][];
  widgets: Record<string, DashboardWidgetSettings>;
}

export interface DashboardConfig {
  web: PlatformDashboardConfig;
  mobile: PlatformDashboardConfig;
}

const SHOWN_BY_DEFAULT = [
  DashboardWidgetName.GETTING_STARTED,
  DashboardWidgetName.NET_WORTH,
  DashboardWidgetName.CASH_FLOW,
  DashboardWidgetName.PLAN,
  DashboardWidgetName.TRANSACTIONS,
  DashboardWidgetName.RECURRING,
  DashboardWidgetName.REVIEW,
  DashboardWidgetName.SAVINGS_GOALS,
  DashboardWidgetName.GOALS,
  DashboardWidgetName.INVESTMENTS,
  DashboardWidgetName.CREDIT_SCORE,
  DashboardWidgetName.RECAP,
];

const HIDDEN_BY_DEFAULT = [
  DashboardWidgetName.BUSINESS_ENTITIES,
  DashboardWidgetName.FOUND_MONEY,
  DashboardWidgetName.ADVICE,
];

const DEFAULT_PLATFORM_CONFIG: PlatformDashboardConfig = {
  layout: [[...SHOWN_BY_DEFAULT, ...HIDDEN_BY_DEFAULT]],
  widgets: Object.fromEntries<DashboardWidgetSettings>([
    ...SHOWN_BY_DEFAULT.map((name) => [name, { enabled: true }] as const),
    ...HIDDEN_BY_DEFAULT.map((name) => [name, { enabled: false }] as const),
  ]),
};

/** What a household sees until it has arranged its dashboard. */
export const DEFAULT_DASHBOARD_CONFIG: DashboardConfig = {
  web: DEFAULT_PLATFORM_CONFIG,
  mobile: DEFAULT_PLATFORM_CONFIG,
};

type StoredHalf = { layout: unknown; widgets: unknown };

const hasOutline = (half: StoredHalf): half is PlatformDashboardConfig =>
  Array.isArray(half.layout) && half.layout.every(Array.isArray) && isPlainObject(half.widgets);

function readHalf({ layout, widgets }: StoredHalf) {
  const half = { layout, widgets };
  return hasOutline(half) ? half : DEFAULT_PLATFORM_CONFIG;
}

/** The server's record, whose fields are untyped JSON, without its type names. */
export const readDashboardConfig = (stored: Record<keyof DashboardConfig, StoredHalf>): DashboardConfig => ({
  web: readHalf(stored.web),
  mobile: readHalf(stored.mobile),
});

/** The names in display order, column by column. */
export const getWidgetOrder = ({ layout }: PlatformDashboardConfig) => [...new Set(layout.flat())];
