import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { readPreferences } from '../household/preferences.ts';

/** A household can't make a budget yet. This is what the checklist and the preferences ask of one without. */
export const budget: Feature = {
  name: 'budget',
  resolvers: {
    Query: {
      budgetStatus: () => ({ hasBudget: false }),
      budgetSystem: () => 'groups_and_categories',
      budgetApplyToFutureMonthsDefault: async (_: unknown, _args: unknown, context: Context) =>
        (await readPreferences(context)).budgetApplyToFutureMonthsDefault,
    },
  },
};
