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

const DEFAULT_WIDGETS = [
  DashboardWidgetName.GETTING_STARTED,
  DashboardWidgetName.NET_WORTH,
  DashboardWidgetName.TRANSACTIONS,
  DashboardWidgetName.CASH_FLOW,
  DashboardWidgetName.PLAN,
  DashboardWidgetName.RECURRING,
  DashboardWidgetName.SAVINGS_GOALS,
  DashboardWidgetName.GOALS,
  DashboardWidgetName.INVESTMENTS,
  DashboardWidgetName.BUSINESS_ENTITIES,
  DashboardWidgetName.RECAP,
  DashboardWidgetName.REVIEW,
  DashboardWidgetName.CREDIT_SCORE,
  DashboardWidgetName.ADVICE,
  DashboardWidgetName.FOUND_MONEY,
];

const DEFAULT_PLATFORM_CONFIG: PlatformDashboardConfig = {
  layout: [DEFAULT_WIDGETS],
  widgets: Object.fromEntries(DEFAULT_WIDGETS.map((name) => [name, { enabled: true }])),
};

/** What a household sees until it has arranged its dashboard. */
export const DEFAULT_DASHBOARD_CONFIG: DashboardConfig = {
  web: DEFAULT_PLATFORM_CONFIG,
  mobile: DEFAULT_PLATFORM_CONFIG,
};
