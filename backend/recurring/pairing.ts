import { keyBy, once, partition } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import {
  compare,
  compareSight,
  daysAhead,
  daysBetween,
  differenceOf,
  isOdd,
  listDue,
  MAX_RATIO_ABOUT,
  ratioOf,
  toleranceOf,
  type Candidate,
  type Due,
  type Payment,
} from './likeness.ts';
import { withoutBeginning, type Termed } from './terms.ts';

type PaidStream = Termed & {
  id?: string;
  /** False once it is canceled. */
  isActive?: boolean;
  /** Its latest payment that is gone for good, if any is. */
  lastLostPaymentOn?: string | null;
  mergedOn?: string | null;
  createdAt?: string;
};

/** What a payment completes, whatever else its merchant is paid for. */
export interface Settled {
  streamId: string;
  date: string;
  /** Null once it is gone. */
  transactionId: string | null;
  paidOn: string;
  cents: number;
}

/** How many days a payment of about the expected amount may lie from its day where nothing nearer came. */
const MAX_DAYS_ASTRAY = 31;
const DAYS_PER_YEAR = 366;

/** Up to there, an amount is about what was fixed, or what it was where another merchant may have been paid. */
const MAX_RATIO_CLOSE = 1.25;

/** A stream on its way to its payments, which others of its merchant may have as well. */
interface Pairing {
  stream: PaidStream;
  dues: Due[];
  candidates: Candidate[];
  paid: Map<Due, Candidate>;
  /** What the merchant's other streams usually come to. */
  otherCents: number[];
  /** After which day the merchant is known to be paid for other things, too. */
  findFirstOther: () => number;
}

/** Whether none of the merchant's other streams comes nearer to the amount. */
const isLikeliest = ({ otherCents }: Pairing, due: Due, payment: Candidate) =>
  otherCents.every((cents) => Math.abs(payment.cents - cents) >= differenceOf(due, payment));

/**
 * Whether a payment can be that of a bill at all. Where the merchant is paid for other things too, it has to come to what is
 * expected, or near its day to about that. Before the merchant became one with another, it may just as well have been that
 * one's.
 */
function canComplete({ stream: { mergedOn }, findFirstOther }: Pairing, due: Due, payment: Candidate) {
  const ratio = ratioOf(due, payment);
  if (ratio === 1) return true;
  if (mergedOn && payment.date <= mergedOn) {
    return ratio <= MAX_RATIO_CLOSE && (due.isApproximate || payment.day === due.day);
  }
  if (payment.day <= findFirstOther()) return true;
  if (due.isApproximate) return ratio <= MAX_RATIO_ABOUT;
  return ratio <= MAX_RATIO_CLOSE && daysBetween(due, payment) <= due.tolerance;
}

/** Adds the likeliest payment of the days around each occurrence that is still open, out of those that fit. */
function pairNear(
  { dues, candidates, paid }: Pick<Pairing, 'dues' | 'candidates' | 'paid'>,
  taken: Set<Candidate>,
  fits: (due: Due, payment: Candidate) => boolean,
) {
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
    taken.add(best);
    // Where the terms changed, the next occurrence may be near as well.
    start = free.indexOf(best, start) + 1;
  }
}

/**
 * Adds what came on quite another day. A late payment completes what is still open. An early one has to be as near
 * to the day to come as to the last. Both are told by their amounts from what else the merchant is paid for. What was
 * due until a day may have been completed by payments that are lost.
 */
function pairAstray(pairing: Pairing, taken: Set<Candidate>) {
  const { stream, dues, candidates, paid } = pairing;
  const lostUntil = stream.lastLostPaymentOn ? toDayNumber(stream.lastLostPaymentOn) + daysAhead(stream) : -Infinity;
  const others: Candidate[] = [];
  /** By how much the nearest of the others misses an amount, and how many of them have been looked at. */
  const nearest = new Map<Due, { difference: number; seen: number }>();
  function findNearest(due: Due) {
    const known = nearest.get(due) ?? { difference: Infinity, seen: 0 };
    nearest.set(due, known);
    for (const other of others.slice(known.seen)) {
      if (due.day - other.day <= DAYS_PER_YEAR) known.difference = Math.min(known.difference, differenceOf(due, other));
    }
    known.seen = others.length;
    return known.difference;
  }
  let next = 0;
  for (const payment of candidates) {
    while ((dues[next]?.day ?? Infinity) <= payment.day) next++;
    const [last, coming] = [dues[next - 1], dues[next]];
    if (taken.has(payment) || !last) continue;

    const isLike = (due: Due) =>
      daysBetween(due, payment) <= MAX_DAYS_ASTRAY &&
      ratioOf(due, payment) <= MAX_RATIO_ABOUT &&
      isLikeliest(pairing, due, payment) &&
      canComplete(pairing, due, payment);
    const isUnique = (due: Due) => findNearest(due) > differenceOf(due, payment);
    if (last.day > lostUntil && !paid.has(last) && isLike(last) && (payment.cents === last.cents || isUnique(last))) {
      paid.set(last, payment);
      taken.add(payment);
    } else if (
      coming &&
      !paid.has(coming) &&
      daysBetween(coming, payment) <= daysBetween(last, payment) &&
      isLike(coming) &&
      isUnique(coming)
    ) {
      paid.set(coming, payment);
      taken.add(payment);
    } else if (!payment.isHidden) others.push(payment);
  }
}

