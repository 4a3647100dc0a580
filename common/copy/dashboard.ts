/*
 * Names the dashboard's widgets and words its empty, preview and invitation states.
 */
import { DashboardWidgetName } from '@common/constants/dashboard';

/**
 * The Record type demands an entry for each widget, so a new enum member fails to compile until it
 * is named here. Names are not unique: GOALS and SAVINGS_GOALS share one, as do ADVICE and
 * FOUND_MONEY, so a widget cannot be found from its name.
 */
export const DASHBOARD_WIDGET_LONG_NAMES: Record<DashboardWidgetName, string> = {
  [DashboardWidgetName.CASH_FLOW]: 'Spending trend',
  [DashboardWidgetName.TRANSACTIONS]: 'Transactions',
  [DashboardWidgetName.NET_WORTH]: 'Net worth',
  [DashboardWidgetName.PLAN]: 'Budget',
  [DashboardWidgetName.GOALS]: 'Savings goals',
  [DashboardWidgetName.GETTING_STARTED]: 'Getting started guide',
  [DashboardWidgetName.REVIEW]: 'Monthly review',
  [DashboardWidgetName.INVESTMENTS]: 'Investments',
  [DashboardWidgetName.ADVICE]: 'Advice',
  [DashboardWidgetName.RECURRING]: 'Recurring transactions',
  [DashboardWidgetName.CREDIT_SCORE]: 'Credit score',
  [DashboardWidgetName.SAVINGS_GOALS]: 'Savings goals',
  [DashboardWidgetName.RECAP]: 'Weekly Recap',
  [DashboardWidgetName.BUSINESS_ENTITIES]: 'Business tracking',
  [DashboardWidgetName.FOUND_MONEY]: 'Advice',
};

/**
 * Tells why a choice that leaves no widget enabled is refused.
 */
export const DASHBOARD_AT_LEAST_ONE_WIDGET_ERROR = 'Please enable at least one widget.';

export const DASHBOARD_SAMPLES_NOTE = 'The faded cards below are only a preview.';

/**
 * Names the remedy rather than the problem, since an empty dashboard needs an account first.
 */
export const DASHBOARD_EMPTY_BUTTON = 'Connect an account to get started';

export const DASHBOARD_AI_INSIGHTS = {
  OVERLAY_TITLE: "Let's begin by connecting the account where most of your spending happens",
  OVERLAY_BUTTON: 'Connect your bank & credit cards',
};

export const DASHBOARD_AI_INSIGHTS_BANNER = 'Get personalized insights on your spending trends from AI Assistant';
