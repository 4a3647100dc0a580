/*
 * Renders the savings goals card and its settings screen against canned answers and checks which
 * goals appear and what gets saved. Both screens start from one helper, which differs only in the
 * screen and the stored filter. Seven goals, one of them archived, leave six active ones, just
 * enough to go over the limit of five.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES } from '@/screens/savingsGoals/shared/documents';
import {
  Common_LegacyGoalsMigrationQueryDocument as MIGRATION_QUERY,
  Common_UpdateDashboardConfigDocument as UPDATE_CONFIG,
} from '@common/generated/graphql';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { GET_DASHBOARD_CONFIG_QUERY } from '../useDashboardConfig';
import { SavingsGoalDashboardCard } from './SavingsGoalDashboardCard';
import { SavingsGoalWidgetSettingsScreen } from './SavingsGoalWidgetSettingsScreen';

/**
 * B is archived and drops out, so the active goals are A, C, D, E, F and G in order of priority.
 */
const GOALS = [...'ABCDEFG'].map((name, index) => ({
  id: name,
  name: `Goal ${name}`,
  priority: index + 1,
  archivedAt: name === 'B' ? '2026-01-01' : null,
}));

/**
 * Leaving the filter out and passing an empty one are different cases: the first means that nobody
 * has chosen yet, the second that no goal was chosen.
 */
const open = (Screen: ComponentType, filter?: string) => {
  const half = { layout: [['savings_goals']], widgets: { savings_goals: { enabled: true, filter } } };
  return renderWithApp(<Screen />, {
    flags: { 'feat-goals-v3-web_mobile': 'on' },
    answers: [
      answer(UPDATE_CONFIG, never),
      answer(MIGRATION_QUERY, { migratedToSavingsGoals: true }),
      answer(GET_DASHBOARD_CONFIG_QUERY, {
        myHousehold: { preferences: { dashboardConfig: { web: half, mobile: half } } },
      }),
      answer(GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES, {
        savingsGoals: GOALS,
        currentTotalBalanceForGoals: 500,
        goalsBalanceThisMonth: 50,
      }),
    ],
  });
};

test('shows the first five active goals until others are chosen', async () => {
  const { opened } = await open(SavingsGoalDashboardCard);
  // F is the fifth active goal, since B doesn't count, and G is the one left out.
  await screen.findByText('Goal F');
  expect(screen.getAllByText(/^Goal /)).toHaveLength(5);
  expect(screen.getByText(/\$50/)).toBeOnTheScreen();

  await userEvent.press(screen.getByRole('button', { name: 'Choose goals' }));
  await waitFor(() => expect(opened).toHaveLength(1));
});

test('shows the chosen goals', async () => {
  await open(SavingsGoalDashboardCard, 'G,A');
  await screen.findByText('Goal G');
  expect(screen.getAllByText(/^Goal /)).toHaveLength(2);
});

test('says so when no goal is chosen', async () => {
  await open(SavingsGoalDashboardCard, '');
  expect(await screen.findByText('No goals selected')).toBeOnTheScreen();
});

test('no more than five goals can be chosen, which is saved with the dashboard', async () => {
  const { requestsOf } = await open(SavingsGoalWidgetSettingsScreen);
  await userEvent.press(await screen.findByRole('switch', { name: 'Goal G' }));
  await userEvent.press(screen.getByRole('switch', { name: 'Goal C' }));
  // The first press on G does nothing, because five goals are on and its switch is disabled.
  // Switching C off makes room, so this second press works.
  await userEvent.press(screen.getByRole('switch', { name: 'Goal G' }));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(requestsOf(UPDATE_CONFIG)).toHaveLength(1));
  const [{ input }] = requestsOf(UPDATE_CONFIG) as [{ input: string }];
  // The configuration travels as JSON text. G stands last because a newly chosen goal is added at
  // the end.
  expect(JSON.parse(input)).toMatchObject({
    mobile: { widgets: { savings_goals: { enabled: true, filter: 'A,D,E,F,G' } } },
  });
});
