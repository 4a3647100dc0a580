import type { Feature } from '../frame/feature.ts';

const none = () => [];

/** A household can't make goals yet. The checklist and the transaction screens ask all the same, and hear of none. */
export const goals: Feature = {
  name: 'goals',
  flags: {
    'feat-goals-v3-web_mobile': { treatment: 'on' },
    'feat-savings-goals-transaction-linking': { treatment: 'on' },
    'feat-savings-goals-growth-rates': { treatment: 'on' },
  },
  resolvers: {
    Query: {
      goalsV2: none,
      savingsGoals: none,
      savingsGoalMonthlyBudgetAmounts: none,
      debtPaydownMonthlyBudgetAmounts: none,
      legacyGoalsMigrationData: none,
      debtAccounts: none,
      migratedToSavingsGoals: () => true,
    },
  },
};
