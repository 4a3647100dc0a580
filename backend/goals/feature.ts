import type { Feature } from '../frame/feature.ts';

const none = () => [];

/** The goals that households had before savings goals. Nobody has any here, and some screens ask all the same. */
export const goals: Feature = {
  name: 'goals',
  resolvers: {
    Query: {
      goalsV2: none,
      debtPaydownMonthlyBudgetAmounts: none,
      legacyGoalsMigrationData: none,
      debtAccounts: none,
      migratedToSavingsGoals: () => true,
      migratedToSavingsGoalsAt: () => null,
    },
  },
};
