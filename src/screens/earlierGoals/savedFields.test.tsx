/*
 * Checks that text still being typed is not lost when a goal screen closes. Each case renders a
 * screen, changes one field, unmounts at once and then looks at the update requests.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { makeEarlierGoal } from './components/earlierGoals.fixtures';
import { GET_GOAL_AMOUNTS, GET_GOAL_TO_CUSTOMIZE, UPDATE_GOAL } from './documents';
import { CustomizeGoalScreen } from './edit/CustomizeGoalScreen';
import { GoalsMonthlyBudgetsScreen } from './setup/GoalsMonthlyBudgetsScreen';
import { GoalsTargetAmountsScreen } from './setup/GoalsTargetAmountsScreen';

/**
 * Both queries answer with this goal, so every case starts from Boat, 900 and 50.
 */
const BOAT = {
  ...makeEarlierGoal({ id: 'boat', name: 'Boat', targetAmount: 900, plannedMonthlyContribution: 50 }),
  archivedAt: null,
};

// The empty text must arrive as null, which clears the target, and not as 0.
test.each([
  [<CustomizeGoalScreen goalId="boat" />, 'Name', 'Ship', { name: 'Ship' }],
  [<GoalsTargetAmountsScreen />, 'Target, Boat', '$950', { targetAmount: 950 }],
  [<GoalsTargetAmountsScreen />, 'Target, Boat', '', { targetAmount: null }],
  [<GoalsMonthlyBudgetsScreen />, /, Boat/, '$70', { plannedMonthlyContribution: 70 }],
])('what was typed last is saved as the screen closes: %#', async (element, label, text, saved) => {
  const { requestsOf } = await renderWithApp(element, {
    answers: [answer(GET_GOAL_TO_CUSTOMIZE, { goalV2: BOAT }), answer(GET_GOAL_AMOUNTS, { goalsV2: [BOAT] })],
  });
  await fireEvent.changeText(await screen.findByLabelText(label), text);
  // No blur or submit comes first, so the closing itself has to cause the save.
  await screen.unmount();
  // The whole list is compared, so a second request for the same edit would fail too.
  await waitFor(() => expect(requestsOf(UPDATE_GOAL)).toEqual([{ input: { id: 'boat', ...saved } }]));
});
