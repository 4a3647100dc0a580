/*
 * Checks that the budget step names each new goal with its status, or ends at the monthly amount
 * where the status is null. Canned answers stand in for the server, and the rows are found by
 * their accessible names.
 */
import { screen } from '@testing-library/react-native';
import { LEGACY_GOALS_MIGRATION_QUERY } from '@/screens/savingsGoals/shared/documents';
import { GoalStatus, SavingsGoalMigrationStatus } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SAVINGS_GOAL_MIGRATION_STATUS_QUERY } from '../useGoalsMigrationFlow';
import { GET_NEW_GOALS } from '../useNewGoals';
import { SavingsGoalsMigrateSaveUpBudgetScreen } from './SavingsGoalsMigrateSaveUpBudgetScreen';

/**
 * The `map` adds the fields that are null for all three goals. Roof, with its null status, is the
 * case without a status text.
 */
const GOALS = [
  { id: 'trip', name: 'Trip', type: 'vacation', status: GoalStatus.AT_RISK },
  { id: 'later', name: 'Later years', type: 'retirement', status: GoalStatus.ON_TRACK },
  { id: 'roof', name: 'Roof', type: 'home', status: null },
].map((goal) => ({ ...goal, archivedAt: null, targetDate: null }));

// The legacy answer has to point at the same ids as the goals, as 'old trip' does at 'trip',
// because `useNewGoals` drops a goal that is not listed as newly created.
test('tells how each goal does with its monthly amount, where that is known', async () => {
  await renderWithApp(<SavingsGoalsMigrateSaveUpBudgetScreen />, {
    flags: { 'feat-goals-v3-web_mobile': 'on', 'feat-savings-goals-growth-rates': 'on' },
    answers: [
      answer(SAVINGS_GOAL_MIGRATION_STATUS_QUERY, {
        savingsGoalMigrationStatus: { status: SavingsGoalMigrationStatus.COMPLETED },
      }),
      answer(LEGACY_GOALS_MIGRATION_QUERY, {
        migratedToSavingsGoals: false,
        legacyGoalsMigrationData: GOALS.map(({ id }) => ({ id: `old ${id}`, newGoalId: id, type: 'asset' })),
      }),
      answer(GET_NEW_GOALS, { savingsGoals: GOALS }),
    ],
  });
  // Waits for the answers to arrive; the lookups after it can then read the same list at once.
  expect(await screen.findByRole('button', { name: /^Trip.*At risk$/ })).toBeOnTheScreen();
  // Its projection counts on growth, which the household has from this update on.
  expect(screen.getByRole('button', { name: /^Later years.*On track$/ })).toBeOnTheScreen();
  // The `$` right after the amount makes this fail if any status text follows it.
  expect(screen.getByRole('button', { name: /^Roof.*mo\.$/ })).toBeOnTheScreen();
});
