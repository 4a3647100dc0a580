import type { RecurringFrequency } from '../../common/rules/recurring.ts';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { DAY_MS, shiftDay } from '../frame/dates.ts';

/** How many days or months lie between two occurrences, or on which days of each month they fall. */
const RHYTHMS = {
  weekly: { days: 7 },
  biweekly: { days: 14 },
  four_weekly: { days: 28 },
  semimonthly_start_mid: { daysOfMonth: [1, 15] },
  semimonthly_mid_end: { daysOfMonth: [15, 31] },
  monthly: { months: 1 },
  bimonthly: { months: 2 },
  quarterly: { months: 3 },
  four_month: { months: 4 },
  semiyearly: { months: 6 },
  yearly: { months: 12 },
} satisfies Record<RecurringFrequency, { days: number } | { months: number } | { daysOfMonth: number[] }>;

export type Frequency = keyof typeof RHYTHMS;

export const FREQUENCIES = Object.keys(RHYTHMS) as Frequency[];

/** How many days lie between two occurrences, where months don't matter. */
export function daysApart(frequency: Frequency) {
  const rhythm = RHYTHMS[frequency];
  return 'days' in rhythm ? rhythm.days : undefined;
}

export interface Schedule {
  frequency: Frequency;
  baseDate: string;
  dayOfTheMonth?: number | null;
}

/** Days after which an occurrence without a payment counts as missed. */
export const MISSED_AFTER_DAYS = 5;

const FIRST_YEAR = 1970;

/** Months since January 1970. */
const monthOf = (day: string) => (Number(day.slice(0, 4)) - FIRST_YEAR) * 12 + Number(day.slice(5, 7)) - 1;

/** The number of a day of a month. The 31st is a short month's last day. */
function dayIn(month: number, dayOfMonth: number) {
  const daysInMonth = new Date(Date.UTC(FIRST_YEAR, month + 1, 0)).getUTCDate();
  return Date.UTC(FIRST_YEAR, month, Math.min(dayOfMonth, daysInMonth)) / DAY_MS;
}

/**
 * The days from the first to the last on which something falls due, counted from the base date, so that the 31st comes
 * back after a short month. There are none before the base date.
 */
export function listOccurrences({ frequency, baseDate, dayOfTheMonth }: Schedule, firstDay: string, lastDay: string) {
  const start = firstDay > baseDate ? firstDay : baseDate;
  if (start > lastDay) return [];
  const [base, first, last] = [toDayNumber(baseDate), toDayNumber(start), toDayNumber(lastDay)];
  const rhythm = RHYTHMS[frequency];
  const found: number[] = [];
  if ('days' in rhythm) {
    const next = base + Math.ceil((first - base) / rhythm.days) * rhythm.days;
    for (let day = next; day <= last; day += rhythm.days) found.push(day);
  } else {
    const baseMonth = monthOf(baseDate);
    const step = 'months' in rhythm ? rhythm.months : 1;
    const days = 'daysOfMonth' in rhythm ? rhythm.daysOfMonth : [dayOfTheMonth ?? Number(baseDate.slice(8))];
    const steps = Math.floor((monthOf(start) - baseMonth) / step);
    for (let month = baseMonth + steps * step; month <= monthOf(lastDay); month += step) {
      found.push(...days.map((dayOfMonth) => dayIn(month, dayOfMonth)));
    }
  }
  return found.filter((day) => day >= first && day <= last).map(fromDayNumber);
}

/** Has a schedule begin some thirty years earlier, and fall on the same days. */
export const moveBack = ({ frequency, baseDate, dayOfTheMonth }: Schedule) =>
  daysApart(frequency)
    ? { baseDate: shiftDay(baseDate, { days: -28 * 400 }) }
    : { baseDate: shiftDay(baseDate, { years: -30 }), dayOfTheMonth: dayOfTheMonth ?? Number(baseDate.slice(8)) };
