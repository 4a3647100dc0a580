import { sortBy, sumBy } from 'es-toolkit';
import { daysBetween, toDayNumber } from './days.ts';

/** An account's closing balance on each day, negative where it is owed. The last one holds from then on. */
export interface History {
  firstDay: number;
  dailyCents: number[];
}

export const EARLIEST_DAY = toDayNumber('1970-01-01');

/** An account's balances as somebody gave them at one time. */
export interface GivenBalances {
  /** Later ones are greater. */
  number: number;
  /** By whom: a "member", the "connection" or whatever else values the account by itself, or a file, by its import's id. */
  source: string;
  firstDay: number;
  /** Null for the days of which nothing was said. */
  dailyCents: readonly (number | null)[];
}

/** What comes or goes on a day. */
export interface Move {
  day: number;
  cents: number;
  /** Where somebody typed it in: the number of the last balance given until then, which didn't know of it yet. */
  toldBefore: number | null;
}

/** Adds to balances that were given what was typed in later, and that they didn't know of. */
function addTyped({ number, firstDay, dailyCents }: GivenBalances, moves: readonly Move[]) {
  const unknown = sortBy(
    moves.filter(({ toldBefore }) => toldBefore !== null && toldBefore >= number),
    ['day'],
  );
  let [next, added] = [0, 0];
  return dailyCents.map((cents, index) => {
    while ((unknown[next]?.day ?? Infinity) <= firstDay + index) added += unknown[next++]?.cents ?? 0;
    return cents === null ? null : cents + added;
  });
}

/** The balance that was told of each day. Of two for one day, the connection's holds, or else the newer one. */
function settleTold(told: readonly GivenBalances[], moves: readonly Move[]) {
  const balances = new Map<number, number>();
  const typed = moves.filter(({ toldBefore }) => toldBefore !== null);
  for (const each of sortBy(told, [({ source }) => source === 'connection', 'number'])) {
    for (const [index, cents] of addTyped(each, typed).entries()) {
      if (cents !== null) balances.set(each.firstDay + index, cents);
    }
  }
  return balances;
}

const minOf = (days: Iterable<number>) => [...days].reduce((first, day) => Math.min(first, day), Infinity);
const maxOf = (days: Iterable<number>) => [...days].reduce((last, day) => Math.max(last, day), -Infinity);

/** The first balance that was told, with its day. */
export function findFirstTold(told: readonly GivenBalances[]) {
  const balances = settleTold(told, []);
  const day = minOf(balances.keys());
  return balances.size > 0 ? { day, cents: balances.get(day)! } : undefined;
}

/**
 * Works out an account's balances. One is right for the day of which it was told, with all that came or went on that day. Every
 * other day follows from what came and went: forwards from the last one told before it, and backwards from the first. Where
 * none was told, it adds up from nothing, since the day on which the account was opened.
 */
export function workOutHistory(told: readonly GivenBalances[], moves: readonly Move[], openedOn: number): History {
  const balances = settleTold(told, moves);
  const moved = new Map<number, number>();
  for (const { day, cents } of moves) moved.set(day, (moved.get(day) ?? 0) + cents);

  const firstTold = minOf(balances.keys());
  const begin = balances.size > 0 ? firstTold : openedOn;
  // The day before the first move has what there was until then.
  const firstDay = Math.max(EARLIEST_DAY, Math.min(begin, minOf(moved.keys()) - 1));
  const lastDay = Math.max(begin, maxOf(balances.keys()), maxOf(moved.keys()));
  let cents = balances.get(firstTold) ?? 0;
  for (const [day, change] of moved) {
    if (balances.size > 0 && day >= firstDay && day <= firstTold) cents -= change;
    if (balances.size === 0 && day < firstDay) cents += change;
  }
  const dailyCents = daysBetween(firstDay, lastDay).map(
    (day) => (cents = balances.get(day) ?? cents + (moved.get(day) ?? 0)),
  );
  return { firstDay, dailyCents };
}

/**
 * Works out what a wallet held before it was linked. A bank or a card pays what the wallet has no money for, and the wallet doesn't say
 * so. So it is taken to have begun with as much as it held on the day of linking, and never fell below nothing.
 */
export function workOutWallet(linked: { day: number; cents: number }, moves: readonly Move[]): History {
  const until = moves.filter(({ day }) => day <= linked.day);
  let held = Math.max(0, linked.cents);
  const covered = sortBy([...Map.groupBy(until, ({ day }) => day)], [([day]) => day]).map(([day, ofDay]): Move => {
    const before = held;
    held = Math.max(0, held + sumBy(ofDay, ({ cents }) => cents));
    return { day, cents: held - before, toldBefore: null };
  });
  const told = { number: 0, source: 'connection', firstDay: linked.day, dailyCents: [linked.cents] };
  const { firstDay, dailyCents } = workOutHistory([told], covered, linked.day);
  return { firstDay, dailyCents: [...dailyCents.slice(0, -1).map((cents) => Math.max(0, cents)), linked.cents] };
}
