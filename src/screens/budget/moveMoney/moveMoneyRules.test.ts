/*
 * Checks the pure rules of a move: the proposal, the amount that is sent, the alerts and field
 * messages, the mutation input and the planned amounts that follow. Small builders make display
 * budgets with one expense section, and the tests convert these the way the sheet does. Simple
 * cases use a plain budget built from a map of ids to what is left, while `FLEX_BUDGET` covers
 * buckets and groups budgeted as a whole.
 */
import { BudgetTimeframeInput, BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import type { DisplayBudget, DisplayBudgetGroup, DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { parseISODate } from '@common/lib/dates';
import {
  buildMoveMoneyMutationInput,
  calculateMoveMoneyOptimisticUpdates,
  completeAmount,
  convertDisplayBudgetToCalculableBudget,
  getAvailableAmount,
  getFlexCategoryIdsFromDisplayBudget,
  getInitialFormValues,
  validateMoveMoneyForm,
  validateValues,
} from './moveMoneyRules';

const { EXPENSE } = CategoryGroupType;
const { FIXED, FLEXIBLE } = BudgetVariability;

/**
 * Each item has 100 planned unless `more` replaces its amounts. The last test counts on that.
 */
const item = (id: string, available: number, more: Partial<DisplayBudgetItem> = {}): DisplayBudgetItem => ({
  id,
  name: id,
  itemType: 'category',
  groupId: 'group',
  groupType: EXPENSE,
  amounts: { available, budgeted: 100 },
  ...more,
});

/**
 * Starts out empty and without group-level budgeting, so a plain group is not itself offered in a
 * proposal.
 */
const group = (id: string, more: Partial<DisplayBudgetGroup>): DisplayBudgetGroup => ({
  id,
  type: EXPENSE,
  name: id,
  budgetedAmounts: { available: 0 },
  budgetedCategories: [],
  unbudgetedCategories: [],
  ...more,
});

const budgetOf = (...displayGroups: DisplayBudgetGroup[]): DisplayBudget => ({
  startDate: '2024-03-01',
  displayTypes: [{ title: 'Expenses', type: EXPENSE, displayGroups }],
  hiddenGroupsByType: {},
  goalsSections: [],
  debtPaydownSections: [],
});

/**
 * Puts one category per entry into a single group, in the order of the keys, which decides between
 * equals.
 */
const calculable = (amounts: Record<string, number>) =>
  convertDisplayBudgetToCalculableBudget(
    budgetOf(group('group', { budgetedCategories: Object.entries(amounts).map(([id, left]) => item(id, left)) })),
    false,
  );

/** The buckets of a flexible budget, with a group that is budgeted as a whole among the fixed expenses. */
const FLEX_BUDGET = budgetOf(
  group('fixed', {
    budgetVariability: FIXED,
    budgetedCategories: [
      item('rent', 10, { budgetVariability: FIXED }),
      item('car', 80, { itemType: 'category_group', groupLevelBudgetingEnabled: true, budgetVariability: FIXED }),
    ],
  }),
  group('flexible', {
    budgetVariability: FLEXIBLE,
    budgetedAmounts: { available: 300, budgeted: 500 },
    budgetedCategories: [
      item('groceries', 900, { budgetVariability: FLEXIBLE }),
      item('hobbies', 950, {
        itemType: 'category_group',
        groupLevelBudgetingEnabled: true,
        budgetVariability: FLEXIBLE,
      }),
    ],
    unbudgetedCategories: [item('toys', 0, { budgetVariability: FLEXIBLE })],
  }),
);

test.each([
  // what is left by budget, the pressed one, the proposal
  [{ a: 80.6, b: -30.2 }, 'a', ['a', 'b', 30]],
  [{ a: -45.5, b: 100.25 }, 'a', ['b', 'a', 45]],
  [{ a: 0.3, b: 12.75 }, 'a', ['b', 'a', 12.75]],
  [{ a: 20, b: 50 }, 'a', ['b', 'a', 0]],
  [{ a: -5, b: -20 }, 'a', [undefined, 'a', 5]],
  [{ a: -10, b: 40, c: 40 }, 'a', ['b', 'a', 10]],
])('with %j left, a press on %s proposes %j', (amounts, pressed, [from, to, amount]) => {
  // In the first row 80.6 counts as 80 and b lacks 30.2, so 30 moves. In the third, 0.3 counts as
  // nothing left, and b's whole 12.75 is proposed. In the fifth, a is itself the budget with the
  // most left, so there is no source to name. In the last, b and c tie and the first one wins.
  expect(getInitialFormValues(calculable(amounts), pressed, EXPENSE, false)).toEqual({
    fromCategoryId: from,
    toCategoryId: to,
    amount,
  });
});

test('a flexible budget offers its bucket and whole groups, but no flexible category', () => {
  const budget = convertDisplayBudgetToCalculableBudget(FLEX_BUDGET, true);
  // Groceries with 900 and hobbies with 950 would beat the bucket's 300 if flexible categories
  // were candidates. Rent has the least left, so it becomes the target although it isn't
  // overspent.
  expect(getInitialFormValues(budget, 'rent', EXPENSE, false, true)).toMatchObject({ fromCategoryId: 'flexible' });
  expect(getFlexCategoryIdsFromDisplayBudget(FLEX_BUDGET)).toEqual(['groceries', 'hobbies', 'toys']);
  // Without a second budget there is nothing to suggest, whatever the first has left.
  expect(getAvailableAmount(budget, EXPENSE, 'car', undefined)).toBe(0);
});

// The alert and the field message differ on purpose in some rows. A missing target or two equal
// sides raise an alert but leave the amount without a message, and for 49.50 the alert names $49
// while the field names $49.50.
test.each([
  // values, the first alert, the amount's message
  [{ toCategoryId: 'b', amount: 5 }, /transfer from/, /"From" category has a balance/],
  [{ fromCategoryId: 'a', amount: 5 }, /transfer to/, undefined],
  [{ fromCategoryId: 'a', toCategoryId: 'b', amount: 0 }, /greater than 0/, /greater than \$0/],
  [{ fromCategoryId: 'a', toCategoryId: 'a', amount: 5 }, /must be different/, undefined],
  [{ fromCategoryId: 'a', toCategoryId: 'b', amount: 50 }, /\(\$50\).*the \$49 remaining/, /equal to \$49\.50\./],
  [{ fromCategoryId: 'a', toCategoryId: 'b', amount: 49 }, undefined, undefined],
])('%j is checked before it is sent', (values, alert, amountMessage) => {
  const budget = calculable({ a: 49.5, b: -10 });
  const matching = (pattern?: RegExp) => (pattern ? expect.stringMatching(pattern) : undefined) as string | undefined;
  expect(validateValues(values, budget)?.message).toEqual(matching(alert));
  expect(validateMoveMoneyForm(values, budget).amount).toEqual(matching(amountMessage));
});

// A typed 13 equals 12.67 as shown and moves 12.67, and a typed 12 likewise moves the full 12.30.
// A 14 matches nothing and stays, as does an amount typed against an overspent budget.
test.each([
  [12.67, 13, 12.67],
  [12.67, 14, 14],
  [12.3, 12, 12.3],
  [-3.2, 5, 5],
])('of $%d that are left, a typed %d moves %d', (left, typed, moved) => {
  const values = { fromCategoryId: 'a', toCategoryId: 'b', amount: typed };
  expect(completeAmount(values, calculable({ a: left, b: -20 })).amount).toBe(moved);
});

test('each side of a move is named by its kind, and both plans follow', () => {
  const budget = convertDisplayBudgetToCalculableBudget(FLEX_BUDGET, true);
  const move = { timeframe: BudgetTimeframeInput.MONTH, amount: 25, startDate: '2024-03-01' };
  const build = (fromCategoryId: string, toCategoryId: string) =>
    buildMoveMoneyMutationInput({ ...move, fromCategoryId, toCategoryId, budget });

  // The bucket is sent as a target without an id, and car as a group, because its item stands for
  // a group that is budgeted as a whole.
  expect(build('flexible', 'car')).toEqual({ ...move, fromBudgetTarget: 'flex_expense', toCategoryGroupId: 'car' });
  // The bucket's side has no id to look up, so neither side gets an update.
  expect(calculateMoveMoneyOptimisticUpdates(build('flexible', 'rent'), FLEX_BUDGET, EXPENSE)).toBeUndefined();

  const shared = { isGroup: false, applyToFuture: false, startDate: parseISODate('2024-03-01') };
  // Both start from the 100 that `item` plans, so moving 25 gives 75 and 125.
  expect(calculateMoveMoneyOptimisticUpdates(build('rent', 'groceries'), FLEX_BUDGET, EXPENSE)).toEqual({
    fromUpdate: { ...shared, id: 'rent', amount: 75 },
    toUpdate: { ...shared, id: 'groceries', amount: 125 },
  });
});
