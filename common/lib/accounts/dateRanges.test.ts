/*
 * Pins the chart ranges to a fixed clock and checks their first days, which of them are offered,
 * how points are cut and how debt is shown.
 */
import {
  getAvailableTimePeriodsForDateRanges,
  getDateRanges,
  getRangeStartDate,
  getSnapshotDataForSnapshotGraph,
  getSnapshotDataForTimePeriod,
} from './dateRanges';

// Month 4 is May, so today is 31 May 2024. A month end in a leap year makes subtraction clamp: one
// month back is 30 April, three are 29 February.
beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 4, 31, 12) }));
afterEach(() => jest.useRealTimers());

const pointsOn = (...dates: string[]) => dates.map((date) => ({ date, balance: 1 }));

test('each range begins on the day that its name promises', () => {
  const starts = getDateRanges().map(({ display, duration }) => [display, getRangeStartDate(duration)]);
  expect(Object.fromEntries(starts)).toMatchObject({
    '1M': '2024-04-30',
    '3M': '2024-02-29',
    YTD: '2024-01-01',
    '1Y': '2023-05-31',
  });
});

test('a year to date that was chosen yesterday still begins with the year', () => {
  const chosen = getDateRanges().filter(({ display }) => display === 'YTD');
  // 1 June is day 153, so 152 days go back to 1 January. The 151 days of 31 May would end on 2
  // January.
  jest.setSystemTime(new Date(2024, 5, 1));
  expect(chosen.map(({ duration }) => getRangeStartDate(duration))).toEqual(['2024-01-01']);
});

test.each([
  [[], ['1M']],
  [['2024-05-30'], ['1M']],
  [
    ['2024-01-01', '2024-05-31'],
    ['1M', '3M', 'YTD'],
  ],
])('points on %j are offered %j', (dates, expected) => {
  // Points from 1 January reach YTD but not 6M, which begins on 30 November 2023.
  const offered = getAvailableTimePeriodsForDateRanges(getDateRanges())(pointsOn(...dates));
  expect(offered.map(({ display }) => display)).toEqual(expected);
});

test('a period keeps its first day', () => {
  const { data } = getSnapshotDataForTimePeriod({ months: 1 }, pointsOn('2024-04-29', '2024-04-30'));
  expect(data).toEqual(pointsOn('2024-04-30'));
});

test("a liability's chart shows what is owed", () => {
  const snapshots = [
    { date: '2024-05-30', balance: 0 },
    { date: '2024-05-31', balance: -250 },
  ];
  const { data, displayBalance } = getSnapshotDataForSnapshotGraph(snapshots, false);
  // `toEqual` tells 0 from -0, so this also catches a balance that is merely negated.
  expect(data.map(({ balance }) => balance)).toEqual([0, 250]);
  expect(displayBalance).toBe(250);
  expect(getSnapshotDataForSnapshotGraph(snapshots, true).displayBalance).toBe(-250);
});
