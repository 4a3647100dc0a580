/*
 * Lists calendar words in lower case, which text has to be in before it is matched, and turns
 * ordinals into numbers.
 */
import type { Unit } from './periods.ts';

export const UNITS: Unit[] = ['day', 'week', 'month', 'quarter', 'year'];
export const MONTHS = 'january february march april may june july august september october november december'.split(
  ' ',
);
export const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const ORDINALS = ['first', 'second', 'third', 'fourth'];

/** "First" and "1st" are 1, "fourth" is 4, "12th" is 12. */
export function toOrdinal(word = '') {
  const index = ORDINALS.indexOf(word);
  // "0th" gives 0 and an unknown word NaN, and both become undefined.
  return index === -1 ? Number(/^(\d{1,2})(?:st|nd|rd|th)$/.exec(word)?.[1]) || undefined : index + 1;
}
