import { DAY_MS } from '../frame/dates.ts';

/** Days since 1970. Series of thousands of days are worked out on these numbers, not on texts. */
export const toDayNumber = (day: string) => Date.parse(day) / DAY_MS;

export const fromDayNumber = (dayNumber: number) => new Date(dayNumber * DAY_MS).toISOString().slice(0, 10);

/** Both ends included; empty when the first lies after the last. */
export const daysBetween = (first: number, last: number) =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
