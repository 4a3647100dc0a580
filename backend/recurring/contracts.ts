import { difference, maxBy, sortBy } from 'es-toolkit';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { listOccurrences, moveBack, type Frequency } from './occurrences.ts';
import {
  findRhythm,
  MAX_AMOUNT_RATIO,
  MIN_HIT_SHARE,
  periodOf,
  ratioOf,
  REQUIREMENTS,
  type Payment,
} from './rhythm.ts';

/** The greatest ratio between a contract's new price and its last one. */
const MAX_RISE = 1.25;

/** The greatest ratio between two payments of a fixed amount, which taxes change by some cents. */
const MAX_RATIO_FIXED = 1.02;

/** How many contracts a household may have with a company at a time. Whoever is paid more often sells something. */
const MAX_CONTRACTS = 6;

/**
 * How many days lie between the payments of a contract at least. What is spent more often may be a habit, but income
 * never is.
 */
const MIN_BILL_PERIOD = 28;

type DatedPayment = Payment & { day: number };

const isIncome = (payments: Payment[]) => payments[0]!.cents > 0;

/** Whether most payments come to what the one before did. */
function isFixed(payments: Payment[]) {
  const isAsBefore = payments.slice(1).map((payment, index) => ratioOf(payment, payments[index]!) <= MAX_RATIO_FIXED);
  return isAsBefore.filter(Boolean).length >= isAsBefore.length / 2;
}

/**
 * Lists the payments that the latest one continues, if it comes this often: of each time before, the one that is most
 * like the next.
 */
function followBack(payments: DatedPayment[], frequency: Frequency, strayDays: number) {
  const latest = payments.at(-1)!;
  const maxRatio = isIncome(payments) ? MAX_AMOUNT_RATIO : MAX_RISE;
  const reach = 2 * strayDays;
  const schedule = { frequency, baseDate: latest.date };
  const dues = listOccurrences(
    { ...schedule, ...moveBack(schedule) },
    fromDayNumber(payments[0]!.day - reach),
    fromDayNumber(latest.day - reach - 1),
  );
  const series = [latest];
  for (const due of dues.map(toDayNumber).reverse()) {
    const next = series[0]!;
    const near = payments.filter(
      (payment) => Math.abs(payment.day - due) <= reach && ratioOf(payment, next) <= maxRatio,
    );
    const [best] = sortBy(near, [({ cents }) => Math.abs(cents - next.cents), ({ day }) => Math.abs(day - due)]);
    if (best) series.unshift(best);
  }
  return series;
}

/** The payments of the contract that the latest one belongs to, if it does to any. */
function findContract(payments: DatedPayment[]) {
  const all = REQUIREMENTS.flatMap(([frequency, , strayDays, period]) =>
    isIncome(payments) || period >= MIN_BILL_PERIOD ? [followBack(payments, frequency, strayDays)] : [],
  );
  // Pay of the 5th and the 20th falls more often on days a week apart than a month apart, but only the latter without gaps.
  if (isIncome(payments)) return maxBy(all.filter(findRhythm), (series) => series.length);
  const longest = maxBy(all, (series) => series.length)!;
  return isFixed(longest) && findRhythm(longest) ? longest : undefined;
}

/**
 * Splits what a company was paid into contracts. They have to explain all but some exceptions, which they never do for
 * purchases. A contract that has ended only explains the payments of its time.
 */
function findContracts(payments: Payment[]) {
  let rest = payments.map((payment) => ({ ...payment, day: toDayNumber(payment.date) }));
  const shortestPeriod = isIncome(payments) ? periodOf('weekly') : MIN_BILL_PERIOD;
  const periods = (rest.at(-1)!.day - rest[0]!.day) / shortestPeriod + 1;
  if (rest.length > MAX_CONTRACTS * periods) return [];
  const contracts: Payment[][] = [];
  let exceptions = 0;
  while (rest.length > 0) {
    const contract = findContract(rest);
    if (contract) contracts.push(contract);
    else exceptions++;
    if (exceptions > payments.length * (1 - MIN_HIT_SHARE)) return [];
    rest = difference(rest, contract ?? rest.slice(-1));
  }
  return contracts;
}

/** Splits the payments of one sign into parts that each have a rhythm. */
function findParts(payments: Payment[], besideBills: boolean) {
  const whole = findRhythm(payments);
  // The amounts of a salary may take turns.
  if (whole && (isIncome(payments) || isFixed(payments))) return [payments];
  const contracts = findContracts(payments);
  const isBill = whole && !besideBills && periodOf(whole.frequency) >= MIN_BILL_PERIOD;
  return isBill && contracts.length < 2 ? [payments] : contracts;
}

/**
 * Finds the rhythms that a merchant's payments of one sign follow to this day: several where it has several contracts
 * with the household. Payments beside its known bills are another one only if they are fixed.
 */
export const findRhythms = (payments: Payment[], today: string, besideBills = false) =>
  findParts(payments, besideBills).flatMap((part) => {
    const rhythm = findRhythm(part);
    const daysSince = toDayNumber(today) - toDayNumber(part.at(-1)!.date);
    return rhythm && daysSince <= periodOf(rhythm.frequency) * 1.5 ? rhythm : [];
  });
