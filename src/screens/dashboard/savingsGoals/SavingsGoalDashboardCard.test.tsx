import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES } from '@/screens/savingsGoals/documents';
import {
  Common_LegacyGoalsMigrationQueryDocument as MIGRATION_QUERY,
  Common_UpdateDashboardConfigDocument as UPDATE_CONFIG,
} from '@common/generated/graphql';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { GET_DASHBOARD_CONFIG_QUERY } from '../useDashboardConfig';
import { SavingsGoalDashboardCard } from './SavingsGoalDashboardCard';
import { SavingsGoalWidgetSettingsScreen } from './SavingsGoalWidgetSettingsScreen';

const GOALS = [...'ABCDEFG'].map((name, index) => ({
  id: name,
  name: `Goal ${name}`,
  priority: index + 1,
  archivedAt: name === 'B' ? '2026-01-01' : null,
}));

const renderCard = (filter?: string) => {
  const half = { layout: [['savings_goals']], widgets: { savings_goals: { enabled: true, filter } } };
  return renderWithApp(<SavingsGoalDashboardCard />, {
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

test('shows the first five active goals until others are chosen, which is saved with the dashboard', async () => {
  const { opened, requestsOf } = await renderCard();
  await screen.findByText('Goal F');
  expect(screen.getAllByText(/^Goal /)).toHaveLength(5);
  expect(screen.getByText(/\$50/)).toBeOnTheScreen();

  await userEvent.press(screen.getByRole('button', { name: 'Choose goals' }));
  await waitFor(() => expect(opened).toHaveLength(1));
  const { updateEnabledGoalIds } = opened[0]!.props as { updateEnabledGoalIds: (ids: string[]) => void };
  updateEnabledGoalIds(['G', 'A']);
  await waitFor(() => expect(screen.getAllByText(/^Goal /)).toHaveLength(2));
  const [{ input }] = requestsOf(UPDATE_CONFIG) as [{ input: string }];
  expect(JSON.parse(input)).toMatchObject({ mobile: { widgets: { savings_goals: { enabled: true, filter: 'G,A' } } } });
});

test('says so when no goal is chosen', async () => {
  await renderCard('');
  expect(await screen.findByText('No goals selected')).toBeOnTheScreen();
});

test('no more than five goals can be switched on', async () => {
  const update = jest.fn();
  const goals = GOALS.map((goal) => ({ ...goal, imageStorageProvider: null, imageStorageProviderId: null }));
  await renderWithApp(
    <SavingsGoalWidgetSettingsScreen goals={goals} enabledGoalIds={[...'ABCDE']} updateEnabledGoalIds={update} />,
  );
  await userEvent.press(screen.getByRole('switch', { name: 'Goal G' }));
  await userEvent.press(screen.getByRole('switch', { name: 'Goal B' }));
  await userEvent.press(screen.getByRole('switch', { name: 'Goal F' }));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(update).toHaveBeenCalledWith([...'ACDEF']);
});
