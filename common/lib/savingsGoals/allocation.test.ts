/*
 * Checks the form that moves money between accounts and savings goals: the texts beside each
 * option, the validation messages and the suggested amounts. The `goal` and `account` helpers
 * build the options that these tests share, and each case changes only what it is about. The clock
 * is fixed for every test, because the form compares its date with today.
 */
import { ValidationError } from 'yup';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { goalAllocationValidationSchema } from './allocationForm';
import {
  getOptionSubtitle,
  getPlaceholder,
  withDynamicLabels,
  type AccountOption,
  type GoalOption,
} from './allocationOptions';
import { getQuickSelectIds, getQuickSelectOptions } from './allocationQuickSelect';

const { ERRORS } = SAVINGS_GOALS.GOAL_ALLOCATION;

/**
 * `netContribution` and `currentBalance` differ on purpose, so a test shows which one was used:
 * 1200 is what was saved in total, 500 is what can still be taken out.
 */
const goal = (values: Partial<GoalOption> = {}): GoalOption => ({
  type: 'goal',
  value: 'goal:trip',
  displayName: 'Trip',
  currentBalance: 500,
  netContribution: 1200,
  isArchived: false,
  ...values,
});

/**
 * Leaving out `heldForTrip` gives an account with no entry for the goal, which is not the same as
 * an entry of 0. Only the id of the nested account is filled in, hence the cast.
 */
const account = (currentBalance: number, heldForTrip?: number): AccountOption => ({
  type: 'account',
  value: 'account:savings',
  displayName: 'Savings',
  account: { id: 'savings' } as AccountOption['account'],
  currentBalance,
  balancesByGoal: heldForTrip === undefined ? {} : { trip: { amount: heldForTrip } },
});

// Months count from 0, so this is the 15th of March: the 16th is in the future, and "Mar" is the
// month in the budget label.
beforeEach(() => jest.useFakeTimers({ now: new Date(2025, 2, 15) }));
afterEach(() => jest.useRealTimers());

// "Left to save" is the target less the net contribution, 1000 - 1200 = -200, and may be negative,
// while a negative account balance shows as $0.00. An entry for the source goal replaces the
// account's own balance even when it is 0; for "car", which has no entry, the 90 is shown.
test.each([
  // subtitle, option, list, in the field itself, goal that the money comes from
  ['$1,200.00 total saved', goal({ targetAmount: 1000 }), 'from', false, null],
  ['$1,200.00 total saved', goal(), 'to', false, null],
  ['-$200.00 left to save', goal({ targetAmount: 1000 }), 'to', false, null],
  ['$0.00 available', account(-40), 'from', false, null],
  ['$0.00 available to contribute', account(-40), 'from', true, null],
  ['$0.00 available', account(90, 0), 'to', false, 'trip'],
  ['$300.00 available to withdraw', account(90, 300), 'to', true, 'trip'],
  ['$90.00 available', account(90, 300), 'to', false, 'car'],
] as const)('the subtitle is "%s"', (subtitle, option, listType, isSelected, fromGoalId) => {
  expect(getOptionSubtitle({ option, listType, isSelected, fromGoalId })).toBe(subtitle);
});

test('labels the options of groups too, and each side asks for what the other is not', () => {
  const [group] = withDynamicLabels([{ label: 'Accounts', options: [account(90, 300)] }], {
    listType: 'to',
    fromGoalId: 'trip',
  });
  expect(group?.options[0]?.label).toBe('$300.00 available');
  expect([getPlaceholder('goal', 'to'), getPlaceholder('account', 'to'), getPlaceholder('goal', 'from')]).toEqual([
    'Select account',
    'Select goal',
    'Select account or goal',
  ]);
});

// A limit itself is allowed, only more than it fails. For 550 the account's share of 600 is
// enough, so the goal's balance of 500 is what stops it. An account without an entry for the goal
// sets no limit of its own, so 500 passes.
test.each([
  // message, what differs from a withdrawal of $300 from a goal with $500, $300 of it in the account
  [null, {}],
  [ERRORS.AMOUNT_TOO_LARGE_FOR_ALLOCATION, { amount: 300.01 }],
  [ERRORS.AMOUNT_TOO_LARGE_FOR_GOAL, { amount: 550, to: account(0, 600) }],
  [null, { amount: 500, to: account(0) }],
  [ERRORS.AMOUNT_TOO_LARGE_FOR_ACCOUNT, { amount: 90.01, from: account(90), to: goal() }],
  [ERRORS.AMOUNT_TOO_LARGE_FOR_ACCOUNT, { amount: 1, from: account(-40), to: goal() }],
  [ERRORS.GOAL_ARCHIVED, { amount: 1, from: account(90), to: goal({ isArchived: true }) }],
  [ERRORS.AMOUNT_REQUIRED, { amount: 0.005 }],
  [ERRORS.AMOUNT_REQUIRED, { amount: undefined }],
  [ERRORS.FROM_REQUIRED, { from: undefined }],
  [ERRORS.TO_REQUIRED, { to: undefined }],
  [ERRORS.DATE_REQUIRED, { date: undefined }],
  [ERRORS.DATE_IN_FUTURE, { date: '2025-03-16' }],
])('says "%s" to %j', (message, changes) => {
  // Valid as it stands. A change to undefined still overrides its field, which is how the missing
  // values are tested.
  const values = { from: goal(), to: account(0, 300), amount: 300, date: '2025-03-15', includeInBudget: true };
  let error: unknown = null;
  try {
    goalAllocationValidationSchema.validateSync({ ...values, ...changes });
  } catch (caught) {
    // Any other error is kept whole, so a crash in the schema can't pass for an expected message.
    error = caught instanceof ValidationError ? caught.message : caught;
  }
  expect(error).toBe(message);
});

// Left to save is 1000 - 400 = 600. With 100 available, both 150 and 600 exceed it and are left
// out. A remaining budget of 0, a missing target and a negative balance each give no suggestion.
test.each([
  // available, still to come, target, suggestions
  [100, 150, 1000, { 'Total available': 100 }],
  [700, 150, 1000, { 'Remaining Mar budget': 150, 'Left to save': 600, 'Total available': 700 }],
  [700, 0, null, { 'Total available': 700 }],
  [-5, 150, 1000, {}],
])('with $%d available suggests amounts that the account covers', (available, remaining, target, amounts) => {
  const options = getQuickSelectOptions({
    goal: { netContribution: 400, targetAmount: target, currentMonthRemainingBudgetAmount: remaining },
    account: { availableBalanceForGoalsUnmemoized: available },
  });
  expect(Object.fromEntries(options.map(({ label, amount }) => [label, amount]))).toEqual(amounts);
});

test('suggests amounts only for money that goes into a goal', () => {
  expect(getQuickSelectIds({ from: account(9), to: goal() })).toEqual({ accountId: 'savings', goalId: 'trip' });
  expect(getQuickSelectIds({ from: goal(), to: account(9) })).toBeNull();
});
