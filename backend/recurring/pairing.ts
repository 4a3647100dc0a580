import { minBy } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import {
  compareFits,
  listDue,
  makeFitFinder,
  type Candidate,
  type Due,
  type Fit,
  type PaidStream,
  type Payment,
} from './likeness.ts';
import { ratioOf } from './rhythm.ts';

/** A due date that stays paid, whatever else its merchant is paid for. */
export interface Settled {
  streamId: string;
  date: string;
  /** Null once it is gone. */
  transactionId: string | null;
  paidOn: string;
  cents: number;
}

const YEAR_DAYS = 365;

/**
 * How many earlier payments like it make a payment one of the other things that its merchant is paid for. While the
 * merchant is new, a single one does.
 */
const OFTEN = 2;
const NEW_MERCHANT_DAYS = 120;

/** How many do that aren't like it, but still come nearer to its amount than the bill does. */
const OFTEN_NEARER = 8;

/** The greatest ratio between two payments that are alike. */
const MAX_RATIO_ALIKE = 1.5;

const keyOf = ({ date, cents }: Pick<Payment, 'date' | 'cents'>) => `${date} ${cents}`;

interface Others {
  payments: Candidate[];
  /** Whether a bill has taken a payment of this day and amount. */
  isTaken: (payment: Candidate) => boolean;
  fits: Fit[][];
}

/**
 * Whether a payment is for something else than this bill: it fits no better than what its merchant was often paid for
 * in the year before and no bill has taken. Off its day, only its amount tells. The expected amount is the bill, unless
 * it comes early.
 */
function isOther({ due, payment, isNear, isOnce, distance }: Fit, { payments, isTaken, fits }: Others) {
  const isExpected = payment.cents === due.cents && payment.day >= due.day - due.tolerance;
  if (isExpected || payment.isRecurring) return false;
  const ratio = ratioOf(due, payment);
  const often = payment.day - payments[0]!.day > NEW_MERCHANT_DAYS ? OFTEN : 1;
  let [alike, nearer] = [0, 0];
  for (let index = payment.index - 1; index >= 0; index--) {
    const other = payments[index]!;
    if (payment.day - other.day > YEAR_DAYS) return false;
    if (other.isHidden || other.day === payment.day) continue;
    const closest = minBy(fits[index]!, (fit) => fit.distance);
    // Single purchases say nothing of a payment that comes again and again.
    if (!closest || (closest.isOnce && !isOnce) || isTaken(other)) continue;
    const difference = ratioOf(other, payment);
    if (difference < ratio) nearer++;
    if ((!isNear || closest.distance <= distance) && difference <= Math.max(ratio, MAX_RATIO_ALIKE)) alike++;
    if (alike >= often || nearer >= OFTEN_NEARER) return true;
  }
  return false;
}

/** Reads which due dates stay paid and by what, and the payments out of sight that a new connection has brought again since. */
function readSettled(dues: Due[], payments: Candidate[], settled: Settled[]) {
  const paid = new Map<Due, Candidate | undefined>();
  const replaced: Candidate[] = [];
  if (settled.length === 0) return { paid, replaced };
  const byId = new Map(payments.map((payment) => [payment.id, payment]));
  const known = new Set(settled.map(({ transactionId }) => transactionId));
  const others = Map.groupBy(
    payments.filter(({ id, isHidden }) => !isHidden && !known.has(id)),
    keyOf,
  );
  const dueOf = new Map(dues.map((due) => [`${due.stream.id} ${due.date}`, due]));
  for (const { streamId, date, transactionId, paidOn, cents } of settled) {
    const due = dueOf.get(`${streamId} ${date}`);
    if (!due?.isKnown) continue;
    const own = byId.get(transactionId ?? '');
    const again = own && !own.isHidden ? undefined : others.get(keyOf({ date: paidOn, cents }))?.shift();
    const payment = again ?? own;
    if (own && again) replaced.push(own);
    if (payment ? payment.cents * due.cents > 0 : due.isLost) paid.set(due, payment);
  }
  return { paid, replaced };
}

/**
 * The occurrences that the payments of one merchant complete, oldest first, each with its payment: a list for each of its
 * streams. What is settled stays.
 */
export function pairTogether(streams: PaidStream[], given: Payment[], settled: Settled[] = []) {
  const payments = given
    .filter(({ isRecurring }) => isRecurring !== false)
    .map((payment) => ({ ...payment, day: toDayNumber(payment.date) }))
    .sort((a, b) => a.day - b.day)
    .map((payment, index): Candidate => ({ ...payment, index }));
  const [first, last] = [payments[0]?.day ?? 0, payments.at(-1)?.day ?? 0];
  const dues = streams.map((stream) => listDue(stream, first, last));
  const all = dues.flat();
  const { paid, replaced } = readSettled(all, payments, settled);
  /** The payments that bills have taken, each with what it completes. */
  const taken = new Map<Candidate, Due | undefined>(replaced.map((payment) => [payment, undefined]));
  for (const [due, payment] of paid) if (payment) taken.set(payment, due);
  // An account may be there twice, and tells of each payment again.
  const alike = Map.groupBy(payments, keyOf);
  const isTaken = (payment: Candidate) => alike.get(keyOf(payment))!.some((same) => taken.has(same));
  /** Whether the payment's double completes another day of the same bill. */
  const isDouble = ({ due, payment }: Fit) =>
    alike.get(keyOf(payment))!.some((same) => {
      const completed = taken.get(same);
      return same.accountId !== payment.accountId && completed?.stream === due.stream && completed !== due;
    });
  const findFits = makeFitFinder(all, payments);
  const fits: Fit[][] = [];
  const best = new Map<Due, Fit>();

  /** Gives a payment the best due date that has none better. Returns the one that had it until now. */
  function place(payment: Candidate) {
    for (const fit of fits[payment.index]!) {
      const current = best.get(fit.due);
      const isBetter = fit.isPossible && !paid.has(fit.due) && (!current || compareFits(fit, current) < 0);
      if (!isBetter || isDouble(fit) || isOther(fit, { payments, isTaken, fits })) continue;
      best.set(fit.due, fit);
      taken.set(payment, fit.due);
      if (current) taken.delete(current.payment);
      return current?.payment;
    }
    return undefined;
  }
  // One by one, as they came: a later payment may take another's day, but never leaves one open that was paid.
  for (const payment of payments) {
    fits.push(findFits(payment));
    let next = taken.has(payment) ? undefined : payment;
    while (next) next = place(next);
  }

  return dues.map((ofStream) =>
    ofStream.flatMap((due) => {
      const payment = paid.get(due) ?? best.get(due)?.payment;
      return due.isKnown && payment && !payment.isHidden ? { due: due.date, payment } : [];
    }),
  );
}

/** The same for a merchant's only stream. */
export const pairPayments = (stream: PaidStream, payments: Payment[]) => pairTogether([stream], payments)[0] ?? [];
