/*
 * Drives the allocation screen against canned answers. The first test takes one contribution
 * through local validation, a refusal, a success and a surplus press; the second holds back the
 * accounts and checks that no source can be chosen. The list modal is not operated itself: the
 * test takes the props it was opened with and calls their callback.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import {
  CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION,
  GET_SAVINGS_GOAL_ACCOUNTS,
  GET_SAVINGS_GOALS,
  SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY,
} from '../shared/documents';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalAllocationOption, GoalAllocationOptionGroup } from '@common/lib/savingsGoals/allocationOptions';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { GoalAllocationScreen } from './GoalAllocationScreen';

/**
 * The props are cast to this type where they are read, so the compiler does not notice if the
 * select screen's own props change.
 */
interface ListProps {
  groups: GoalAllocationOptionGroup[];
  onPress: (option: GoalAllocationOption) => void;
}

/**
 * Trip has 400 of 1000, Savings has 90 available, and Linked belongs to Trip, so it must not be
 * offered as a source.
 */
const answers = [
  answer(GET_SAVINGS_GOALS, {
    savingsGoals: [{ id: 'trip', name: 'Trip', archivedAt: null, targetAmount: 1000, netContribution: 400 }],
  }),
  answer(GET_SAVINGS_GOAL_ACCOUNTS, {
    accounts: [
      { id: 'savings', displayName: 'Savings', includeInGoalContributions: true, linkedGoal: null },
      { id: 'linked', displayName: 'Linked', includeInGoalContributions: true, linkedGoal: { id: 'trip' } },
    ],
  }),
  answer(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY, {
    goalAccountsAllocationSummary: [
      { account: { id: 'savings', displayName: 'Savings' }, availableBalance: 90, balancesByGoal: [] },
    ],
  }),
];

test('a contribution that is refused can be sent again, and one that is done cannot', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const refusal = { createSavingsGoalContribution: { errors: { message: 'Not today.', fieldErrors: [] } } };
  const app = await renderWithApp(<GoalAllocationScreen toId="goal:trip" />, {
    answers: [...answers, answer(CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION, refusal)],
  });

  expect(await screen.findByText('$600.00 left to save')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: /^From/ }));
  // The form also opens the sources unasked when just the destination is preset, so the first
  // entry need not stem from the press above.
  const { groups, onPress } = app.opened[0]?.props as ListProps;
  const [savings, ...others] = groups[0]?.options ?? [];
  expect([savings?.displayName, others]).toEqual(['Savings', []]);
  await act(() => savings && onPress(savings));

  // One cent more than the 90 available, so validation stops it before a request is made.
  await userEvent.type(screen.getByLabelText('Amount'), '90.01');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(await screen.findByText(SAVINGS_GOALS.GOAL_ALLOCATION.ERRORS.AMOUNT_TOO_LARGE_FOR_ACCOUNT)).toBeOnTheScreen();
  await userEvent.clear(screen.getByLabelText('Amount'));
  await userEvent.type(screen.getByLabelText('Amount'), '25.50');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(alert.mock.calls.map(([title]) => title)).toEqual(['Not today.']));
  expect(app.close).not.toHaveBeenCalled();

  // An answer without errors counts as success from here on.
  app.setAnswer(answer(CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION, {}));
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(app.close).toHaveBeenCalledTimes(1));
  // Closing is merely recorded here, so the button is still mounted and a further press reaches
  // handleSubmit, where `isMoved` has to stop it.
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));

  const requests = app.requestsOf(CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION);
  // Save was pressed four times: 90.01 failed validation, 25.50 was refused, then accepted, and
  // the last press was ignored. That leaves two requests.
  expect(requests).toHaveLength(2);
  expect(requests[1]).toMatchObject({ input: { id: 'trip', accountId: 'savings', amount: 25.5 } });
});

test('nobody chooses from a list that has not arrived, as if it were empty', async () => {
  const app = await renderWithApp(<GoalAllocationScreen />, {
    answers: [...answers, answer(GET_SAVINGS_GOAL_ACCOUNTS, never)],
  });
  await waitFor(() => expect(app.requestsOf(GET_SAVINGS_GOAL_ACCOUNTS)).toHaveLength(1));
  // Lets pending promises settle, so the button is not absent merely because the test looked too
  // early.
  await act(async () => {});
  expect(screen.queryByRole('button', { name: /^From/ })).not.toBeOnTheScreen();
});
