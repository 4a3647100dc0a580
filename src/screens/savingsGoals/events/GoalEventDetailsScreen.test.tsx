/*
 * Tests the details of a goal's event and the question before its deletion, rendered in the app's
 * test wrapper with prepared answers instead of a server. The tests drive the fields and buttons
 * as a user would, then check what is on the screen, which mutations were sent and which modals
 * were closed. Event ids such as "gift", "interest" and "gone" pick the fixture that stands for a
 * case.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import {
  DELETE_SAVINGS_GOAL_EVENT_MUTATION,
  GET_SAVINGS_GOAL,
  GET_SAVINGS_GOAL_EVENTS,
  UPDATE_SAVINGS_GOAL_EVENT_MUTATION,
} from '../shared/documents';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GOAL_EVENTS, TRIP } from './events.fixtures';
import { GoalEventDeleteConfirmationScreen } from './GoalEventDeleteConfirmationScreen';
import { GoalEventDetailsScreen } from './GoalEventDetailsScreen';

/**
 * The default answers, in which writes succeed. A test that needs another outcome replaces one
 * with setAnswer.
 */
const answers = [
  answer(GET_SAVINGS_GOAL, { savingsGoal: TRIP }),
  answer(GET_SAVINGS_GOAL_EVENTS, { savingsGoal: { id: TRIP.id, goalEvents: GOAL_EVENTS } }),
  answer(UPDATE_SAVINGS_GOAL_EVENT_MUTATION, { updateGoalEvent: { errors: null } }),
  answer(DELETE_SAVINGS_GOAL_EVENT_MUTATION, { deleteGoalEvent: { success: true, errors: null } }),
];

/**
 * The amount is optional, as it is for the screen itself.
 */
const open = (eventId: string, overrideAmount?: number) =>
  renderWithApp(<GoalEventDetailsScreen goalId={TRIP.id} eventId={eventId} overrideAmount={overrideAmount} />, {
    answers,
  });

test('saves the notes as they are left, and shows what somebody else has written there since', async () => {
  const { requestsOf, setAnswer } = await open('gift');
  const notes = await screen.findByDisplayValue('From the yard sale');
  // Differs from what the test types, so finding it in the field proves that the text came from
  // the answer.
  const merged = { id: 'gift', notes: 'From Robin\nA present' };
  setAnswer(answer(UPDATE_SAVINGS_GOAL_EVENT_MUTATION, { updateGoalEvent: { goalEvent: merged, errors: null } }));
  expect(screen.getByText('+$500.00')).toBeOnTheScreen();

  // Leaving the field unchanged must not send anything.
  await fireEvent(notes, 'blur');
  expect(requestsOf(UPDATE_SAVINGS_GOAL_EVENT_MUTATION)).toEqual([]);
  await fireEvent.changeText(notes, 'A present');
  await fireEvent(notes, 'blur');
  // The input holds the changed field and the notes as they were before, but neither the date nor
  // the budget flag, which were not touched.
  await waitFor(() =>
    expect(requestsOf(UPDATE_SAVINGS_GOAL_EVENT_MUTATION)).toEqual([
      { input: { eventId: 'gift', notes: 'A present', previousNotes: 'From the yard sale' } },
    ]),
  );
  expect(await screen.findByDisplayValue(merged.notes)).toBeOnTheScreen();
});

test('saves nothing more of an event that was deleted', async () => {
  const { opened, requestsOf, close } = await open('gift');
  const notes = await screen.findByDisplayValue('From the yard sale');
  await fireEvent.changeText(notes, 'A present');
  await userEvent.press(screen.getByRole('button', { name: 'Delete goal allocation' }));
  // The confirmation is not rendered here. The test takes the callback out of the recorded modal
  // and calls it, as the confirmation does after a deletion.
  const { onDelete } = opened[0]?.props as { onDelete: () => void };
  onDelete();
  expect(close).toHaveBeenCalledWith('dismissModal');
  // The field loses the focus as the screen closes.
  await fireEvent(notes, 'blur');
  // The notes had been changed, so without the form's mark for a deleted event this blur would
  // have sent them.
  expect(requestsOf(UPDATE_SAVINGS_GOAL_EVENT_MUTATION)).toEqual([]);
});

test('shows an adjustment, which follows its account, without a field', async () => {
  // The amount given here is shown in place of the event's own.
  await open('interest', 7.5);
  expect(await screen.findByText('+$7.50')).toBeOnTheScreen();
  expect(screen.getByText('Adjustment')).toBeOnTheScreen();
  expect(screen.queryByText('Notes')).toBeNull();
  expect(screen.queryByRole('button', { name: 'Delete goal allocation' })).toBeNull();
});

test('shows what a deleted transaction left behind, and offers to take it back', async () => {
  await open('gone');
  expect(await screen.findByText('Closed Card Café')).toBeOnTheScreen();
  // Such an event has no notes to edit, yet unlike the adjustment above it can be deleted.
  expect(screen.queryByText('Notes')).toBeNull();
  expect(screen.getByRole('button', { name: 'Delete goal allocation' })).toBeOnTheScreen();
});

test('says so when the event is gone', async () => {
  // No fixture has this id, so the goal loads but the event is not found in it.
  await open('unknown');
  expect(await screen.findByText('This allocation no longer exists')).toBeOnTheScreen();
});

test('a refused deletion leaves the question open', async () => {
  const onDelete = jest.fn();
  // An answer without success must count as a failure even though it carries no errors.
  const { setAnswer, close } = await renderWithApp(
    <GoalEventDeleteConfirmationScreen eventId="gift" onDelete={onDelete} />,
    { answers: [answer(DELETE_SAVINGS_GOAL_EVENT_MUTATION, { deleteGoalEvent: { success: false, errors: null } })] },
  );
  const confirm = screen.getByRole('button', { name: 'Delete allocation' });
  await userEvent.press(confirm);
  expect(close).not.toHaveBeenCalled();

  setAnswer(answer(DELETE_SAVINGS_GOAL_EVENT_MUTATION, { deleteGoalEvent: { success: true, errors: null } }));
  // The same button works again after the refusal, and the callback has run once over both
  // presses.
  await userEvent.press(confirm);
  await waitFor(() => expect(onDelete).toHaveBeenCalledTimes(1));
});
