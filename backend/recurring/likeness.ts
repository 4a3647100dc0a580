import { sortBy } from 'es-toolkit';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { Schedule } from './occurrences.ts';
import { periodOf, ratioOf } from './rhythm.ts';
import { listExpected, withoutBeginning, type Termed } from './terms.ts';

export interface Payment {
  id: string;
  date: string;
  cents: number;
  accountId?: string;
  /** Out of sight with its account. It still completes what it did, so that nothing else has to. */
  isHidden?: boolean;
  /** What a member has said of it, if anything. */
  isRecurring?: boolean;
}

export type PaidStream = Termed & {
  id?: string;
  /** False once it is canceled. */
  isActive?: boolean;
  /** Its latest payment that is gone for good, if any is. */
  lastLostPaymentOn?: string | null;
  mergedOn?: string | null;
};

const MONTH_DAYS = 31;

/** The greatest ratio between a payment and the expected amount at which they are about the same. */
export const MAX_RATIO_ABOUT = 2;
/** The same for a payment that may have been made to another merchant. */
const MAX_RATIO_CLOSE = 1.25;

/** How many days a payment may lie from its day and still be near. */
const toleranceOf = ({ frequency }: Pick<Schedule, 'frequency'>) => (frequency === 'weekly' ? 3 : 5);

/** Half a period, in days: a due date so soon after a payment may be the one that it was for. */
export const daysAhead = ({ frequency }: Pick<Schedule, 'frequency'>) =>
  Math.max(toleranceOf({ frequency }), Math.ceil(periodOf(frequency) / 2));

/** A stream as if it had always been due, and at least every month. */
function withoutGaps(stream: Termed) {
  const fill = <T extends Schedule>(terms: T): T =>
    periodOf(terms.frequency) > MONTH_DAYS ? { ...terms, frequency: 'monthly' } : terms;
  return withoutBeginning({ ...fill(stream), earlierTerms: stream.earlierTerms.map(fill) });
}

export type Due = ReturnType<typeof listDue>[number];

/**
 * Lists a stream's due dates, and days between them on which nothing is due: a payment that fits one of these is no
 * proof of other things that the merchant is paid for.
 */
export function listDue(stream: PaidStream, firstDay: number, lastDay: number) {
  const [first, last] = [fromDayNumber(firstDay - MONTH_DAYS), fromDayNumber(lastDay + MONTH_DAYS)];
  const known = new Set(listExpected(stream, first, last).map(({ date }) => date));
  // What was due by then may have been completed by payments that are lost.
  const lostUntil = stream.lastLostPaymentOn ? toDayNumber(stream.lastLostPaymentOn) + daysAhead(stream) : -Infinity;
  return listExpected(withoutGaps(stream), first, last).map(({ date, terms }) => ({
    stream,
    date,
    day: toDayNumber(date),
    cents: terms.cents ?? 0,
    isApproximate: terms.isApproximate,
    tolerance: toleranceOf(terms),
    period: Math.min(periodOf(terms.frequency), MONTH_DAYS),
    isKnown: known.has(date),
    isLost: toDayNumber(date) <= lostUntil,
  }));
}

/** A payment in its place among all of its merchant's, oldest first. */
export type Candidate = Payment & { day: number; index: number };

/** A payment and a due date that it lies around. */
export interface Fit {
  due: Due;
  payment: Candidate;
  isPossible: boolean;
  isNear: boolean;
  /** Whether it came neither to what is expected nor to what was paid a period before. */
  isOnce: boolean;
  /** The less, the better. It comes before the distance. */
  rank: number;
  /** In days and amount together. Early ones count twice. */
  distance: number;
}

/**
 * Whether a payment was made to the stream's own merchant. Until that became one with another, it may have been the
 * other's.
 */
const isOwn = (due: Due, payment: Candidate) =>
  payment.date > (due.stream.mergedOn ?? '') ||
  payment.cents === due.cents ||
  (ratioOf(due, payment) <= MAX_RATIO_CLOSE && (due.isApproximate || payment.day === due.day));

/** Ranks a payment by its faults, of which the first weighs most. */
const toRank = (faults: boolean[]) => faults.reduce((rank, fault) => 2 * rank + Number(fault), 0);

/** The better one comes first. */
export const compareFits = (one: Fit, other: Fit) => one.rank - other.rank || one.distance - other.distance;

/** Gives the look-up of what each payment fits, the best first. Ask for the payments in their order. */
export function makeFitFinder(dues: Due[], payments: Candidate[]) {
  const inOrder = sortBy(dues, ['day']);
  const daysOf = new Map<number, Set<number>>();
  for (const { cents, day } of payments) daysOf.set(cents, (daysOf.get(cents) ?? new Set()).add(day));
  function isRepeated({ period, tolerance }: Due, { cents, day }: Candidate) {
    const days = daysOf.get(cents);
    for (let apart = period - tolerance; apart <= period + tolerance; apart++) if (days?.has(day - apart)) return true;
    return false;
  }

  function compare(due: Due, payment: Candidate): Fit | undefined {
    const days = payment.day - due.day;
    const ratio = ratioOf(due, payment);
    const isNear = Math.abs(days) <= due.tolerance;
    const isAround = isNear || (days >= -due.period / 2 && days <= due.period);
    if (!isAround || ratio === Infinity) return undefined;
    const isAbout = ratio <= MAX_RATIO_ABOUT;
    const isOnce = payment.cents !== due.cents && !isRepeated(due, payment);
    const isCanceled = due.stream.isActive === false;
    return {
      due,
      payment,
      isNear,
      isOnce,
      isPossible: (isNear || (isAbout && !due.isLost)) && isOwn(due, payment),
      rank: toRank([!payment.isRecurring, !due.isKnown, !isAbout, !isNear, isCanceled, isOnce, !!payment.isHidden]),
      distance: (days < 0 ? -2 * days : days) / due.period + Math.log(ratio),
    };
  }

  let start = 0;
  return (payment: Candidate) => {
    while ((inOrder[start]?.day ?? Infinity) < payment.day - MONTH_DAYS) start++;
    const fits: Fit[] = [];
    for (let index = start; (inOrder[index]?.day ?? Infinity) <= payment.day + MONTH_DAYS; index++) {
      const fit = compare(inOrder[index]!, payment);
      if (fit) fits.push(fit);
    }
    return fits.sort(compareFits);
  };
}
