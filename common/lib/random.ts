import { partition, shuffle } from 'es-toolkit';

/** A whole number from 0 up to, but not including, `max`. */
export function randomNumber(max: number): number {
  return Math.floor(Math.random() * Math.floor(max));
}

export function randomArrayElement<T>(items: readonly [T, ...T[]]): T;
export function randomArrayElement<T>(items: readonly T[]): T | undefined;
export function randomArrayElement<T>(items: readonly T[]) {
  return items[randomNumber(items.length)];
}

export function shuffleArray<T>(items: readonly T[]): T[] {
  return shuffle(items);
}

/** Shuffles answer options but keeps those whose `field` is `value`, such as "Other", at the end. */
export function shuffleArrayWithFixedLastOption<T, Field extends keyof T>(
  items: readonly T[],
  value: T[Field],
  field: Field,
): T[] {
  const [last, rest] = partition(items, (item) => item[field] === value);
  return [...shuffle(rest), ...last];
}

/** Mulberry32: numbers in [0, 1), the same sequence for the same seed. */
export function seededRandom(seed: number): () => number {
  let state = seed | 0;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** A repeatable sample series: all values draw from one seeded generator, in order. */
export function noisySeries<T>(count: number, seed: number, getValue: (index: number, random: () => number) => T): T[] {
  const random = seededRandom(seed);
  return Array.from({ length: count }, (_, index) => getValue(index, random));
}
