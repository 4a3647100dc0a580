import { difference, sortBy, sum } from 'es-toolkit';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { listOccurrences, moveBack, type Frequency, type Schedule } from './occurrences.ts';

export interface Payment {
  date: string;
  cents: number;
}

/** How often each has to have come before it counts as regular, how many days it may stray, and its length. */
const REQUIREMENTS: [frequency: Frequency, times: number, strayDays: number, periodDays: number][] = [
  ['weekly', 6, 1, 7],
  ['biweekly', 5, 1, 14],
  ['semimonthly_start_mid', 6, 3, 15],
  ['semimonthly_mid_end', 6, 3, 15],
  ['monthly', 3, 3, 31],
  ['four_weekly', 5, 1, 28],
  ['bimonthly', 3, 4, 61],
  ['quarterly', 3, 4, 92],
  ['four_month', 3, 4, 123],
  ['semiyearly', 3, 5, 184],
  ['yearly', 3, 5, 366],
];

/** About how many days lie between two payments. */
export const periodOf = (frequency: Frequency) => REQUIREMENTS.find(([name]) => name === frequency)?.[3] ?? 31;

export const DAYS_APART: Partial<Record<Frequency, number>> = { weekly: 7, biweekly: 14, four_weekly: 28 };

const MIN_HIT_SHARE = 0.85;
/** Bills of usage vary, but not as much as purchases. */
export const MAX_AMOUNT_RATIO = 3.5;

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
  const period = DAYS_APART[frequency];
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

/** What is to come, by the last payments: the amount of two alike, or else an estimate. */
export function usualAmount(payments: Pick<Payment, 'cents'>[]) {
  const latest = payments.slice(-6).map(({ cents }) => cents);
  const last = latest.at(-1) ?? 0;
  const isFixed = latest.slice(-2).every((cents) => cents === last);
  if (isFixed) return { cents: last, isApproximate: false };
  return { cents: Math.round(sum(latest) / latest.length), isApproximate: true };
}

/** The schedule that a merchant's payments of one sign follow, oldest first, if they follow any to this day. */
export function findRhythm(payments: Payment[], today: string): Rhythm | undefined {
  const days = [...new Set(payments.map(({ date }) => toDayNumber(date)))];
  // An average of two bills is what nobody pays.
  if (days.length < payments.length * MIN_HIT_SHARE) return undefined;
  const sizes = payments.map(({ cents }) => Math.abs(cents));
  if (Math.max(...sizes) > MAX_AMOUNT_RATIO * Math.min(...sizes)) return undefined;

  const [first, last] = [days[0] ?? 0, days.at(-1) ?? 0];
  const [span, sinceLast] = [last - first, toDayNumber(today) - last];
  const dates = days.map(fromDayNumber);
  const fits = REQUIREMENTS.flatMap(([frequency, times, strayDays, period]) => {
    const expected = span / period + 1;
    if (days.length < times || sinceLast > period * 1.5) return [];
    // Far too many or too few, which most are, needs no closer look.
    if (Math.abs(days.length - expected) > 1 + expected * 0.3) return [];
    const schedule = { frequency, baseDate: findBaseDate(frequency, dates) };
    const stray = strayOf(schedule, days, strayDays);
    return stray === undefined ? [] : { schedule, stray };
  });
  const best = fits.sort((a, b) => a.stray - b.stray)[0];
  return best && { ...best.schedule, ...usualAmount(payments) };
}

/** A contract's price may rise, but not by more than that at once. */
const MAX_RISE = 1.25;
/** With one company. */
const MAX_CONTRACTS = 6;
const MIN_CONTRACT_PERIOD = 28;
/** What is paid more often may be a habit. */
const CONTRACT_REQUIREMENTS = REQUIREMENTS.filter(([, , , periodDays]) => periodDays >= MIN_CONTRACT_PERIOD);

type DatedPayment = Payment & { day: number };

/** Whether most payments come to just what the one before did, the last of them too. */
function isFixed(payments: Payment[]) {
  const isAsBefore = payments.map(({ cents }, index) => cents === payments[index - 1]?.cents);
  return isAsBefore.at(-1) && isAsBefore.filter(Boolean).length >= (payments.length - 1) / 2;
}

/** What the latest payment continues, if it comes so often: of each time before, the payment that is most like the next. */
function followBack(payments: DatedPayment[], frequency: Frequency, strayDays: number) {
  const latest = payments.at(-1)!;
  const schedule = { frequency, baseDate: latest.date };
  const dues = listOccurrences({ ...schedule, ...moveBack(schedule) }, payments[0]!.date, latest.date);
  const series = [latest];
  for (const due of dues.slice(0, -1).map(toDayNumber).reverse()) {
    const next = series[0]!;
    const near = payments.filter(
      ({ day, cents }) =>
        Math.abs(day - due) <= 2 * strayDays && Math.max(cents / next.cents, next.cents / cents) <= MAX_RISE,
    );
    const [best] = sortBy(near, [({ cents }) => Math.abs(cents - next.cents), ({ day }) => Math.abs(day - due)]);
    if (best) series.unshift(best);
  }
  return series;
}

/** The payments of the contract that the latest one belongs to, if it does to any. */
function findContract(payments: DatedPayment[]) {
  for (const [frequency, , strayDays] of CONTRACT_REQUIREMENTS) {
    const series = followBack(payments, frequency, strayDays);
    if (isFixed(series) && findRhythm(series, series.at(-1)!.date)) return series;
  }
  return undefined;
}

/**
 * The contracts that explain all that a company was paid, but for some exceptions, which purchases never do. One that has
 * ended explains its time.
 */
function findContracts(payments: Payment[], today: string) {
  let rest = payments.map((payment) => ({ ...payment, day: toDayNumber(payment.date) }));
  const periods = (rest.at(-1)!.day - rest[0]!.day) / MIN_CONTRACT_PERIOD + 1;
  if (rest.length > MAX_CONTRACTS * periods) return [];
  const contracts: Payment[][] = [];
  let exceptions = 0;
  while (rest.length > 0) {
    const contract = findContract(rest);
    if (contract) contracts.push(contract);
    else exceptions++;
    if (contracts.length > MAX_CONTRACTS || exceptions > payments.length * (1 - MIN_HIT_SHARE)) return [];
    rest = difference(rest, contract ?? rest.slice(-1));
  }
  return contracts.flatMap((contract) => findRhythm(contract, today) ?? []);
}

/** All that a merchant's payments of one sign follow, as where it has several contracts with the household. */
export function findRhythms(payments: Payment[], today: string) {
  const whole = findRhythm(payments, today);
  // The amounts of a salary may take turns.
  if (whole && (whole.cents > 0 || isFixed(payments))) return [whole];
  const contracts = findContracts(payments, today);
  return whole && contracts.length < 2 ? [whole] : contracts;
}
