/*
 * Checks the credit score rules without rendering anything: bands, trends, gaps, overdue scores,
 * the split by member, and the points and bounds of the chart. Small builders make the snapshots,
 * and most cases that depend on the current day pass in a fixed one. The sample scores are the
 * exception, being dated back from today.
 */
import { DateTime } from 'luxon';
import { getChartData } from './chartData';
import { getScoreBounds } from './chartOption';
import { categorizeScore } from './scoreBands';
import { FAKE_CREDIT_SCORE_USER, getFakeCreditScoreSnapshots, SAMPLE_CREDIT_SCORES } from './sampleScores';
import {
  getLatestTrend,
  getSnapshotSegments,
  isLatestSnapshotSignificantlyOverdue,
  partitionSnapshotData,
  shouldHideScoreShiftForLargeGap,
  type CreditScoreSnapshot,
} from './snapshots';

const day = (isoDate: string) => DateTime.fromISO(isoDate);

/**
 * Passing null for the score keeps it null, since a default replaces undefined alone.
 */
const snapshot = (reportedDate: string | null, score: number | null = 700, id = 'me'): CreditScoreSnapshot => ({
  __typename: 'CreditScoreSnapshot',
  reportedDate,
  score,
  user: { __typename: 'User', id },
});

/** One on the 15th of each month, the last of them in the given one. */
const monthly = (lastMonth: string, count: number) =>
  Array.from({ length: count }, (_, months) => snapshot(day(`${lastMonth}-15`).minus({ months }).toISODate()));

// Takes scores from both sides of each bound, such as 579 and 580. At 250 the two functions part:
// the band is poor, yet no segment is found.
test.each([
  [250, 'poor', undefined],
  [300, 'poor', 'Poor'],
  [579, 'poor', 'Poor'],
  [580, 'fair', 'Fair'],
  [669, 'fair', 'Fair'],
  [670, 'good', 'Good'],
  [739, 'good', 'Good'],
  [740, 'great', 'Great'],
  [799, 'great', 'Great'],
  [800, 'excellent', 'Excellent'],
  [900, 'excellent', 'Excellent'],
  [null, null, undefined],
])('a score of %p is in the band %p', (score, key, label) => {
  expect(categorizeScore(score)).toBe(key);
  expect(getSnapshotSegments([snapshot('2026-01-01', score)])[0]?.segment?.label).toBe(label);
});

test('the latest change is that since the snapshot before, whatever their order', () => {
  const scores = [
    snapshot('2026-01-05', 700),
    snapshot(null, 1),
    snapshot('2026-03-05', 712),
    snapshot('2026-02-05', 720),
  ];
  // The undated snapshot sorts last, so March is compared with February: 712 - 720 = -8. January
  // alone has nothing before it, hence no change.
  expect(getLatestTrend(scores)).toEqual({ diff: -8, end: 'Mar 5' });
  expect(getLatestTrend(scores.slice(0, 1))).toEqual({ diff: undefined, end: 'Jan 5' });
});

// From 1 January, 2 March is still near enough and 3 March is too far. With one snapshot, or one
// date missing, no gap can be measured and nothing is hidden.
test.each([
  [['2026-03-02', '2026-01-01'], false],
  [['2026-03-03', '2026-01-01'], true],
  [['2026-03-03'], false],
  [['2026-03-03', null], false],
])('of snapshots from %j, the change is hidden: %p', (dates, isHidden) => {
  expect(shouldHideScoreShiftForLargeGap(dates.map((date) => snapshot(date)))).toBe(isHidden);
});

// 15 March plus a month and three days is midnight on 18 April, and one second later the score is
// overdue. Luxon cuts 31 January plus a month to the end of February, so both the common year and
// the leap year come to 3 March.
test.each([
  ['2026-03-15', '2026-04-18T00:00:00', false],
  ['2026-03-15', '2026-04-18T00:00:01', true],
  ['2026-01-31', '2026-03-03T00:00:00', false],
  ['2026-01-31', '2026-03-03T00:00:01', true],
  ['2028-01-31', '2028-03-03T00:00:01', true],
  [null, '2026-03-03', false],
])('a latest score of %s is overdue at %s: %p', (date, now, isOverdue) => {
  expect(isLatestSnapshotSignificantlyOverdue([snapshot(date)], day(now))).toBe(isOverdue);
});

test('everybody but oneself has an entry, and whoever is not of the household comes last', () => {
  const users = ['sam', 'me', 'kim'].map((id) => ({ ...FAKE_CREDIT_SCORE_USER, id }));
  const answer = { ...SAMPLE_CREDIT_SCORES, me: { __typename: 'User' as const, id: 'me' } };
  // Replaces the household on the copy, so the shared sample stays as it was.
  answer.myHousehold = { ...answer.myHousehold, users };

  // Without snapshots one's own history is undefined, not an empty list, unlike the entries of the
  // other members.
  const empty = partitionSnapshotData({ ...answer, creditScoreSnapshots: null });
  expect(empty.myHistory).toBeUndefined();
  expect(empty.householdEntries).toEqual([
    ['sam', []],
    ['kim', []],
  ]);

  // The stranger's snapshot is put first to show that the order of the entries doesn't follow the
  // input.
  const [gone, own, kims] = [snapshot('2026-01-01', 1, 'gone'), snapshot('2026-01-01'), snapshot(null, 3, 'kim')];
  expect(partitionSnapshotData({ ...answer, creditScoreSnapshots: [gone, own, kims] })).toMatchObject({
    myHistory: [own],
    householdEntries: [
      ['sam', []],
      ['kim', [kims]],
      ['gone', [gone]],
    ],
  });
});

// With 11 scores up to March the window opens on 20 September, so October to March are drawn, six
// in all. Up to October, 1 January lies further back than 20 April, which makes ten.
test.each([
  [2, '2026-03', '2026-03-20', 0],
  [3, '2026-03', '2026-03-20', 3],
  [3, '2025-11', '2026-03-20', 0],
  // Half a year back, or to January if that is further.
  [11, '2026-03', '2026-03-20', 6],
  [11, '2026-10', '2026-10-20', 10],
  [14, '2026-03', '2026-03-20', 12],
  // Nothing that is yet to come.
  [5, '2026-03', '2026-02-20', 4],
])('of %i monthly scores up to %s, the chart of %s draws %i', (count, lastMonth, now, drawn) => {
  expect(getChartData(monthly(lastMonth, count), day(now))).toHaveLength(drawn);
});

test('the lines of two bands meet where the band changes', () => {
  // The band changes between 725 and 740, so the point at 725 carries both keys and the two lines
  // share it.
  const points = getChartData(getFakeCreditScoreSnapshots());
  expect(points.map(({ good, great }) => [good, great])).toEqual([
    [705, undefined],
    [720, undefined],
    [725, 725],
    [undefined, 740],
    [undefined, 741],
    [undefined, 762],
  ]);
  expect(getScoreBounds(points, true)).toEqual({ min: 690, max: 810 });
  expect(getScoreBounds(points, false)).toEqual({ min: 695, max: 772 });

  const [oldest] = getChartData(
    [snapshot('2026-01-15', 660), snapshot('2026-02-15', 670), snapshot('2026-03-15', 680)],
    day('2026-03-20'),
  );
  // Here the band changes right after the first point. A fair line would have that one point
  // alone, so it is cleared, and the good line starts at 660.
  expect(oldest).toMatchObject({ formattedDate: 'Jan ’26', fair: null, good: 660 });
});
