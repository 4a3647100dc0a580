import { countBy } from 'es-toolkit';
import { listWords } from '../../common/rules/statements/bankTexts.ts';
import { toDayNumber } from '../accounts/days.ts';
import { inSteps } from '../frame/turns.ts';

/** A row of a file, or a transaction that the account has. */
export interface Booking {
  id: string;
  date: string;
  cents: number;
  /** What a bank or a file calls it; absent where a person chose the name, who may have called it anything. */
  words?: string;
}

/** A purchase of Friday may be booked on Monday, and with holidays it takes longer. */
const USUAL_DELAY = 3;
const LONGEST_DELAY = 5;
/** So many amounts that are there once in both say how much later the one books. A seldom delay may be of two purchases. */
const MIN_TELLING = 3;
const MIN_SHARE_OF_DELAY = 0.05;
/** Two sources that agree on so many transactions, and on so large a part of them, each have all of these days. */
const MIN_AGREED = 20;
const MIN_SHARE_AGREED = 0.75;
/** Of so many of one amount within a few days, no two are told apart by their words. */
const MAX_COMPARED = 50;

/** A shop is named by the first words that say anything. */
const MAX_NAMES = 8;

const toNames = (words: string) => listWords(words.toLowerCase(), { areNames: true }).slice(0, MAX_NAMES);

/** Whether a name is short for another, as "amzn" is for "amazon". */
function isShortFor(short: string, long: string) {
  if (short.length > long.length || short[0] !== long[0]) return false;
  let at = 0;
  for (const letter of long) if (letter === short[at]) at += 1;
  return at === short.length;
}

function createComparison() {
  const known = new Map<string, string[]>();
  function namesOf(words: string) {
    const names = known.get(words) ?? toNames(words);
    known.set(words, names);
    return names;
  }
  /** Whether two could be the same by what they are called. */
  return (one: string | undefined, other: string | undefined) => {
    if (one === undefined || other === undefined || one === other) return true;
    const [ours, theirs] = [namesOf(one), namesOf(other)];
    if (ours.length === 0 || theirs.length === 0) return true;
    return ours.some((name) => theirs.some((each) => isShortFor(name, each) || isShortFor(each, name)));
  };
}

type Range = readonly [first: number, last: number];

const isWithin = ([first, last]: Range, [from, to]: Range) => first <= from && to <= last;

interface Dated extends Booking {
  day: number;
}

/** All of one source: each amount's, the earliest first. */
function* arrange(bookings: readonly Booking[]) {
  const byAmount = new Map<number, Dated[]>();
  let days: Range = [Infinity, -Infinity];
  for (const booking of bookings) {
    const day = toDayNumber(booking.date);
    days = [Math.min(days[0], day), Math.max(days[1], day)];
    const same = byAmount.get(booking.cents);
    if (same) same.push({ ...booking, day });
    else byAmount.set(booking.cents, [{ ...booking, day }]);
    yield;
  }
  for (const same of byAmount.values()) {
    same.sort((one, other) => one.day - other.day);
    yield;
  }
  return { byAmount, days };
}

function* search(rows: readonly Booking[], bookings: readonly Booking[]): Generator<void, Map<string, string>> {
  const isAlike = createComparison();
  const areAlike = (row: Booking, booking: Booking) => isAlike(row.words, booking.words);
  const [file, account] = [yield* arrange(rows), yield* arrange(bookings)];
  const pairs = [...file.byAmount].map(([cents, ofFile]) => ({ ofFile, ofAccount: account.byAmount.get(cents) ?? [] }));
  // Whoever writes the same words also gives the same days, so what lies beside theirs is something else.
  const said = new Set(bookings.map(({ words }) => words).filter(Boolean));
  const isOneSource = rows.some(({ words }) => said.has(words));

  function findDelays(): Range {
    const delays = pairs.flatMap(({ ofFile: [row, ...others], ofAccount: [booking, ...more] }) => {
      const isTelling = row && booking && others.length + more.length === 0 && areAlike(row, booking);
      return isTelling && Math.abs(booking.day - row.day) <= LONGEST_DELAY ? booking.day - row.day : [];
    });
    if (delays.length < MIN_TELLING) return [-USUAL_DELAY, USUAL_DELAY];
    const counts = Object.entries(countBy(delays, (delay) => delay));
    const usual = counts.flatMap(([delay, count]) =>
      count >= delays.length * MIN_SHARE_OF_DELAY ? Number(delay) : [],
    );
    return [Math.min(...usual), Math.max(...usual)];
  }

  const found = new Map<string, string>();
  const taken = new Set<string>();
  /** Goes through both in the order of their days, so that of a daily coffee, none is left in between. */
  function* match([least, most]: Range, fits: (row: Booking, booking: Booking) => boolean) {
    for (const { ofFile, ofAccount } of pairs) {
      const isSingle = !isOneSource && ofFile.length === 1 && ofAccount.length === 1;
      /** Whether what the one tells has to be in the other as well. */
      const areBothTold = (row: Dated, booking: Dated) =>
        (isWithin(account.days, [row.day, row.day]) && isWithin(file.days, [booking.day, booking.day])) ||
        isWithin(account.days, [row.day + least, row.day + most]) ||
        isWithin(file.days, [booking.day - most, booking.day - least]);
      let next = 0;
      for (const row of ofFile) {
        yield;
        if (found.has(row.id)) continue;
        const isOver = ({ id, day }: Dated) => taken.has(id) || day < row.day + least;
        while (next < ofAccount.length && isOver(ofAccount[next]!)) next += 1;
        const booking = ofAccount
          .slice(next, next + MAX_COMPARED)
          .find(
            (each) =>
              !taken.has(each.id) &&
              each.day <= row.day + most &&
              (isSingle || areBothTold(row, each)) &&
              fits(row, each),
          );
        if (!booking) continue;
        found.set(row.id, booking.id);
        taken.add(booking.id);
      }
    }
  }

  const delays = findDelays();
  const anyDelay = [-LONGEST_DELAY, LONGEST_DELAY] as const;
  if (isWithin(delays, [0, 0])) yield* match([0, 0], (row, booking) => row.words === booking.words);
  yield* match(delays, areAlike);
  yield* match(anyDelay, areAlike);
  const told = rows.filter(({ date }) => isWithin(account.days, [toDayNumber(date), toDayNumber(date)])).length;
  // What is left of equal amounts is the same, whatever each of them calls it.
  if (found.size >= MIN_AGREED && found.size >= told * MIN_SHARE_AGREED) yield* match(anyDelay, () => true);
  return found;
}

/**
 * Finds the rows of a file that the account has already, with the transaction that each of them is. A transaction is only one
 * row, so two equal coffees on a day stay two. One source may tell the day of a purchase, and the other that of its booking: how
 * far these lie apart is learned from what both have once. Where only one of them tells of those days, who buys the same every
 * day has bought it again.
 */
export const findKnown = (rows: readonly Booking[], bookings: readonly Booking[]) => inSteps(search(rows, bookings));
