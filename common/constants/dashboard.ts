/** The dashboard's cards. The values are stored in a household's dashboard configuration. */
export const DashboardWidgetName = {
  PLAN: 'plan',
  CASH_FLOW: 'cash_flow',
  NET_WORTH: 'net_worth',
  TRANSACTIONS: 'transactions',
  GOALS: 'goals',
  GETTING_STARTED: 'getting_started',
  REVIEW: 'review',
  INVESTMENTS: 'investments',
  RECURRING: 'recurring',
  ADVICE: 'advice',
  CREDIT_SCORE: 'credit_score',
  SAVINGS_GOALS: 'savings_goals',
  RECAP: 'recap',
  BUSINESS_ENTITIES: 'business_entities',
  FOUND_MONEY: 'found_money',
} as const;
export type DashboardWidgetName = (typeof DashboardWidgetName)[keyof typeof DashboardWidgetName];
