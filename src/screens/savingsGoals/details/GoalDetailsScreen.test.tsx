/*
 * Renders the whole details screen against two prepared answers, one for the goal and one for its
 * events, then checks what is shown and where presses lead. Each test opens the screen through one
 * helper, with the goal as it is, altered or missing. Navigation is read from the last entry of
 * opened, so that check has to follow its press directly.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { GET_SAVINGS_GOAL, GET_SAVINGS_GOAL_EVENTS } from '../shared/documents';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GOAL_EVENTS, TRIP } from '../events/events.fixtures';
import { GoalDetailsScreen } from './GoalDetailsScreen';

// Jest lays nothing out, and the list draws only what it finds room for.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual<object>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  // A height of 2000 with items of 56 leaves room for about 35 rows. Events far beyond that might
  // not be drawn, and the queries would not find them.
  measureParentSize: () => ({ width: 390, height: 2000 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 390, height: 2000 }),
  measureItemLayout: () => ({ x: 0, y: 0, width: 390, height: 56 }),
}));

const FLAGS = {
  'feat-goals-v3-web_mobile': 'on',
  'feat-savings-goals-transaction-linking': 'on',
};

/**
 * The default replaces only undefined, so open(null) really does answer with no goal. The events
 * stay the same whatever goal is passed in.
 */
const open = (goal: object | null = TRIP) =>
  renderWithApp(<GoalDetailsScreen goalId={TRIP.id} />, {
    flags: FLAGS,
    answers: [
      answer(GET_SAVINGS_GOAL, { savingsGoal: goal }),
      answer(GET_SAVINGS_GOAL_EVENTS, { savingsGoal: { id: TRIP.id, goalEvents: GOAL_EVENTS } }),
    ],
  });

test("shows the goal's figures, accounts and events", async () => {
  const { opened } = await open();
  // Waits for the answers to arrive. The checks after it can then read the screen at once.
  expect(await screen.findByText('+$455.75')).toBeOnTheScreen();
  expect(screen.getByText('$544.25')).toBeOnTheScreen();
  expect(screen.getByText('40% of $1,000.00')).toBeOnTheScreen();

  // Both adjustments of the day are one row.
  await userEvent.press(await screen.findByRole('button', { name: 'Rainy Day Savings, Adjustment, $1.25' }));
  // The press leads to a single event, interest, but the joined sum of 1.25 goes along, so that
  // the details can show the amount the row showed.
  expect(opened.at(-1)).toMatchObject({
    routeName: 'GoalEventDetails',
    props: { goalId: 'trip', eventId: 'interest', overrideAmount: 1.25 },
  });
  await userEvent.press(screen.getByRole('button', { name: 'Harbour Ferries, $120.00' }));
  expect(opened.at(-1)).toMatchObject({ as: 'push', props: { transactionId: 'purchase' } });

  await userEvent.press(screen.getByRole('button', { name: 'How Rainy Day Savings adds up' }));
  expect(screen.getByText('Withdrawals')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'Allocate funds' }));
  expect(opened.at(-1)).toMatchObject({ routeName: 'GoalAllocation', props: { toId: 'goal:trip' } });
});

test('nothing can be allocated to an archived goal', async () => {
  await open({ ...TRIP, archivedAt: '2026-03-12T10:00:00Z' });
  // Waiting for the target first proves that the goal has loaded. Without it, the missing button
  // could just mean that the screen was still empty.
  expect(await screen.findByText('$1,000.00 target')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Allocate funds' })).toBeNull();
});

test('an account that was deleted is named in the events, and leads nowhere', async () => {
  // Only the goal's accounts are marked as deleted. The events come from the other answer and keep
  // the account's name.
  const allocationAmountsByAccount = TRIP.allocationAmountsByAccount.map(({ account, ...amounts }) => ({
    ...amounts,
    totalAmount: 0,
    account: { ...account, deletedAt: '2026-03-12T10:00:00Z' },
  }));
  await open({ ...TRIP, allocationAmountsByAccount });
  expect(await screen.findByRole('button', { name: 'Rainy Day Savings, Adjustment, $1.25' })).toBeOnTheScreen();
  // A string name has to match in full, so this finds the account's link and not the event row,
  // whose name merely begins the same way.
  expect(screen.queryByRole('button', { name: 'Rainy Day Savings' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'How Rainy Day Savings adds up' })).toBeNull();
});

test('a goal that has outlived its date leads to a new one', async () => {
  // A date in 2020 has passed on whatever day the test runs.
  const { opened } = await open({ ...TRIP, status: 'at_risk', targetDate: '2020-03-31' });
  // The text may appear more than once, and a query for a single element would throw on a second
  // match.
  expect((await screen.findAllByText('Date passed')).length).toBeGreaterThan(0);
  await userEvent.press(screen.getByRole('button', { name: 'Choose a new date' }));
  expect(opened.at(-1)).toMatchObject({ routeName: 'GoalSettings', props: { goalId: 'trip' } });
});

test('says so when the goal is gone', async () => {
  // The query succeeds here and its goal is null, which is a different case from a request that
  // fails.
  await open(null);
  expect(await screen.findByText('This goal no longer exists')).toBeOnTheScreen();
});
