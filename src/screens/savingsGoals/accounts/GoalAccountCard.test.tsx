/*
 * Checks the question asked when a linked account that holds goal money is unlinked, and what each
 * answer sends. The alert is spied on, and its buttons are called from the recorded arguments.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { Common_UpdateSavingsGoalAccountLinkDocument as UPDATE_LINK } from '@common/generated/graphql';
import { mockAccount, mockSavingsGoal } from '@common/mocks/factories';
import { renderWithApp } from '@test/renderWithApp';
import { GoalAccountCard } from './GoalAccountCard';

// Each row pairs a button's text with the inputs expected to be sent; Cancel expects none.
test.each([
  ['Leave it in the goal', [{ id: 'boat', accountIdsToUnlink: ['pot'] }]],
  ['Give it back', [{ id: 'boat', accountIdsToUnlink: ['pot'], returnsLinkedMoney: true }]],
  ['Cancel', []],
])('asks what becomes of the money of an account that is unlinked: %s', async (choice, sent) => {
  const alert = jest.spyOn(Alert, 'alert');
  // An allocated amount above zero is what brings up the question; without it the unlinking is
  // sent straight away.
  const account = mockAccount({
    ...{ id: 'pot', displayName: 'Pot', includeInGoalContributions: true, goalAllocatedAmount: 5000 },
    linkedGoal: mockSavingsGoal({ id: 'boat' }),
    linkedGoalCandidate: null,
  });
  const { requestsOf } = await renderWithApp(<GoalAccountCard account={account} />);
  await userEvent.press(screen.getByRole('checkbox'));
  const [title, message, buttons] = alert.mock.lastCall ?? [];
  expect([title, message]).toEqual([
    'Leave the money in the goal?',
    'The goal has $5,000.00 of Pot. It can keep that, or give back what the link has brought in.',
  ]);
  // The button is found by its text, so a change of copy must be made here too.
  buttons?.find(({ text }) => text === choice)?.onPress?.();
  await waitFor(() => expect(requestsOf(UPDATE_LINK)).toEqual(sent.map((input) => ({ input }))));
});
