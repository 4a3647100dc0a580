/** Each value also names the tab's stack. */
export const TabRoute = {
  Dashboard: 'DashboardTabNavigator',
  Accounts: 'AccountsTabNavigator',
  Transactions: 'TransactionsTabNavigator',
  CashFlow: 'CashFlowNavigator',
  Budget: 'BudgetTabNavigator',
  Assistant: 'AssistantTabNavigator',
  Recurring: 'RecurringTabNavigator',
  Goals: 'GoalsTabNavigator',
  Investments: 'InvestmentsTabNavigator',
  Advice: 'AdviceTabNavigator',
} as const;
/**
 * The union of the values, not of the keys: 'CashFlowNavigator' fits it and 'CashFlow' doesn't.
 */
export type TabRoute = (typeof TabRoute)[keyof typeof TabRoute];

/**
 * Keeps the order of the entries above, from the dashboard to advice.
 */
export const TAB_ROUTES = Object.values(TabRoute);

/**
 * Relative paths, without a leading slash or a domain, so code that builds a full address has to
 * add both.
 */
export const NAVIGATION_PATHS = {
  RAPID_TRANSACTION_REVIEW: 'rapid-transaction-review',
  WEEKLY_RECAP: 'dashboard/weekly-recap',
  SCAN_RECEIPT: 'scan-receipt',
  UPLOAD_RECEIPT: 'upload-receipt',
  FORECAST: 'forecast',
  INVESTMENTS_ADVANCED_FUNDS: 'investments/advanced/funds',
  INVESTMENTS_ADVANCED_GAINS_AND_LOSSES: 'investments/advanced/gains-and-losses',
  SETTINGS_BUSINESSES: 'settings/businesses',
} as const;
