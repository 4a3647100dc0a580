/*
 * Supplies dashboard configs and the query answers that carry them, for tests. The saved config
 * goes through household, which gives it the shape of a household, and configAnswer wraps that as
 * the reply to the config query.
 */
import { GetDashboardConfigDocument } from '@common/generated/graphql';
import type { DashboardConfig } from '@common/lib/dashboard/config';
import { answer } from '@test/renderWithApp';

/** Has two columns, a widget without a card, a name from another client, and a name without settings. */
export const SAVED_CONFIG: DashboardConfig = {
  web: { layout: [['plan'], ['net_worth']], widgets: { plan: { enabled: true } } },
  mobile: {
    layout: [
      ['transactions', 'savings_goals'],
      ['weather', 'net_worth', 'investments'],
    ],
    widgets: {
      transactions: { enabled: true, filter: 'kept' },
      savings_goals: { enabled: true, filter: '1,2' },
      weather: { enabled: true },
      net_worth: { enabled: true },
    },
  },
};

export const household = (dashboardConfig: DashboardConfig | null) => ({
  id: 'home',
  preferences: { dashboardConfig },
});

/**
 * Only an omitted argument brings in SAVED_CONFIG. An explicit null is kept and stands for a
 * household without a saved config.
 */
export const configAnswer = (config: DashboardConfig | null = SAVED_CONFIG) =>
  answer(GetDashboardConfigDocument, { myHousehold: household(config) });
