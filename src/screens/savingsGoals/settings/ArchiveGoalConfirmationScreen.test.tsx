/*
 * Checks that confirming closes the screen only if the archive mutation answers without errors.
 * Each row pairs the mutation's `errors` with the number of `close` calls expected: null leads to
 * one, while a refusal with a message leads to none and the user stays.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { answer, renderWithApp } from '@test/renderWithApp';
import { TRIP } from '../events/events.fixtures';
import { ARCHIVE_SAVINGS_GOAL_MUTATION, GET_SAVINGS_GOAL } from '../shared/documents';
import { ArchiveGoalConfirmationScreen } from './ArchiveGoalConfirmationScreen';

test.each([
  ['archived', null, 1],
  ['refused', { message: 'No' }, 0],
])('stays until the goal is archived: %s', async (_, errors, closed) => {
  const { close } = await renderWithApp(<ArchiveGoalConfirmationScreen goalId={TRIP.id} />, {
    answers: [
      answer(GET_SAVINGS_GOAL, { savingsGoal: TRIP }),
      answer(ARCHIVE_SAVINGS_GOAL_MUTATION, { archiveSavingsGoal: { errors } }),
    ],
  });
  await userEvent.press(await screen.findByRole('button', { name: SAVINGS_GOALS.ARCHIVE_CONFIRMATION.CONFIRM }));
  expect(close).toHaveBeenCalledTimes(closed);
});
