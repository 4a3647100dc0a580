/*
 * Runs the summary and the list adapter over one small plan and compares sections, row order and
 * totals. `show` builds the data, computes the summary and hands it to the list adapter, and
 * `outline` cuts the resulting groups down to what the tests compare. The tests cover the list by
 * group, the flexible buckets, and the goals and debts.
 */
import {
  BudgetVariability,
  CategoryGroupType,
  Common_GetJointPlanningDataDocument,
  GoalStatus,
} from '../../generated/graphql';
import { answerDocument } from '../../mocks/answerDocument';
import { parseISODate } from '../dates';
import { rolloverDisplayBudgetAdapter } from './displayBudget';
import type { DisplayBudgetGroup } from './displayTypes';
import { makePlan } from './plan.fixtures';
import { budgetSummaryAdapter, findVariability, getExcessAmount, type BudgetFlags } from './summary';

const { INCOME, TRANSFER } = CategoryGroupType;
const { FIXED, FLEXIBLE, NON_MONTHLY } = BudgetVariability;

const month = '2026-03-01';
const date = parseISODate(month);

/**
 * The rows differ in what makes them count: Repairs has spending but no plan, Insurance only a
 * rollover type, Fun a plan for the group as a whole, and Ignored nothing but an excluded
 * category.
 */
const GROUPS = [
  { name: 'Pay', type: INCOME, categories: [{ name: 'Salary', planned: 3000.4, actual: 3000 }] },
  {
    name: 'Home',
    categories: [
      { name: 'Rent', planned: 1000, actual: 1000, variability: FIXED },
      { name: 'Repairs', actual: 42, variability: FIXED },
      { name: 'Insurance', rolloverType: 'non_monthly', variability: NON_MONTHLY },
    ],
  },
  {
    name: 'Fun',
    isWhole: true,
    planned: 200,
    actual: 90,
    categories: [
      { name: 'Games', actual: 80 },
      { name: 'Films', actual: 10, variability: FIXED },
    ],
  },
  {
    name: 'Food',
    categories: [
      { name: 'Groceries', planned: 400.2, actual: 100 },
      { name: 'Snacks', actual: 5 },
    ],
  },
  { name: 'Ignored', categories: [{ name: 'Refunds', excludeFromBudget: true }] },
  { name: 'Between accounts', type: TRANSFER, categories: [{ name: 'Transfer' }] },
];

/**
 * `flexible` does two jobs: it is the planned amount, and its mere presence turns flexible
 * budgeting on. The keys of `goals` are spread last, so they replace those of the plan.
 */
function show(options: BudgetFlags & { flexible?: number; goals?: object } = {}) {
  const { flexible, goals, ...flags } = options;
  const data = answerDocument(Common_GetJointPlanningDataDocument, {
    ...makePlan(GROUPS, { month, flexible }),
    ...goals,
  });
  // The summary has to come first, because the list adapter reads bucket totals from it. Both get
  // the same flags, so that they agree on what is counted.
  const summaryData = budgetSummaryAdapter({ data, date, ...flags });
  const isFlexBudgetingEnabled = flexible !== undefined;
  return {
    summaryData,
    ...rolloverDisplayBudgetAdapter({ data, date, summaryData, isFlexBudgetingEnabled, ...flags }),
  };
}

/**
 * Names stay in arrays, so a wrong order fails as well as a wrong split.
 */
const outline = (groups: readonly DisplayBudgetGroup[]) =>
  groups.map(({ name, budgetedAmounts, budgetedCategories, unbudgetedCategories }) => [
    name,
    budgetedAmounts.budgeted,
    budgetedCategories.map((item) => item.name),
    unbudgetedCategories.map((item) => item.name),
  ]);

