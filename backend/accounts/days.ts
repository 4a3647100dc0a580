import { DAY_MS } from '../frame/dates.ts';

/** Days since 1970. Series of thousands of days are worked out on these numbers, not on texts. */
export const toDayNumber = (day: string) => Date.parse(day) / DAY_MS;

export const fromDayNumber = (dayNumber: number) => new Date(dayNumber * DAY_MS).toISOString().slice(0, 10);

/** Both ends included; empty when the first lies after the last. */
export const daysBetween = (first: number, last: number) =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);

const MAX_CHART_STEPS = 366;

/** Every day of a span of up to a year, and evenly spaced days of a longer one. Both ends are always among them. */
export function chartDays(first: number, last: number) {
  const step = Math.ceil((last - first) / MAX_CHART_STEPS);
  if (step <= 1) return daysBetween(first, last);
  return [...Array.from({ length: Math.ceil((last - first) / step) }, (_, index) => first + index * step), last];
}
