import { DateTime } from 'luxon';
import { isoDateToAbbreviatedMonthAndYear, parseISODate } from '@common/lib/dates';
import { categorizeScore, type CreditScoreBand } from './scoreBands';
import { getTrend, sortByDate, type CreditScoreSnapshot } from './snapshots';

/** Besides what it tells, a point carries the values through which the line of each band runs. */
export type CreditScorePoint = Partial<Record<CreditScoreBand, number | null>> & {
  formattedDate: string;
  score: CreditScoreSnapshot['score'];
  trend: ReturnType<typeof getTrend>;
  key: CreditScoreBand;
};

const FEWEST_SNAPSHOTS = 3;

function getWindowStart(count: number, now: DateTime) {
  if (count >= 12) return now.minus({ months: 12 }).startOf('day');
  if (count === FEWEST_SNAPSHOTS) return now.minus({ months: 3 }).startOf('day');
  return DateTime.min(now.minus({ months: 6 }).startOf('day'), now.startOf('year'));
}

/** What the chart draws, oldest first. The more snapshots there are, the further back it reaches. */
export function getChartData(snapshots: readonly CreditScoreSnapshot[], now: DateTime = DateTime.now()) {
  if (snapshots.length < FEWEST_SNAPSHOTS) return [];
  const start = getWindowStart(snapshots.length, now);
  const charted = sortByDate(snapshots, 'asc').filter(({ reportedDate }) => {
    const date = parseISODate(reportedDate ?? '');
    return date >= start && date <= now;
  });

  const points = charted.map((snapshot, index): CreditScorePoint => {
    const { score, reportedDate } = snapshot;
    const key = categorizeScore(score) ?? 'good';
    return {
      formattedDate: isoDateToAbbreviatedMonthAndYear(reportedDate ?? ''),
      score,
      trend: getTrend(snapshot, charted[index - 1]),
      key,
      [key]: score,
    };
  });

  // Where the band changes, the later line begins at the earlier point, so that the two meet.
  points.forEach((point, index) => {
    const next = points[index + 1];
    if (!next || next.key === point.key) return;
    point[next.key] = point.score;
    if (index === 0) point[point.key] = null;
  });
  return points;
}
