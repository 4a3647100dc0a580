/*
 * Checks how sharing out an account's balance behaves while a typed amount is still being saved,
 * and how the button is worded when the balance is negative. Each test opens the screen with one
 * account and two goals that hold 100 each, and differs only in what is available. The requests
 * that were sent are then compared, as they show both the amounts and their order.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { delay } from 'es-toolkit';
import { mockAccount, mockGoalAccountAllocation } from '@common/mocks/factories';
import { answer, renderWithApp } from '@test/renderWithApp';
import { makeEarlierGoal } from '../components/earlierGoals.fixtures';
import { GET_UNALLOCATED_ACCOUNTS, UPDATE_ALLOCATION } from '../documents';
import { GoalsAllocateBalanceScreen } from './GoalsAllocateBalanceScreen';

/**
 * The name doubles as the id, so the expected requests can be read by name.
 */
const GOALS = ['Boat', 'Trip'].map((name) => makeEarlierGoal({ id: name, name }));

/**
 * Opens the screen with this balance left to share out. A negative one means that the goals hold
 * more than the account has.
 */
const open = (availableBalanceForGoals: number) => {
  const goalAllocations = GOALS.map((goal) => mockGoalAccountAllocation({ id: goal.id, goal, currentAmount: 100 }));
  const account = { ...mockAccount({ id: 'pot', availableBalanceForGoals }), goalAllocations };
  return renderWithApp(<GoalsAllocateBalanceScreen />, {
    answers: [
      answer(GET_UNALLOCATED_ACCOUNTS, { accountsWithUnallocatedBalancesForGoals: [account] }),
      // Slower than whoever presses the button next.
      answer(UPDATE_ALLOCATION, async () => {
        // Keeps the typed amount unsaved while the button is pressed, which is the moment these
        // tests are about.
        await delay(500);
        return { updateGoalAccountAllocation: { goalAccountAllocation: null, errors: null } };
      }),
    ],
  });
};

// Typing 120 uses 20 of the 60 and leaves 40, so each goal gets 20 more: 120 becomes 140 and 100
// becomes 120. The first request is the typed amount itself.
test('what is shared out counts an amount that was typed just before', async () => {
  const { requestsOf } = await open(60);
  const field = await screen.findByLabelText('Amount for Boat');
  await fireEvent.changeText(field, '$120.00');
  void fireEvent(field, 'blur');
  await userEvent.press(screen.getByRole('button', { name: 'Add to goals evenly' }));
  await waitFor(() => expect(requestsOf(UPDATE_ALLOCATION)).toHaveLength(3));
  expect(requestsOf(UPDATE_ALLOCATION).map(({ input }) => [input.goalId, input.amount])).toEqual([
    ['Boat', 120],
    ['Boat', 140],
    ['Trip', 120],
  ]);
});

// Typing 300 asks for 200 more where 60 is available, which leaves -140. The sign has turned, so
// only the typed amount is sent.
test('nothing is added once more was typed than the account has', async () => {
  const { requestsOf } = await open(60);
  const field = await screen.findByLabelText('Amount for Boat');
  await fireEvent.changeText(field, '$300.00');
  void fireEvent(field, 'blur');
  await userEvent.press(screen.getByRole('button', { name: 'Add to goals evenly' }));
  // Longer than the delayed answer, so that requests sent after the save would show up too.
  await act(() => delay(700));
  expect(requestsOf(UPDATE_ALLOCATION)).toMatchObject([{ input: { goalId: 'Boat', amount: 300 } }]);
});

test('an account that has given too much says that it takes', async () => {
  await open(-60);
  expect(await screen.findByRole('button', { name: 'Take from goals evenly' })).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /Add/ })).toBeNull();
});
