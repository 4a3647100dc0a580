import { sumBy } from 'es-toolkit';
import { projectGoal, type ProjectedBucket } from '../../common/rules/goalProjection.ts';
import { addMonths, countMonths, endOfMonth, startOfMonth } from '../frame/months.ts';

/** The last day of the month in which the target is reached; null if that is too far off to tell. */
export function forecastCompletion(buckets: ProjectedBucket[], targetCents: number, today: string) {
  for (const [month, cents] of projectGoal(buckets, today)) {
    if (cents >= targetCents) return endOfMonth(addMonths(startOfMonth(today), month));
  }
  return null;
}

/** The whole dollars that have to come in each month from `firstMonth` to the target's; nothing if that has passed. */
export function neededMonthlyCents(
  buckets: Omit<ProjectedBucket, 'remaining'>[],
  { targetCents, targetDate }: { targetCents: number; targetDate: string },
  { today, firstMonth }: { today: string; firstMonth: string },
) {
  const count = countMonths(firstMonth, targetDate) + 1;
  if (count <= 0) return undefined;
  const lastMonth = countMonths(today, targetDate);
  let saved = sumBy(buckets, ({ cents }) => cents);
  const resting = buckets.map((bucket) => ({ ...bucket, remaining: [] }));
  for (const [month, cents] of projectGoal(resting, today)) {
    if (month > lastMonth) break;
    saved = cents;
  }
  return Math.max(0, 100 * Math.ceil((targetCents - saved) / count / 100));
}
