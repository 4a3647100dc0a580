import { meanBy, median, sum, union } from 'es-toolkit';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { daysApart, listOccurrences, type Frequency, type Schedule } from './occurrences.ts';

export interface Payment {
  date: string;
  cents: number;
}

/** How often each has to have come before it counts as regular, how many days it may stray, and its length. */
export const REQUIREMENTS: [frequency: Frequency, times: number, strayDays: number, periodDays: number][] = [
  ['weekly', 6, 1, 7],
  ['biweekly', 5, 1, 14],
  ['semimonthly_start_mid', 6, 3, 15],
  ['semimonthly_mid_end', 6, 3, 15],
  ['monthly', 3, 4, 31],
  ['four_weekly', 5, 1, 28],
  ['bimonthly', 3, 4, 61],
  ['quarterly', 3, 4, 92],
  ['four_month', 3, 4, 123],
  ['semiyearly', 3, 5, 184],
  ['yearly', 3, 5, 366],
];

/** About how many days lie between two payments. */
export const periodOf = (frequency: Frequency) => REQUIREMENTS.find(([name]) => name === frequency)?.[3] ?? 31;

/** The share of payments, and of due dates, that have to agree with a rhythm. */
export const MIN_HIT_SHARE = 0.85;

/** The greatest ratio between two payments of one bill. Bills of usage vary, but not as much as purchases. */
export const MAX_AMOUNT_RATIO = 3.5;

/** How much a bill may change from one payment to the next, as heating does with the seasons. */
const MAX_RATIO_TO_LAST = 2.2;

/** How many times the one amount is the other. Nothing that comes in is like what goes out. */
export const ratioOf = ({ cents: one }: { cents: number }, { cents: other }: { cents: number }) =>
  one * other > 0 ? Math.max(one / other, other / one) : Infinity;

export interface Rhythm extends Schedule {
  cents: number;
  isApproximate: boolean;
}

/** The value that occurs most often; of several, the first. */
function mostCommon<T>(values: T[]) {
  const counts = [...Map.groupBy(values, (value) => value)].sort(([, a], [, b]) => b.length - a.length);
  return counts[0]?.[0];
}

/** The first payment's day, moved onto the day on which most payments come. */
function findBaseDate(frequency: Frequency, dates: string[]) {
  const first = dates[0] ?? '';
  const period = daysApart(frequency);
  if (period) {
    const start = toDayNumber(first);
    const shift = mostCommon(dates.map((date) => (toDayNumber(date) - start) % period)) ?? 0;
    return fromDayNumber(start + (shift > period / 2 ? shift - period : shift));
  }
  if (frequency.startsWith('semimonthly')) return first;
  const day = mostCommon(dates.map((date) => Number(date.slice(8)))) ?? 1;
  const monthly: Schedule = { frequency: 'monthly', baseDate: '1970-01-31', dayOfTheMonth: day };
  const start = toDayNumber(first);
  return listOccurrences(monthly, fromDayNumber(start - 5), fromDayNumber(start + 5))[0] ?? first;
}

/** How far the payments lie from this schedule's days on average; nothing if they don't follow it. */
function strayOf(schedule: Schedule, days: number[], strayDays: number) {
  const [first, last] = [days[0] ?? 0, days.at(-1) ?? 0];
  const due = listOccurrences(schedule, fromDayNumber(first - strayDays), fromDayNumber(last + strayDays)).map(
    toDayNumber,
  );
  const distances = due.map((day) => Math.min(...days.map((paid) => Math.abs(paid - day))));
  const hits = distances.filter((distance) => distance <= strayDays);
  const isRegular = hits.length >= due.length * MIN_HIT_SHARE && hits.length >= days.length * MIN_HIT_SHARE;
  return isRegular ? sum(hits) / hits.length : undefined;
}

type Amount = Pick<Payment, 'cents'>;

/** Whether all payments but a few, such as a fee, come to about the same. */
function areAlike(payments: Amount[]) {
  const amounts = payments.map(({ cents }) => Math.abs(cents)).sort((a, b) => a - b);
  const most = Math.ceil(amounts.length * MIN_HIT_SHARE);
  return amounts.slice(most - 1).some((highest, index) => highest / amounts[index]! <= MAX_AMOUNT_RATIO);
}

/** Whether nearly all payments come to about what the one before did. */
function changeSlowly(payments: Amount[]) {
  const isAsBefore = payments.slice(1).map((payment, index) => ratioOf(payment, payments[index]!) <= MAX_RATIO_TO_LAST);
  return isAsBefore.filter(Boolean).length >= isAsBefore.length * MIN_HIT_SHARE;
}

const meanOf = (payments: Amount[]) => meanBy(payments, ({ cents }) => cents);

/** What is to come, by the last payments: the amount of two alike, or else an estimate. A bonus among them doesn't count. */
export function usualAmount(payments: Amount[]) {
  const latest = payments.slice(-6);
  const middle = { cents: median(latest.map(({ cents }) => cents)) };
  const usual = latest.filter((payment) => ratioOf(payment, middle) <= MAX_AMOUNT_RATIO);
  const fixed = [latest, usual].find((some) => some.length > 1 && some.at(-1)?.cents === some.at(-2)?.cents);
  // Power costs about what it did a month before, and not the mean of half a year. The last payment counts in that mean, so
  // that a single bonus isn't taken for a season.
  const [before = 0, last = 0] = latest.slice(-2).map(({ cents }) => cents);
  const isSeasonal = Math.abs(last - before) < Math.abs(last - meanOf(union(usual, latest.slice(-1))));
  const estimate = isSeasonal ? last : Math.round(meanOf(usual));
  return { cents: fixed?.at(-1)?.cents ?? estimate, isApproximate: !fixed };
}

/** The schedule that a merchant's payments of one sign follow, oldest first, if they follow any. */
export function findRhythm(payments: Payment[]): Rhythm | undefined {
  const days = [...new Set(payments.map(({ date }) => toDayNumber(date)))];
  // Several payments on one day are several bills, and nobody pays their average.
  if (days.length < payments.length * MIN_HIT_SHARE) return undefined;
  // Income may vary more, as wages by the hour do.
  if (payments[0]!.cents < 0 && !areAlike(payments) && !changeSlowly(payments)) return undefined;

  const span = (days.at(-1) ?? 0) - (days[0] ?? 0);
  const dates = days.map(fromDayNumber);
  const fits = REQUIREMENTS.flatMap(([frequency, times, strayDays, period]) => {
    const expected = span / period + 1;
    if (days.length < times) return [];
    // Far too many or too few, which most are, needs no closer look.
    if (Math.abs(days.length - expected) > 1 + expected * 0.3) return [];
    const schedule = { frequency, baseDate: findBaseDate(frequency, dates) };
    const stray = strayOf(schedule, days, strayDays);
    return stray === undefined ? [] : { schedule, stray };
  });
  const best = fits.sort((a, b) => a.stray - b.stray)[0];
  if (!best) return undefined;
  // As with known bills, a new price takes two payments.
  const [amount, before] = [usualAmount(payments), usualAmount(payments.slice(0, -1))];
  return { ...best.schedule, ...(before.isApproximate ? amount : before) };
}