/** Each step is for all streams before the next, so that none takes what is rather another's. */
function pairInTurn(pairings: Pairing[], taken: Set<Candidate>) {
  function pairAllNear(fits: (due: Due, payment: Candidate, pairing: Pairing) => boolean) {
    for (const pairing of pairings) {
      pairNear(pairing, taken, (due, payment) => fits(due, payment, pairing) && canComplete(pairing, due, payment));
    }
  }
  pairAllNear((due, payment) => payment.cents === due.cents);
  pairAllNear((due, payment, pairing) => !isOdd(due, payment) && isLikeliest(pairing, due, payment));
  pairAllNear((due, payment) => !isOdd(due, payment));
  for (const pairing of pairings) pairAstray(pairing, taken);
  // One of quite another amount is none before the day itself, nor where a likelier one came on another day.
  pairAllNear((due, payment) => payment.day >= due.day);
}

/**
 * The first day on which a merchant was paid for something that is no bill, however much its bills vary and stray. What was
 * known when a bill was entered holds for all of its past, and later purchases change none of it.
 */
function findFirstOther({ createdAt = '' }: PaidStream, streams: PaidStream[], candidates: Candidate[]) {
  const [first, last] = [candidates[0]?.day ?? 0, candidates.at(-1)?.day ?? 0];
  const taken = new Set<Candidate>();
  const pairings = streams.map((stream) => {
    const tolerance = daysAhead(stream);
    const dues = listDue(withoutBeginning(stream), first - tolerance, last + tolerance);
    return { dues: dues.map((due) => ({ ...due, tolerance })), candidates, paid: new Map<Due, Candidate>() };
  });
  for (const pairing of pairings) pairNear(pairing, taken, (due, payment) => payment.cents === due.cents);
  for (const [index, pairing] of pairings.entries()) {
    const nearDays = toleranceOf(streams[index]!);
    pairNear(pairing, taken, (due, payment) => !isOdd(due, payment) || daysBetween(due, payment) <= nearDays);
  }
  const other = candidates.find((payment) => !payment.isHidden && !taken.has(payment));
  if (!other) return Infinity;
  return other.date <= createdAt ? -Infinity : other.day;
}

/** Gives the look-up of settled payments. For one that is gone or out of sight, a new connection may have brought it again. */
function makeSettledFinder(payments: Candidate[], settled: Settled[], taken: Set<Candidate>) {
  const byId = new Map(payments.map((payment) => [payment.id, payment]));
  const known = new Set(settled.map(({ transactionId }) => transactionId));
  const keyOf = ({ date, cents }: Pick<Payment, 'date' | 'cents'>) => `${date} ${cents}`;
  const others = Map.groupBy(
    payments.filter(({ id, isHidden }) => !isHidden && !known.has(id)),
    keyOf,
  );
  return ({ transactionId, paidOn, cents }: Settled) => {
    const own = byId.get(transactionId ?? '');
    if (own && !own.isHidden) return own;
    const again = others.get(keyOf({ date: paidOn, cents }))?.shift();
    if (own && again) taken.add(own);
    return again ?? own;
  };
}

/**
 * The occurrences that the payments of one merchant complete, oldest first, each with its payment: a list for each of its
 * streams. What is settled stays.
 */
export function pairTogether(streams: PaidStream[], payments: Payment[], settled: Settled[] = []) {
  const all = payments
    .map((payment) => ({ ...payment, day: toDayNumber(payment.date) }))
    .sort((a, b) => a.day - b.day || compareSight(a, b));
  const settledOf = Map.groupBy(settled, ({ streamId }) => streamId);
  const taken = new Set<Candidate>();
  const findSettled = once(() => makeSettledFinder(all, settled, taken));
  const pairings = streams.map((stream): Pairing => {
    const isAlike = ({ cents }: { cents: number | null }) => Math.sign(cents ?? 0) === Math.sign(stream.cents ?? 0);
    const candidates = all.filter(isAlike);
    const [first, last] = [candidates[0], candidates.at(-1)];
    const dues = first && last ? listDue(stream, first.day - MAX_DAYS_ASTRAY, last.day + MAX_DAYS_ASTRAY) : [];
    const paid = new Map<Due, Candidate>();
    const dueOn = keyBy(dues, ({ date }) => date);
    for (const one of settledOf.get(stream.id ?? '') ?? []) {
      const due = dueOn[one.date];
      const payment = due && findSettled()(one);
      if (!payment || !isAlike(payment)) continue;
      paid.set(due, payment);
      taken.add(payment);
    }
    const alike = streams.filter(isAlike);
    const otherCents = alike.flatMap((other) => (other === stream ? [] : (other.cents ?? 0)));
    return {
      ...{ stream, dues, candidates, paid, otherCents },
      findFirstOther: once(() => findFirstOther(stream, alike, candidates)),
    };
  });
  // One that was canceled gets what the others leave.
  for (const some of partition(pairings, ({ stream }) => stream.isActive !== false)) pairInTurn(some, taken);

  return pairings.map(({ dues, paid }) =>
    dues.flatMap((due) => {
      const payment = paid.get(due);
      return payment && !payment.isHidden ? { due: due.date, payment } : [];
    }),
  );
}

/** The same for a merchant's only stream. */
export const pairPayments = (stream: PaidStream, payments: Payment[]) => pairTogether([stream], payments)[0] ?? [];
