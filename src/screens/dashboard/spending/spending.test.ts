/*
 * Checks the date arithmetic and the running totals together, with the clock held at 4 March 2026.
 * The periods mostly come from getComparedPeriods rather than being written out, so a mistake
 * there also shows up in the tests of the totals.
 */
import { DateTime } from 'luxon';

import { findLatestDay, mergeSpending } from './runningTotals';
import { CashFlowTimeRange, getComparedPeriods } from './timeRanges';

const day = (date: string, sumExpense: number) => ({ groupBy: { day: date }, summary: { sumExpense } });

// Without an offset this is noon local time, so the date is 4 March in whatever zone the tests
// run.
beforeEach(() => jest.useFakeTimers({ now: new Date('2026-03-04T12:00:00') }));

// 4 March 2026 is a Wednesday, so its week runs from Monday the 2nd to Sunday the 8th. The average
// covers twelve whole months and ends before the current one.
test.each([
  ['ThisMonthVersusLastMonth', '2026-03-01', '2026-03-31', '2026-02-01', '2026-02-28'],
  ['ThisMonthVersusLastYear', '2026-03-01', '2026-03-31', '2025-03-01', '2025-03-31'],
  ['ThisMonthVersusAverageMonth', '2026-03-01', '2026-03-31', '2025-03-01', '2026-02-28'],
  ['ThisWeekVersusLastWeek', '2026-03-02', '2026-03-08', '2026-02-23', '2026-03-01'],
  ['ThisYearVersusLastYear', '2026-01-01', '2026-12-31', '2025-01-01', '2025-12-31'],
] as const)('%s', (name, start, end, previousStart, previousEnd) => {
  expect(getComparedPeriods(CashFlowTimeRange[name], DateTime.now())).toEqual({
    current: { startDate: start, endDate: end },
    previous: { startDate: previousStart, endDate: previousEnd },
  });
});

test('totals run on from day to day, and stop today and at the end of the month before', () => {
  const points = mergeSpending({
    current: [day('2026-03-01', -10.1), day('2026-03-03', -20.2), day('2026-03-04', 5)],
    previous: [day('2026-02-02', -40)],
    periods: getComparedPeriods(CashFlowTimeRange.ThisMonthVersusLastMonth),
    isAverage: false,
  });
  // Day 2 has no entry and carries 10.1 on; day 3 adds 20.2, and the 5 that came in on day 4
  // lowers 30.3 to 25.3.
  expect(points.map(({ balance }) => balance)).toEqual([10.1, 10.1, 30.3, 25.3, ...new Array(27).fill(undefined)]);
  // February has 28 days, so the last three of March's 31 points have nothing to compare with.
  expect(points.map(({ previousBalance }) => previousBalance)).toEqual([
    0,
    ...new Array(27).fill(40),
    undefined,
    undefined,
    undefined,
  ]);
});

test('the average month leaves out those without transactions, and short months keep their total', () => {
  const points = mergeSpending({
    current: [],
    previous: [day('2025-12-31', -100), day('2026-02-01', -50), day('2026-02-28', -50)],
    periods: getComparedPeriods(CashFlowTimeRange.ThisMonthVersusAverageMonth),
    isAverage: true,
  });
  // Two months have transactions, so sums are halved: day 1 is (0 + 50) / 2, day 28 is (0 + 100) /
  // 2, and day 31 is (100 + 100) / 2, since February's total is carried past its end.
  expect([1, 28, 31].map((number) => points[number - 1]?.previousBalance)).toEqual([25, 50, 100]);
});

test('what the title counts reaches to today, and to what is dated later', () => {
  expect(findLatestDay([day('2026-03-01', -10)])).toBe('2026-03-04');
  expect(findLatestDay([day('2026-03-05', -10), day('2026-03-01', -10)])).toBe('2026-03-05');
});
