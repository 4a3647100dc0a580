/*
 * Tests how a budget line is chosen, which lines are offered, and how the figures are shown. The
 * plans come from `makePlan`, where a category's id is its name, so the cases can name lines
 * directly. Two plans with the same groups, one of them with a flexible budget of 600, show how
 * the default differs between the systems.
 */
import {
  BudgetVariability,
  CategoryGroupType,
  Common_GetJointPlanningDataDocument,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '@common/generated/graphql';
import { makePlan } from '@common/lib/budget/plan.fixtures';
import { answer, createTestApp } from '@test/renderWithApp';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { getAvailableCategoriesForWidget, getBudgetWidgetData } from './budgetData';
import { chooseBudgetLine, DEFAULT_BUDGET_WIDGET_DATA, FLEX_BUDGET_CATEGORY_ID } from './budgetLines';

/**
 * Gifts and Car have the larger plans, but one is excluded and the other is budgeted as a whole
 * group, and Salary is income. That leaves Rent, with 1200, as the largest expense.
 */
const GROUPS = [
  {
    name: 'Home',
    categories: [
      { name: 'Garden', planned: 40 },
      { name: 'Rent', planned: 1200 },
      { name: 'Gifts', planned: 5000, excludeFromBudget: true },
      { name: 'Cinema' },
    ],
  },
  { name: 'Car', isWhole: true, planned: 9000, categories: [{ name: 'Fuel' }] },
  { name: 'Pay', type: CategoryGroupType.INCOME, categories: [{ name: 'Salary', planned: 4000 }] },
];
const byCategory = makePlan(GROUPS);
const withFlexBudget = makePlan(GROUPS, { flexible: 600 });

// An id that isn't found leads to the flexible budget where there is one, and otherwise to the
// largest expense. A plan without categories gives the empty error data.
test.each([
  // the budget, the choice, the line
  [byCategory, 'Garden', 'Garden'],
  [byCategory, 'Salary', 'Salary'],
  [byCategory, '', 'Rent'],
  [byCategory, 'Gifts', 'Rent'],
  [byCategory, FLEX_BUDGET_CATEGORY_ID, 'Rent'],
  [withFlexBudget, '', FLEX_BUDGET_CATEGORY_ID],
  [withFlexBudget, 'Gone', FLEX_BUDGET_CATEGORY_ID],
  [withFlexBudget, 'Rent', 'Rent'],
  [makePlan([]), '', ''],
])('of %#, "%s" shows "%s"', (data, choice, line) => {
  expect(chooseBudgetLine(data as PlanningData, choice).categoryId).toBe(line);
});

// Groceries has no plan: beside a flexible budget of 600 it shows that one, and without it keeps
// its own line with a plan of 0.
test.each([
  // A category without a budget of its own shows what it counts against.
  [byCategory, 'Fuel', 'Car', 9000],
  [makePlan(GROUPS, { flexible: 600 }), 'Fuel', 'Car', 9000],
  [
    makePlan([{ name: 'Food', categories: [{ name: 'Groceries', actual: 140 }] }], { flexible: 600 }),
    'Groceries',
    'Flexible',
    600,
  ],
  [makePlan([{ name: 'Food', categories: [{ name: 'Groceries', actual: 140 }] }]), 'Groceries', 'Groceries', 0],
])('of %#, "%s" shows the budget "%s"', (data, choice, name, planned) => {
  const line = chooseBudgetLine(data as PlanningData, choice);
  expect([line.categoryName, line.plannedCashFlowAmount]).toEqual([name, planned]);
});

// Fuel is missing because Car is budgeted as a group, Gifts because it is excluded, and Cinema
// because it counts against the flexible budget. Income comes first, although Home is listed
// before Pay.
test('the flexible budget, then the categories that have a budget of their own can be chosen', async () => {
  await createTestApp({ answers: [answer(Common_GetJointPlanningDataDocument, withFlexBudget)] });
  const { options } = await getAvailableCategoriesForWidget();
  expect(options.map(({ title, options: lines }) => [title, ...lines.map(({ value }) => value)])).toEqual([
    ['Flexible budget', FLEX_BUDGET_CATEGORY_ID],
    ['Pay', 'Salary'],
    ['Home', 'Garden', 'Rent'],
  ]);
});

const { success, danger, info, secondary } = AndroidWidgetTheme.variables.color.content;
const { INCOME, EXPENSE } = CategoryGroupType;

// The second case has 0.4 left, which is shown as 0 and coloured as such. Its plan of 0 leaves the
// ring empty in spite of the 40 that were spent.
test.each([
  // type, planned, actual, remaining; as shown: remaining, its colour, the ring and its colour
  [EXPENSE, 500, 650, -150, -150, danger, 1, danger],
  [EXPENSE, 0, 40, 0.4, 0, secondary, 0, success],
  [BudgetVariability.FLEXIBLE, 200, 50, 150.6, 151, success, 0.25, success],
  [INCOME, 100, 120, -20, 0, secondary, 1, success],
  ['savings' as const, 100, 50, 50, 50, info, 0.5, info],
])('%s of %d with %d used and %d left', async (type, planned, actual, left, ...shown) => {
  // `getBudgetWidgetData` reads the login from the app's store, so the app has to exist before the
  // call.
  await createTestApp();
  const line = { ...DEFAULT_BUDGET_WIDGET_DATA, categoryName: 'Line', type };
  const { variables } = AndroidWidgetTheme;
  const budgetWidgetProps = { ...line, plannedCashFlowAmount: planned, actualAmount: actual, remainingAmount: left };
  const values = getBudgetWidgetData({ budgetWidgetProps, variables });
  expect([values.remainingAmount, values.remainingColor, values.progress, values.progressColor]).toEqual(shown);
  // Makes sure that the ring's values were worked out and aren't those of the placeholder, whose
  // 0.5 equals the last case.
  expect(values.showPlaceholder).toBe(false);
});
