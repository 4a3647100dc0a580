/*
 * Checks the goal helpers with small tables of inputs and expected results. GOALS serves both the
 * account filter and the unfinished-setup test, while one list of two months runs through the
 * chart data, the remaining plan and the padding in turn. The last two tables cover the splitting
 * of amounts, first alone and then added to existing ones.
 */
import {
  addEvenly,
  ensureMinimumMonthlyContributionSummaries,
  filterGoalsByAccountIds,
  getGraphDataFromMonthlyContributionSummaries,
  getIncompleteGoalSetupLabel,
  getRemainingPlannedContributionsForCurrentMonthGoal,
  isGoalSetupIncomplete,
  splitEvenly,
} from './earlierGoals';

// The whole name has to match, in upper or lower case: "Emergency" is only part of "emergency
// fund" and gets the general label.
test.each([
  ['Emergency Fund', 'Assign savings accounts'],
  ['AUTO LOAN', 'Assign loan accounts'],
  ['Emergency', 'Assign accounts'],
  ['', 'Assign accounts'],
])('a goal made from %j without accounts says %s', (defaultName, label) => {
  expect(getIncompleteGoalSetupLabel(defaultName)).toBe(label);
});

const goal = (id: string, accountIds: string[], archivedAt?: string) => ({
  id,
  archivedAt,
  accountAllocations: accountIds.map((accountId) => ({ account: { id: accountId } })),
});
/**
 * "old" uses account "a" but is archived, so the filter has to leave it out even when asked for
 * "a".
 */
const GOALS = [goal('both', ['a', 'b']), goal('first', ['a']), goal('none', []), goal('old', ['a'], '2025-01-01')];

test.each([
  [[], ['both', 'first', 'none']],
  [['a'], ['both', 'first']],
  [['a', 'b'], ['both']],
])('of the accounts %j the goals are %j', (accountIds, ids) => {
  expect(filterGoalsByAccountIds(GOALS, accountIds).map(({ id }) => id)).toEqual(ids);
});

test('a goal is unfinished without accounts, unless its archive took them', () => {
  expect(GOALS.map(isGoalSetupIncomplete)).toEqual([false, false, true, false]);
  expect(isGoalSetupIncomplete({ archivedAt: '2025-01-01', accountAllocations: [] })).toBe(false);
});

test('the bars of the months begin with the latest, and both ends of their range are positive', () => {
  const summaries = [
    { month: '2025-02-01', sumCredit: 100, sumDebit: 0 },
    { month: '2025-03-01', sumCredit: 400, sumDebit: -250, plannedAmount: 500 },
  ];
  const { sections, range } = getGraphDataFromMonthlyContributionSummaries(summaries);
  expect(range).toEqual([250, 400]);
  expect(sections[0]?.data.map(({ label, sumDebit }) => [label, sumDebit])).toEqual([
    ['Mar', 250],
    ['Feb', 0],
  ]);
  // The last summary passed in is March, so 500 planned less 400 credited leaves 100.
  expect(getRemainingPlannedContributionsForCurrentMonthGoal({ monthlyContributionSummaries: summaries })).toBe(100);
  const filled = ensureMinimumMonthlyContributionSummaries(summaries, 4);
  expect(filled.map(({ month }) => month).slice(2)).toEqual(['2025-04-01', '2025-05-01']);
});

test.each([
  [100, 3, [33.34, 33.33, 33.33]],
  [-0.05, 2, [-0.03, -0.02]],
  [10, 1, [10]],
])('%d among %d goals is %j', (amount, count, shares) => {
  expect(splitEvenly(amount, count)).toEqual(shares);
});

// In the second row each amount first owes 100. The 10 can give only 10, so the missing 90 comes
// from the other: 990 - 100 - 90 = 800. In the third, 20 of the 50 finds nothing left to take
// from.
test.each([
  [[100, 100], 60.01, [130.01, 130]],
  [[10, 990], -200, [0, 800]],
  [[10, 20], -50, [0, 0]],
  [[], 5, []],
])('%j and %d in equal parts make %j', (amounts, amount, sums) => {
  expect(addEvenly(amounts, amount)).toEqual(sums);
});
