import { memoize } from 'es-toolkit';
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

/** A purchase of Friday may be booked on Monday. */
const MAX_DAYS_APART = 3;
/** With holidays it takes longer. */
const MOST_DAYS_APART = 5;
/** Two sources that agree on so many transactions, and on so large a part of them, each have all of these days. */
const MIN_AGREED = 20;
const MIN_SHARE_AGREED = 0.75;
/** Of so many on one day and of one amount, no two are told apart by their words. */
const MAX_COMPARED = 50;

/** A shop is named by the first words that say anything. */
const MAX_NAMES = 8;

/** What banks write on every line. */
const COMMON =
  /^(pos|ach|debit|credit|card|purchase|payment|transfer|from|the|inc|llc|ltd|com|www|http|https|and|recurring|online|web|id|ref)$/;

const toNames = (words: string) =>
  (words.toLowerCase().match(/\p{L}{3,}/gu) ?? []).filter((word) => !COMMON.test(word)).slice(0, MAX_NAMES);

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

const placeOf = (day: number, cents: number) => `${day} ${cents}`;

/** The first and the last day of which a source tells. */
export type Span = readonly [first: string, last: string];

const spanOf = (bookings: readonly Booking[]): Span => [
  bookings.reduce((first, { date }) => (date < first ? date : first), '9999'),
  bookings.reduce((last, { date }) => (date > last ? date : last), ''),
];

const isIn = ([first, last]: Span, { date }: Booking) => date >= first && date <= last;

/** Like `Map.groupBy`, in steps. */
function* group<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key) {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const there = groups.get(key);
    if (there) there.push(item);
    else groups.set(key, [item]);
    yield;
  }
  return groups;
}

/** Numbers the stretches of days on which the same was paid again and again. */
function* numberStretches(bookings: readonly Booking[]) {
  const stretches = new Map<string, number>();
  for (const [cents, same] of yield* group(bookings, (booking) => booking.cents)) {
    const days = [...new Set(same.map(({ date }) => toDayNumber(date)))].sort((one, other) => one - other);
    let stretch = 0;
    for (const [index, day] of days.entries()) {
      if (day - (days[index - 1] ?? day) > MAX_DAYS_APART) stretch += 1;
      stretches.set(placeOf(day, cents), stretch);
    }
  }
  return ({ date, cents }: Booking) => `${stretches.get(placeOf(toDayNumber(date), cents))} ${cents}`;
}

const groupByPlace = (bookings: readonly Booking[]) =>
  group(bookings, ({ date, cents }) => placeOf(toDayNumber(date), cents));

function* search(rows: readonly Booking[], bookings: readonly Booking[]): Generator<void, Map<string, string>> {
  const isAlike = createComparison();
  const found = new Map<string, string>();
  const [ofRows, ofBookings] = [spanOf(rows), spanOf(bookings)];
  const [ofFile, ofAccount] = [yield* groupByPlace(rows), yield* groupByPlace(bookings)];

  const sameWords = yield* group(bookings, ({ date, cents, words }) => `${date} ${cents} ${words}`);
  for (const { id, date, cents, words } of rows) {
    yield;
    const booking = sameWords.get(`${date} ${cents} ${words}`)?.pop();
    if (booking) found.set(id, booking.id);
  }
  const taken = new Set(found.values());
  const left = yield* groupByPlace(bookings.filter(({ id }) => !taken.has(id)));

  function take(row: Booking, day: number, fits: (booking: Booking) => boolean) {
    const there = left.get(placeOf(day, row.cents)) ?? [];
    const at = there.slice(0, MAX_COMPARED).findIndex(fits);
    const [booking] = at < 0 ? [] : there.splice(at, 1);
    if (booking) found.set(row.id, booking.id);
    return booking !== undefined;
  }

  /** Whether its source has the same on another day as near as that. */
  const findHabits = (source: typeof ofFile) =>
    memoize(({ id, date, cents, words }: Booking) => {
      const day = toDayNumber(date);
      for (let apart = -MAX_DAYS_APART; apart <= MAX_DAYS_APART; apart++) {
        const near = apart === 0 ? [] : (source.get(placeOf(day + apart, cents)) ?? []);
        if (near.slice(0, MAX_COMPARED).some((other) => other.id !== id && isAlike(words, other.words))) return true;
      }
      return false;
    });
  const [isHabitOfFile, isHabitOfAccount] = [findHabits(ofFile), findHabits(ofAccount)];

  function* takeFrom(apart: readonly number[], fits: (row: Booking, booking: Booking) => boolean) {
    for (const row of rows) {
      if (found.has(row.id)) continue;
      yield;
      const day = toDayNumber(row.date);
      apart.some((days) => take(row, day + days, (booking) => fits(row, booking)));
    }
  }
  // Whoever writes the same words also gives the same days, so what lies beside theirs is something else.
  const said = new Set(bookings.map(({ words }) => words).filter(Boolean));
  const isOneSource = rows.some(({ words }) => said.has(words));
  const areBothTold = (row: Booking, booking: Booking) => isIn(ofBookings, row) && isIn(ofRows, booking);
  yield* takeFrom([0], (row, booking) => isAlike(row.words, booking.words));
  for (let days = 1; days <= MAX_DAYS_APART; days++) {
    yield* takeFrom(
      [-days, days],
      (row, booking) =>
        isAlike(row.words, booking.words) &&
        (areBothTold(row, booking) || (!isOneSource && !isHabitOfFile(row) && !isHabitOfAccount(booking))),
    );
  }

  // Of the same on many days, each booked a day later, only the first and the last are left by now.
  const stretchOf = yield* numberStretches([...rows, ...bookings]);
  const rest = yield* group(
    [...left.values()].flat().filter((booking) => isIn(ofRows, booking)),
    stretchOf,
  );
  for (const row of rows) {
    if (found.has(row.id) || row.words === undefined) continue;
    yield;
    const there = rest.get(stretchOf(row)) ?? [];
    const at = there
      .slice(0, MAX_COMPARED)
      .findIndex(
        (booking) => booking.words !== undefined && areBothTold(row, booking) && isAlike(row.words, booking.words),
      );
    const [booking] = at < 0 ? [] : there.splice(at, 1);
    if (booking) found.set(row.id, booking.id);
  }

  const told = rows.filter((row) => isIn(ofBookings, row)).length;
  if (found.size < MIN_AGREED || found.size < told * MIN_SHARE_AGREED) return found;
  // What is left of equal amounts is the same, whatever each of them calls it.
  const isFound = new Set(found.values());
  for (const [place, there] of left) {
    left.set(
      place,
      there.filter(({ id }) => !isFound.has(id)),
    );
  }
  yield* takeFrom([0], areBothTold);
  for (let days = 1; days <= MOST_DAYS_APART; days++) yield* takeFrom([-days, days], areBothTold);
  return found;
}

/**
 * Finds the rows of a file that the account has already, with the transaction that each of them is. A transaction is only one
 * row, so two equal coffees on a day stay two. Banks may book a day or two later: such a row is the nearest one that is left.
 * But who buys the same every day has bought it again, unless both tell of these days: then each has all that was bought.
 */
export const findKnown = (rows: readonly Booking[], bookings: readonly Booking[]) => inSteps(search(rows, bookings));