// Insurance is listed as budgeted for its rollover type alone. Fun shows its own 200, yet Games
// and Films stay unbudgeted because neither has a plan of its own. The transfer group is in
// neither list.
test('a category budget lists the groups, and hides those in which nothing counts', () => {
  const { displayTypes, hiddenGroupsByType, summaryData } = show();

  expect(displayTypes.map(({ title }) => title)).toEqual(['Income', 'Expenses']);
  expect(outline(displayTypes.flatMap(({ displayGroups }) => displayGroups))).toEqual([
    ['Pay', 3000.4, ['Salary'], []],
    ['Home', 1000, ['Rent', 'Insurance'], ['Repairs']],
    ['Fun', 200, [], ['Games', 'Films']],
    ['Food', 400.2, ['Groceries'], ['Snacks']],
  ]);
  expect(hiddenGroupsByType.expense?.map(({ name }) => name)).toEqual(['Ignored']);
  // 3000.4 less 1600.2, which is rounded only here.
  expect(getExcessAmount(summaryData)).toBe(1400);
});

test('a flexible budget sorts the expenses into three buckets, the largest flexible spending first', () => {
  const { displayTypes, hiddenGroupsByType, summaryData } = show({ flexible: 500 });

  expect(outline(displayTypes[1]?.displayGroups ?? [])).toEqual([
    ['Fixed', 1000, ['Rent'], ['Repairs']],
    // A group that is budgeted as a whole brings all its categories, whatever their own bucket is.
    ['Flexible', 500, ['Groceries', 'Fun', 'Games', 'Films', 'Snacks'], ['Refunds']],
    ['Non-Monthly', 0, ['Insurance'], []],
  ]);
  // With buckets no group is hidden. Refunds, which was hidden with its group in the test above,
  // is now among the unbudgeted flexible rows.
  expect(hiddenGroupsByType).toEqual({});
  // 500 less 195 spent: Groceries 100, Fun 90 and Snacks 5. Games and Films are already inside
  // Fun's 90.
  expect(findVariability(summaryData, FLEXIBLE)?.remaining).toBe(305);
});

test('goals and debts are planned beside the expenses', () => {
  // The total is null, so the amount read for a goal is its `plannedAmount`.
  const goal = (name: string, planned: number, archivedAt: string | null = null, priority = 1) => ({
    savingsGoal: { id: name, name, priority, archivedAt, status: GoalStatus.ON_TRACK },
    monthlyAmounts: [{ month, totalPlannedAmount: null, plannedAmount: planned, totalActualAmount: 0 }],
  });
  const goals = {
    savingsGoalMonthlyBudgetAmounts: [
      goal('Boat', 10.4, null, 2),
      goal('House', 10.4),
      goal('Dropped this month', 10.4, '2026-03-20T10:00:00Z', 3),
      goal('Dropped before', 100, '2026-02-20T10:00:00Z', 4),
      goal('Later', 0, null, 5),
    ],
    debtPaydownMonthlyBudgetAmounts: [
      { id: 'loan', account: { displayName: 'Loan' }, monthlyAmounts: [{ month, plannedAmount: 50 }] },
    ],
  };
  const flags = { isSavingsGoalsEnabled: true, isDebtPaydownInBudgetEnabled: true };
  const { goalsSections, debtPaydownSections, summaryData } = show({ ...flags, goals });

  // Three goals of 10.4 make 31.2, in order of priority. The goal archived within the month still
  // counts, while the one archived before it adds neither a row nor its 100. Later has a plan of 0
  // and so lands among the unbudgeted.
  expect(outline(goalsSections)).toEqual([['Save up', 31.2, ['House', 'Boat', 'Dropped this month'], ['Later']]]);
  expect(outline(debtPaydownSections)).toEqual([['Pay down', 50, ['Loan'], []]]);
  // The last row is what is left over: 3000.4 less 1600.2, 31.2 and 50 is 1319.
  expect(summaryData.map(({ name, budgeted }) => [name, Math.round(budgeted)])).toEqual([
    ['Income', 3000],
    ['Expenses', 1600],
    // The sum is rounded, not each goal.
    ['Save up', 31],
    ['Pay down', 50],
    ['', 1319],
  ]);
  // Where goals aren't on, they aren't subtracted either.
  expect(getExcessAmount(show({ goals }).summaryData)).toBe(1400);
});
