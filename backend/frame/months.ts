import { shiftDay } from './dates.ts';

/** A month is named by its first day. */
export const startOfMonth = (day: string) => `${day.slice(0, 7)}-01`;

export const endOfMonth = (day: string) => shiftDay(startOfMonth(day), { months: 1, days: -1 });

/** `countMonths('2026-03-01', '2026-05-01')` is 2. */
export function countMonths(from: string, to: string) {
  const toNumber = (day: string) => 12 * Number(day.slice(0, 4)) + Number(day.slice(5, 7));
  return toNumber(to) - toNumber(from);
}

/** Steps without a date library, for projections over decades. */
export function addMonths(month: string, count: number) {
  const index = 12 * Number(month.slice(0, 4)) + Number(month.slice(5, 7)) - 1 + count;
  return `${String(Math.floor(index / 12)).padStart(4, '0')}-${String((index % 12) + 1).padStart(2, '0')}-01`;
}
