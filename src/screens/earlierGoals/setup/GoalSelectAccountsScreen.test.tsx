/*
 * Checks when opening the account choice of a debt goal saves a starting debt. Only a goal without
 * one, whose accounts owe something, may cause a write.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { mockAccount, mockGoalAccountAllocation } from '@common/mocks/factories';
import { makeEarlierGoal } from '../components/earlierGoals.fixtures';
import { GET_GOAL_ACCOUNTS, UPDATE_GOAL } from '../documents';
import { GoalSelectAccountsScreen } from './GoalSelectAccountsScreen';

/**
 * Gives each amount its own allocation and account, with ids made from its position.
 */
const owe = (...amounts: number[]) =>
  amounts.map((currentAmount, index) =>
    mockGoalAccountAllocation({ id: `share ${index}`, currentAmount, account: mockAccount({ id: `card ${index}` }) }),
  );

// In the last case -1200 and -300.5 add up to -1500.5. With null and no accounts the sum is 0,
// which counts as unchanged.
test.each([
  // It was typed in, or stayed when the goal was archived.
  [-5000, [], []],
  [-5000, [-1200], []],
  [null, [], []],
  [0, [-1200, -300.5], [{ startingAmount: -1500.5 }]],
])('a debt that started at %j, with accounts owing %j, saves %j', async (startingAmount, owed, saved) => {
  const accountAllocations = owe(...owed);
  const goal = makeEarlierGoal({ id: 'debt', name: 'Cards', type: GoalType.Debt, startingAmount, accountAllocations });
  const { requestsOf } = await renderWithApp(<GoalSelectAccountsScreen goalId="debt" />, {
    answers: [answer(GET_GOAL_ACCOUNTS, { goalV2: { ...goal, eligibleAccounts: [], suggestedAccounts: [] } })],
  });
  // No accounts are eligible, so this text shows that the goal has loaded and been drawn.
  await screen.findByText('No accounts');
  await waitFor(() =>
    expect(requestsOf(UPDATE_GOAL)).toEqual(saved.map((changes) => ({ input: { id: 'debt', ...changes } }))),
  );
});
