import { sumBy } from 'es-toolkit';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, countMonths, endOfMonth, startOfMonth } from '../frame/months.ts';

const LONGEST_IN_MONTHS = 60 * 12;

/** Money that grows by itself and is added to. */
export interface ProjectedBucket {
  cents: number;
  /** In percent a year. */
  growthRate: number;
  /** What is planned for this month and each later one and hasn't come yet. The last amount holds from then on. */
  remaining: number[];
}

/** What the buckets come to at the end of each month, counted from this one. It begins with tomorrow's. */
function* project(buckets: ProjectedBucket[], today: string): Generator<[month: number, cents: number]> {
  const first = startOfMonth(shiftDay(today, { days: 1 })) === startOfMonth(today) ? 0 : 1;
  const growing = buckets.map(({ growthRate, remaining, cents }) => {
    const remainingIn = (month: number) => remaining[Math.min(month, remaining.length - 1)] ?? 0;
    return {
      remainingIn,
      factor: (1 + growthRate / 100) ** (1 / 12),
      // More than was planned for this month takes nothing back.
      cents: cents + Math.max(0, remainingIn(0)) + (first === 0 ? 0 : remainingIn(first)),
    };
  });
  for (let month = first; month <= LONGEST_IN_MONTHS; month++) {
    if (month > first) {
      for (const bucket of growing) {
        bucket.cents = Math.round(bucket.cents * bucket.factor) + bucket.remainingIn(month);
      }
    }
    yield [month, sumBy(growing, ({ cents }) => cents)];
  }
}

/** The last day of the month in which the target is reached; null if that is too far off to tell. */
export function forecastCompletion(buckets: ProjectedBucket[], targetCents: number, today: string) {
  for (const [month, cents] of project(buckets, today)) {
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
  for (const [month, cents] of project(resting, today)) {
    if (month > lastMonth) break;
    saved = cents;
  }
  return Math.max(0, 100 * Math.ceil((targetCents - saved) / count / 100));
}
