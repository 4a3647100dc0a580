import { mockAnswer } from '@common/mocks/answerDocument';
import { LEGACY_GOALS_MIGRATION_QUERY } from './documents';

/** For a household that has savings goals rather than the earlier ones. */
export const savingsGoalsOnAnswer = mockAnswer(LEGACY_GOALS_MIGRATION_QUERY, {
  legacyGoalsMigrationData: [],
  debtAccounts: [],
  migratedToSavingsGoals: true,
});
