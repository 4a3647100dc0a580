/*
 * Renders the success screen for a goal id whose query answers null, and expects a message instead
 * of a celebration. The find query waits, because the answer arrives after the first render.
 */
import { screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import { AddSavingsGoalSuccessScreen } from './AddSavingsGoalSuccessScreen';

test('whoever adds a goal that a partner has deleted meanwhile is told so', async () => {
  const answers = [answer(GET_SAVINGS_GOAL, { savingsGoal: null })];
  await renderWithApp(<AddSavingsGoalSuccessScreen goalId="boat" />, { answers });
  expect(await screen.findByText('This goal no longer exists')).toBeOnTheScreen();
});
