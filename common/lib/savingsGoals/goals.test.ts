/*
 * Pins the edge cases of the savings goal calculations: rounding near a full target, status
 * display, summary stats, cent-exact availability, the monthly amount needed and the order of
 * archived goals. Most cases are tables of inputs and expected results. Only the monthly plan
 * depends on today's date, so that test sets a fake clock.
 */
import { GoalStatus } from '@common/generated/graphql';
import {
  calculateAvailableToContribute,
  getAccountAllocationState,
  getSavingsGoalProgressPercent,
  getSavingsGoalSummaryStats,
} from './amounts';
import { partitionSavingsGoals } from './goalLists';
import { getMinimumMonthlyContribution } from './monthlyPlan';
import { getSavingsGoalStatusInfo } from './statusInfo';

// Puts the real clock back even when a test fails, so the fixed date can't leak into later tests.
afterEach(() => jest.useRealTimers());

// 0.99999 still reads 100, because two decimals round 99.999 up.
test.each([
  [0.994, 99],
  [0.996, 99.6],
  [0.99999, 100],
  [1.2, 120],
  [undefined, 0],
])('the progress %d reads %d%%', (progress, percent) => {
  expect(getSavingsGoalProgressPercent({ progress })).toBe(percent);
});

// Being archived wins over a completed status, and a retirement goal shows its pill only with
// growth rates on. Each row lists just the fields it cares about, as `toMatchObject` ignores the
// rest.
test.each([
  // goal, growth rates, what shows
  [{ archivedAt: '2026-01-01', status: GoalStatus.COMPLETED }, true, { label: 'Archived', isComplete: false }],
  [{ type: 'retirement', status: GoalStatus.AT_RISK }, false, { shouldShowPill: false }],
  [{ type: 'retirement', status: GoalStatus.AT_RISK }, true, { label: 'At risk', shouldShowPill: true }],
  [{ type: 'car', status: null }, true, { shouldShowPill: false, progressColor: 'progress.success' }],
  [{ type: 'car', status: GoalStatus.COMPLETED }, false, { isComplete: true, icon: 'check' }],
])('the status of %j with growth rates %s', (goal, isGrowthRatesEnabled, info) => {
  expect(getSavingsGoalStatusInfo(goal, { isGrowthRatesEnabled })).toMatchObject(info);
});

test('the summary of a goal that has passed its target and was spent from', () => {
  const goal = { targetAmount: 500, netContribution: 650, currentBalance: 450 };
  // The null entry must add nothing to the sum: -150 and -50 give 200 spent.
  const allocationAmountsByAccount = [{ spendingAmount: -150 }, { spendingAmount: -50 }, null];
  expect(getSavingsGoalSummaryStats({ ...goal, allocationAmountsByAccount })).toEqual({
    totalSaved: 650,
    totalSpent: 200,
    leftToSave: 0,
    availableToSpend: 450,
  });
  expect(getSavingsGoalSummaryStats({ ...goal, targetAmount: null }).leftToSave).toBeUndefined();
});

test('what an account has left leaves out the goals in question, and is exact to the cent', () => {
  const allocations = [
    { goal: { id: 'a' }, amount: 0.1 },
    { goal: { id: 'b' }, amount: 0.2 },
    { goal: null, amount: null },
  ];
  expect(calculateAvailableToContribute(1, allocations, 'b', 0.5)).toBe(0.4);
  // In floating point 0.1 + 0.2 slightly exceeds 0.3, so without rounding this would not be
  // exactly 0.
  expect(calculateAvailableToContribute(0.3, allocations, [])).toBe(0);
  expect([0.004, -0.006].map(getAccountAllocationState)).toEqual(['no-funds', 'over-allocated']);
});

// From May 1 to the end of December is about 245 days, or 8 months of 30 days, so 1000 / 8 = 125.
// With something paid in May the count starts in June: 7 months, and 142.86 is rounded up to 143.
// A date in April leaves no months, hence undefined.
test.each([
  // paid this month, saved, target date, needed each month
  [0, 0, '2026-12-31', 125],
  [50, 0, '2026-12-31', 143],
  [0, 1000, '2026-12-31', 0],
  [0, 0, '2026-04-30', undefined],
  [0, 0, null, undefined],
])('in May, %d paid and %d saved of 1000 by %s need %d a month', (paid, saved, targetDate, needed) => {
  // Months count from zero, so 4 is May. The clock must be set before the call, which reads the
  // current date.
  jest.useFakeTimers({ now: new Date(2026, 4, 15) });
  const goal = {
    targetAmount: 1000,
    targetDate,
    currentMonthActualBudgetAmount: paid,
    netContributionWithoutSpending: saved,
  };
  expect(getMinimumMonthlyContribution(goal)).toBe(needed);
});

test('archived goals come apart, the latest first', () => {
  const [active, march, may] = [{ archivedAt: null }, { archivedAt: '2024-03-01' }, { archivedAt: '2024-05-01' }];
  expect(partitionSavingsGoals([march, active, may])).toEqual({ activeGoals: [active], archivedGoals: [may, march] });
});
