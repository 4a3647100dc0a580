import type { Unit } from './periods.ts';

export const UNITS: Unit[] = ['day', 'week', 'month', 'quarter', 'year'];
export const MONTHS = [
  'january',
  'february',
  'march',
  'april',
  'may',
  'june',
  'july',
  'august',
  'september',
  'october',
  'november',
  'december',
];
export const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const ORDINALS = ['first', 'second', 'third', 'fourth'];

/** "May I" is no month. */
const BEFORE_MAY = [
  'in',
  'for',
  'during',
  'since',
  'from',
  'to',
  'until',
  'through',
  'and',
  'between',
  'before',
  'after',
  'last',
  'this',
  'about',
  'of',
];

export const toUnit = (word = '') => UNITS.find((unit) => unit === word.replace(/s$/, ''));

/** "5" and "5th", as far as a month has such a day. */
export const toDayOfMonth = (word = '') => {
  const day = Number(/^(\d{1,2})(?:st|nd|rd|th)?$/.exec(word)?.[1]);
  return day >= 1 && day <= 31 ? day : undefined;
};

/** Abbreviations are "mar" or "mar."; "sept" has one letter more. */
export function toMonth(words: string[], index: number) {
  const word = words[index] ?? '';
  const before = words[index - 1] ?? '';
  const hasDay = toDayOfMonth(before) ?? toDayOfMonth(words[index + 1]);
  if (word === 'may' && index > 0 && !BEFORE_MAY.includes(before) && !hasDay) return undefined;
  const month = MONTHS.findIndex(
    (name) => name === word || name.slice(0, 3) === word || (word === 'sept' && name === 'september'),
  );
  return month === -1 ? undefined : month + 1;
}

const toYear = (word = '') => (/^[12]\d{3}$/.test(word) ? Number(word) : undefined);

/** "2025", "of 2025", "in 2025", "this year", "last year", as it may stand after a month. */
export function findYear(words: string[], index: number, today: string) {
  const skipped = ['of', 'in'].includes(words[index] ?? '') ? 1 : 0;
  const year = toYear(words[index + skipped]);
  if (year) return { year, length: skipped + 1 };
  const thisYear = Number(today.slice(0, 4));
  const phrase = words.slice(index + skipped, index + skipped + 2).join(' ');
  const said = new Map([
    ['this year', thisYear],
    ['the year', thisYear],
    ['last year', thisYear - 1],
  ]).get(phrase);
  return said === undefined ? undefined : { year: said, length: skipped + 2 };
}

/** "First" and "1st" are 1, "fourth" is 4. */
export function toOrdinal(word = '') {
  const index = ORDINALS.indexOf(word);
  return index === -1 ? Number(/^([1-4])(?:st|nd|rd|th)$/.exec(word)?.[1]) || undefined : index + 1;
}
