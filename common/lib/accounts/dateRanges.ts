import { DateTime, type DurationLikeObject } from 'luxon';

import { toISODate } from '@common/lib/dates';

/** A period that a balance chart offers. It always ends today. */
export interface DateRange {
  display: string;
  longDisplay: string;
  /** Taken back from today, it gives the range's first day. */
  duration: DurationLikeObject;
}

export interface SnapshotPoint {
  date: string;
  balance: number;
}

/** Longer than any history; the server begins its answer with the first balance that it knows. */
const ALL_TIME = { years: 100 };

export const getDateRanges = (): [DateRange, ...DateRange[]] => [
  { display: '1M', longDisplay: '1 month', duration: { months: 1 } },
  { display: '3M', longDisplay: '3 months', duration: { months: 3 } },
  { display: '6M', longDisplay: '6 months', duration: { months: 6 } },
  {
    display: 'YTD',
    longDisplay: 'Year to date',
    // Worked out when it is read: a screen keeps its chosen range past midnight.
    get duration() {
      return { days: DateTime.now().ordinal - 1 };
    },
  },
  { display: '1Y', longDisplay: '1 year', duration: { years: 1 } },
  { display: 'ALL', longDisplay: 'All time', duration: ALL_TIME },
];

/** The ISO date of the first day of a range with this duration. */
export const getRangeStartDate = (duration: DurationLikeObject) => toISODate(DateTime.now().minus(duration));

/** Gives a function from points, oldest first, to the ranges that they cover. The first range is always among them. */
export const getAvailableTimePeriodsForDateRanges =
  (ranges: readonly DateRange[]) => (points: readonly SnapshotPoint[]) => {
    const firstDate = points[0]?.date;
    const isCovered = ({ duration }: DateRange) => !!firstDate && firstDate <= getRangeStartDate(duration);
    return ranges.filter((range, index) => index === 0 || isCovered(range));
  };

export function getSnapshotDataForTimePeriod<Point extends SnapshotPoint>(
  duration: DurationLikeObject,
  points: readonly Point[],
) {
  const startDate = getRangeStartDate(duration);
  return { data: points.filter(({ date }) => date >= startDate) };
}

/** A chart's points and its current balance. Snapshots hold debt as negative; a liability's chart shows what is owed. */
export function getSnapshotDataForSnapshotGraph(snapshots: readonly SnapshotPoint[], isAsset?: boolean) {
  // Subtracting from zero, unlike negating, never gives -0.
  const data = snapshots.map(({ date, balance }) => ({ date, balance: isAsset === false ? 0 - balance : balance }));
  return { data, displayBalance: data.at(-1)?.balance ?? 0 };
}

/** The series under `key` as chart points, and its latest value. */
export function getNetWorthBalancesForPerformanceChart<Key extends string>(
  snapshots: readonly (Record<NoInfer<Key>, number> & { date: string })[],
  key: Key,
): [points: SnapshotPoint[], current: number] {
  const points = snapshots.map((snapshot) => ({ date: snapshot.date, balance: snapshot[key] }));
  return [points, points.at(-1)?.balance ?? 0];
}
