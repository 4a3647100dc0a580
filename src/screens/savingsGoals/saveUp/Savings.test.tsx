/*
 * Renders the savings tab with canned query answers and checks what it shows and which screens it
 * opens. Each test goes through renderTab, which answers both the goals query and the allocation
 * summary, and then presses buttons by their accessible names. Navigation is checked through the
 * opened list, which gathers routes in the order they were requested.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { GET_SAVINGS_GOALS, SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY } from '../shared/documents';
import { answer, renderWithApp } from '@test/renderWithApp';
import { Savings } from './Savings';

/**
 * Defaults for an active goal that is a quarter of the way: 250 of 1000. Tests spread it first and
 * then add an id, name and priority, or override single fields.
 */
const GOAL = { archivedAt: null, status: 'on_track', targetAmount: 1000, progress: 0.25, netContribution: 250 };

/**
 * The id doubles as the display name, so a test can find an account by the same word. The account
 * argument is spread last and so overrides the defaults before it.
 */
const makeSummary = (id: string, availableBalance: number, account = {}) => ({
  account: { id, displayName: id, includeInGoalContributions: true, balanceNeedingReconciliation: 0, ...account },
  totalBalance: 900,
  availableBalance,
  balancesByGoal: [{ amount: 100, goal: { id: 'car', name: 'Old car' } }],
});

/**
 * The summary defaults to no accounts, for tests that look at goals alone. Mock data is off, so
 * what appears comes from these answers.
 */
const renderTab = (savingsGoals: object[], goalAccountsAllocationSummary: object[] = []) =>
  renderWithApp(<Savings shouldUseMockData={false} />, {
    answers: [
      answer(GET_SAVINGS_GOALS, { savingsGoals }),
      answer(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY, { goalAccountsAllocationSummary }),
    ],
  });

// The goals are given out of priority order, so the expected order can only come from sorting.
test('lists the goals by priority with their total, and the archived ones on request', async () => {
  const { opened } = await renderTab([
    { ...GOAL, id: 'trip', name: 'Trip', priority: 2 },
    { ...GOAL, id: 'roof', name: 'Roof', priority: 1, targetAmount: null, netContribution: 100.5 },
    { ...GOAL, id: 'car', name: 'Old car', priority: 3, archivedAt: '2026-05-02T10:00:00Z' },
  ]);
  // 250 for Trip plus 100.50 for Roof. Old car is archived; had its 250 been counted, the total
  // would be $600.50.
  await screen.findByText('$350.50');
  expect(screen.getAllByText(/^(Trip|Roof)$/).map(({ props }) => props.children as string)).toEqual(['Roof', 'Trip']);
  expect(screen.getByText('25% of $1,000.00')).toBeOnTheScreen();
  expect(screen.getByText('No target amount')).toBeOnTheScreen();
  // The archived section starts closed and its tiles aren't rendered until the toggle is pressed.
  expect(screen.queryByText('Old car')).toBeNull();

  await userEvent.press(screen.getByRole('button', { name: /Show 1 archived goal/ }));
  await userEvent.press(screen.getByRole('button', { name: /Old car/ }));
  // toMatchObject also compares array length, so this proves that exactly one screen was opened.
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'GoalDetailsScreen', props: { goalId: 'car' } }]));
});

// One account is below zero, one has money left and one doesn't take part in goals, which covers
// the sum, the filter and the order in one rendering.
test('adds up what is left in the accounts that fund goals, and warns of one that holds too little', async () => {
  const { opened } = await renderTab(
    [{ ...GOAL, id: 'trip', name: 'Trip', priority: 1 }],
    [
      makeSummary('Joint', -100, { balanceNeedingReconciliation: 21.65 }),
      makeSummary('Savings', 700),
      makeSummary('Not for goals', 5000, { includeInGoalContributions: false }),
    ],
  );
  // -100 plus 700. The 5000 of the account that isn't included would have made it $5,600.00.
  await screen.findByText('$600.00');
  expect(screen.getByText('1 account over-allocated')).toBeOnTheScreen();

  await userEvent.press(screen.getByRole('button', { name: 'Goal accounts' }));
  // Joint was given first but is listed last, after the account with more available, and the
  // excluded account is absent.
  expect(screen.getAllByText(/^(Joint|Savings|Not for goals)$/).map(({ props }) => props.children as string)).toEqual([
    'Savings',
    'Joint',
  ]);
  // Both buttons are reachable without opening the Joint row, because its panels lie outside the
  // expandable part.
  await userEvent.press(screen.getByRole('button', { name: 'Withdraw funds' }));
  await userEvent.press(screen.getByRole('button', { name: 'Reconcile account' }));
  await waitFor(() =>
    expect(opened).toMatchObject([
      { routeName: 'GoalAllocation', props: { toId: 'account:Joint', allowFilteringFromValues: true } },
      { routeName: 'GoalReconciliation', props: { accountId: 'Joint' } },
    ]),
  );
});

// The only goal is archived, so the accounts card appears solely because 200 of spending still
// waits to be reconciled.
test('tells what a goal has overspent, and of spending that waits when no goal is left', async () => {
  const overspent = [{ amount: -400, goal: { id: 'gifts', name: 'Gifts' } }];
  await renderTab(
    [{ ...GOAL, id: 'gifts', name: 'Gifts', priority: 1, archivedAt: '2026-05-02T10:00:00Z' }],
    [{ ...makeSummary('Joint', 700, { balanceNeedingReconciliation: 200 }), balancesByGoal: overspent }],
  );
  await userEvent.press(await screen.findByRole('button', { name: 'Goal accounts' }));
  await userEvent.press(screen.getByRole('button', { name: 'Details of Joint' }));
  expect(screen.getByText('Overspent by Gifts')).toBeOnTheScreen();
  // The stored amount is -400; the row negates it, as the label already says that it was
  // overspent.
  expect(screen.getByText('$400.00')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Reconcile account' })).toBeOnTheScreen();
});

// With neither goals nor accounts, the empty state is what offers the button.
test('offers to add a goal where there is none', async () => {
  const { opened } = await renderTab([]);
  await userEvent.press(await screen.findByRole('button', { name: 'Add a goal' }));
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'AddSavingsGoalSelect' }]));
});
