import { isEverydayName } from '../tools/names.ts';
import { findPeriod } from './findPeriod.ts';

interface Limits {
  min?: number;
  max?: number;
}

type ToLimits = (dollars: number) => Limits;

const atLeast: ToLimits = (min) => ({ min });
const atMost: ToLimits = (max) => ({ max });
const exactly: ToLimits = (dollars) => ({ min: dollars, max: dollars });
/** Within a tenth. */
const roughly: ToLimits = (dollars) => ({ min: 0.9 * dollars, max: 1.1 * dollars });
/** "The $311 charge" may have been one of $311.21. */
const inDollars: ToLimits = (dollars) => ({
  min: dollars,
  max: Number.isInteger(dollars) ? dollars + 0.99 : dollars,
});

/** What stands before an amount. */
const LEADS = new Map<string, ToLimits>([
  ['', inDollars],
  ...[
    'over',
    'above',
    'at least',
    ...['more', 'larger', 'bigger', 'higher', 'greater'].map((each) => `${each} than`),
  ].map((lead) => [lead, atLeast] as const),
  ...[
    'under',
    'below',
    'at most',
    'up to',
    ...['less', 'smaller', 'lower', 'cheaper'].map((each) => `${each} than`),
  ].map((lead) => [lead, atMost] as const),
  ...['around', 'about', 'roughly', 'approximately', 'almost'].map((lead) => [lead, roughly] as const),
  ['exactly', exactly],
  // "Did we spend only $200?" is false of more.
  ['only', atMost],
  ['just', atMost],
]);
/** "Just 5 of them" is a count. */
const BEFORE_COUNT = ['only', 'just'];

/** "$50 or more", where "or" has become "and". */
const TAILS = new Map<string, ToLimits>([
  ['and more', atLeast],
  ['and up', atLeast],
  ['and above', atLeast],
  ['and less', atMost],
  ['and under', atMost],
]);

const AMOUNT = /^(\$?)(\d[\d,]*(?:\.\d+)?)(k?)$/;
const DOLLARS = ['dollar', 'dollars', 'bucks', 'usd'];
/** What may follow a number that is money without saying so. "Over 3 coffees" and "over 3 months" aren't. */
const AFTER_AMOUNT =
  `a per on at in for from with without except by during since to and total this last that which i did do
  are is not need needs`.split(/\s+/);

/** "Over 2000" is money, and "over 2026" hardly. */
const isYear = (text: string) => /^20[1-3]\d$/.test(text);
const THOUSANDS = ['k', 'grand', 'thousand'];

/** "$5,000", "86.40", "400k" and "100 dollars" are money for sure. */
function readDollars(words: string[], index: number) {
  const [, sign, digits, thousands] = AMOUNT.exec(words[index] ?? '') ?? [];
  if (!digits) return undefined;
  const isNamed = [...DOLLARS, ...THOUSANDS].includes(words[index + 1] ?? '');
  const isThousands = thousands !== '' || THOUSANDS.includes(words[index + 1] ?? '');
  return {
    dollars: Number(digits.replaceAll(',', '')) * (isThousands ? 1000 : 1),
    length: isNamed ? 2 : 1,
    isMoney: sign !== '' || isNamed || /,|\.\d\d$|\d{5}/.test(digits),
    isThousands,
    isYear: isYear(digits),
  };
}

/** "Between 100 and 200 dollars" */
function findRange(words: string[], index: number): (Limits & { length: number }) | undefined {
  if (!['between', 'from'].includes(words[index] ?? '')) return undefined;
  const first = readDollars(words, index + 1);
  const joint = index + 1 + (first?.length ?? 0);
  const second = ['and', 'to'].includes(words[joint] ?? '') ? readDollars(words, joint + 1) : undefined;
  if (!first || !second) return undefined;
  const next = words[joint + 1 + second.length];
  const areBare = words[index] === 'between' && !first.isYear && (next === undefined || AFTER_AMOUNT.includes(next));
  if (!(first.isMoney || second.isMoney || areBare)) return undefined;
  return { min: first.dollars, max: second.dollars, length: joint + 1 + second.length - index };
}

/** Whether a number stands after "over" or "less than", which makes more of it than a count. */
export const isLimited = (words: string[], index: number) =>
  [1, 2]
    .map((length) => words.slice(Math.max(0, index - length), index).join(' '))
    .some((lead) => lead !== '' && LEADS.has(lead) && !BEFORE_COUNT.includes(lead));

/** The limits that begin at this word: "over $50", "less than 20 dollars", or "$18.50" itself. */
export function findAmount(words: string[], index: number, today: string): (Limits & { length: number }) | undefined {
  const range = findRange(words, index);
  if (range) return range;
  for (const length of [0, 1, 2]) {
    const found = readDollars(words, index + length);
    if (!found) continue;
    const phrase = words.slice(index, index + length).join(' ');
    const end = index + length + found.length;
    const next = words[end];
    const endsHere = next === undefined || AFTER_AMOUNT.includes(next) || findPeriod(words, end, today) !== undefined;
    const tail = length === 0 ? TAILS.get(words.slice(end, end + 2).join(' ')) : undefined;
    // Without a limit, "401k" is an account.
    // "A 1200 laptop", but not "a 529".
    const isPrice =
      length === 0 && words[index - 1] === 'a' && found.dollars > 12 && !isEverydayName(words[index] ?? '');
    const isMoney =
      found.isMoney ||
      (isPrice && !found.isYear) ||
      tail !== undefined ||
      (length > 0 && (found.isThousands || (endsHere && !found.isYear)));
    if (!isMoney) return undefined;
    const toLimits = tail ?? LEADS.get(phrase);
    if (toLimits) return { ...toLimits(found.dollars), length: length + found.length + (tail ? 2 : 0) };
  }
  return undefined;
}
