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

/** How many days a payment may lie from its day. */
export const toleranceOf = ({ frequency }: Pick<Schedule, 'frequency'>) => (frequency === 'weekly' ? 3 : 5);

/** How many days before its day a payment may come at most: half a period. */
export const daysAhead = ({ frequency }: Pick<Schedule, 'frequency'>) =>
  Math.max(toleranceOf({ frequency }), Math.ceil(periodOf(frequency) / 2));

/** Up to there, an amount is about what was estimated. */
export const MAX_RATIO_ABOUT = 2;

export type Candidate = Payment & { day: number };

export type Due = ReturnType<typeof listDue>[number];

export const listDue = (stream: Termed, firstDay: number, lastDay: number) =>
  listExpected(stream, fromDayNumber(firstDay), fromDayNumber(lastDay)).map(({ date, terms }) => ({
    date,
    day: toDayNumber(date),
    cents: terms.cents ?? 0,
    isApproximate: terms.isApproximate,
    tolerance: toleranceOf(terms),
  }));

export const daysBetween = (due: Due, payment: Candidate) => Math.abs(payment.day - due.day);

export const ratioOf = (due: Due, payment: Candidate) => Math.max(payment.cents / due.cents, due.cents / payment.cents);

export const differenceOf = (due: Due, payment: Candidate) => Math.abs(payment.cents - due.cents);

export const isOdd = (due: Due, payment: Candidate) => ratioOf(due, payment) > MAX_AMOUNT_RATIO;

/** A new connection brings again what a deleted account has. */
export const compareSight = (one: Payment, other: Payment) => Number(!!one.isHidden) - Number(!!other.isHidden);

/** Which of two is the likelier one: the nearer, and of two as near the one of the likelier amount. */
export const compare = (due: Due, one: Candidate, other: Candidate) =>
  compareSight(one, other) ||
  daysBetween(due, one) - daysBetween(due, other) ||
  differenceOf(due, one) - differenceOf(due, other);
