import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import type { Schedule } from './occurrences.ts';
import { MAX_AMOUNT_RATIO, periodOf } from './rhythm.ts';
import { listExpected, type Termed } from './terms.ts';

export interface Payment {
  id: string;
  date: string;
  cents: number;
  /** Out of sight with its account. It still completes what it did, so that nothing else has to. */
  isHidden?: boolean;
}

/** Its latest payment that is gone for good, if any is. */
type PaidStream = Termed & { lastLostPaymentOn?: string | null };

/** How many days a payment may lie from its day. */
const toleranceOf = ({ frequency }: Pick<Schedule, 'frequency'>) => (frequency === 'weekly' ? 3 : 5);

/** How many days before its day a payment may come at most: half a period. */
export const daysAhead = ({ frequency }: Pick<Schedule, 'frequency'>) =>
  Math.max(toleranceOf({ frequency }), Math.ceil(periodOf(frequency) / 2));

/** The same where nothing nearer came, for one of about the expected amount. */
const MAX_DAYS_ASTRAY = 31;
const MAX_RATIO_ASTRAY = 2;
const DAYS_PER_YEAR = 366;

type Candidate = Payment & { day: number };
type Due = ReturnType<typeof listDue>[number];

const listDue = (stream: Termed, firstDay: number, lastDay: number) =>
  listExpected(stream, fromDayNumber(firstDay), fromDayNumber(lastDay)).map(({ date, terms }) => ({
    date,
    day: toDayNumber(date),
    cents: terms.cents ?? 0,
    tolerance: toleranceOf(terms),
  }));

const daysBetween = (due: Due, payment: Candidate) => Math.abs(payment.day - due.day);
const ratioOf = (due: Due, payment: Candidate) => Math.max(payment.cents / due.cents, due.cents / payment.cents);
const differenceOf = (due: Due, payment: Candidate) => Math.abs(payment.cents - due.cents);

const isOdd = (due: Due, payment: Candidate) => ratioOf(due, payment) > MAX_AMOUNT_RATIO;

/** A new connection brings again what a deleted account has. */
const compareSight = (one: Payment, other: Payment) => Number(!!one.isHidden) - Number(!!other.isHidden);

/** Which of two is the likelier one: the nearer, and of two as near the one of the likelier amount. */
const compare = (due: Due, one: Candidate, other: Candidate) =>
  compareSight(one, other) ||
  daysBetween(due, one) - daysBetween(due, other) ||
  differenceOf(due, one) - differenceOf(due, other);

/** Adds the likeliest payment of the days around each occurrence that is still open, out of those that fit. */
function pairNear(
  dues: Due[],
  candidates: Candidate[],
  paid: Map<Due, Candidate>,
  fits: (due: Due, payment: Candidate) => boolean,
) {
  const taken = new Set(paid.values());
  const free = candidates.filter((payment) => !taken.has(payment));
  let start = 0;
  for (const due of dues) {
    if (paid.has(due)) continue;
    while ((free[start]?.day ?? Infinity) < due.day - due.tolerance) start++;
    let end = start;
    while ((free[end]?.day ?? Infinity) <= due.day + due.tolerance) end++;
    const [best] = free
      .slice(start, end)
      .filter((payment) => fits(due, payment))
      .sort((one, other) => compare(due, one, other));
    if (!best) continue;
    paid.set(due, best);
    // Where the terms changed, the next occurrence may be near as well.
    start = free.indexOf(best, start) + 1;
  }
}

/**
 * Adds what came on quite another day. A late payment completes what is still open. An early one has to be as near
 * to the day to come as to the last. Both are told by their amounts from what else the merchant is paid for. What was
 * due until a day may have been completed by payments that are lost.
 */
function pairAstray(dues: Due[], candidates: Candidate[], paid: Map<Due, Candidate>, lostUntil: number) {
  const taken = new Set(paid.values());
  const others: Candidate[] = [];
  let next = 0;
  for (const payment of candidates) {
    while ((dues[next]?.day ?? Infinity) <= payment.day) next++;
    const [last, coming] = [dues[next - 1], dues[next]];
    if (taken.has(payment) || !last) continue;

    const isLike = (due: Due) =>
      daysBetween(due, payment) <= MAX_DAYS_ASTRAY && ratioOf(due, payment) <= MAX_RATIO_ASTRAY;
    const isUnique = (due: Due) => {
      const ofThisYear = others.slice(others.findLastIndex(({ day }) => payment.day - day > DAYS_PER_YEAR) + 1);
      return !ofThisYear.some((other) => differenceOf(due, other) <= differenceOf(due, payment));
    };
    if (last.day > lostUntil && !paid.has(last) && isLike(last) && (payment.cents === last.cents || isUnique(last))) {
      paid.set(last, payment);
    } else if (
      coming &&
      !paid.has(coming) &&
      daysBetween(coming, payment) <= daysBetween(last, payment) &&
      isLike(coming) &&
      isUnique(coming)
    ) {
      paid.set(coming, payment);
    } else if (!payment.isHidden && payment.day > lostUntil) others.push(payment);
  }
}

/** The occurrences of a stream that these payments of its merchant complete, oldest first, each with its payment. */
export function pairPayments(stream: PaidStream, payments: Payment[]) {
  const candidates = payments
    .filter(({ cents }) => Math.sign(cents) === Math.sign(stream.cents ?? 0))
    .map((payment) => ({ ...payment, day: toDayNumber(payment.date) }))
    .sort((a, b) => a.day - b.day || compareSight(a, b));
  const [first, last] = [candidates[0], candidates.at(-1)];
  if (!first || !last) return [];
  const dues = listDue(stream, first.day - MAX_DAYS_ASTRAY, last.day + MAX_DAYS_ASTRAY);
  const paid = new Map<Due, Candidate>();
  pairNear(dues, candidates, paid, (due, payment) => !isOdd(due, payment));
  const lostUntil = stream.lastLostPaymentOn ? toDayNumber(stream.lastLostPaymentOn) + daysAhead(stream) : -Infinity;
  pairAstray(dues, candidates, paid, lostUntil);
  // One of quite another amount is none before the day itself, nor where a likelier one came on another day.
  pairNear(dues, candidates, paid, (due, payment) => payment.day >= due.day);
  return dues.flatMap((due) => {
    const payment = paid.get(due);
    return payment && !payment.isHidden ? { due: due.date, payment } : [];
  });
}
