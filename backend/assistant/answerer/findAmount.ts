import { findPeriod } from './findPeriod.ts';

interface Limits {
  min?: number;
  max?: number;
}

const AT_LEAST = [
  'over',
  'above',
  'more than',
  'at least',
  'larger than',
  'bigger than',
  'higher than',
  'greater than',
];
const AT_MOST = ['under', 'below', 'less than', 'at most', 'smaller than', 'lower than', 'cheaper than', 'up to'];

const AMOUNT = /^(\$?)(\d[\d,]*(?:\.\d+)?)(k?)$/;
const DOLLARS = ['dollar', 'dollars', 'bucks', 'usd'];
/** What may follow a number that is money without saying so. "Over 3 coffees" and "over 3 months" aren't. */
const AFTER_AMOUNT = ['on', 'at', 'in', 'for', 'from', 'with', 'during', 'since', 'to', 'and', 'total', 'this', 'last'];

const isYear = (text: string) => /^(?:19|20)\d\d$/.test(text);

/** "$5,000", "400k" and "100 dollars" are money for sure. */
function readDollars(words: string[], index: number) {
  const [, sign, digits, thousands] = AMOUNT.exec(words[index] ?? '') ?? [];
  if (!digits) return undefined;
  const isNamed = DOLLARS.includes(words[index + 1] ?? '');
  return {
    dollars: Number(digits.replaceAll(',', '')) * (thousands ? 1000 : 1),
    length: isNamed ? 2 : 1,
    isMoney: sign !== '' || isNamed || digits.includes(','),
    isThousands: thousands !== '',
    isYear: isYear(digits),
  };
}

/** "Between 100 and 200 dollars" */
function findRange(words: string[], index: number): (Limits & { length: number }) | undefined {
  if (!['between', 'from'].includes(words[index] ?? '')) return undefined;
  const first = readDollars(words, index + 1);
  const joint = index + 1 + (first?.length ?? 0);
  const second = ['and', 'to'].includes(words[joint] ?? '') ? readDollars(words, joint + 1) : undefined;
  if (!first || !second || !(first.isMoney || second.isMoney)) return undefined;
  return { min: first.dollars, max: second.dollars, length: joint + 1 + second.length - index };
}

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
    // Without a limit before it, "401k" is an account.
    const isMoney = found.isMoney || (length > 0 && (found.isThousands || (endsHere && !found.isYear)));
    if (!isMoney) return undefined;
    if (length === 0) return { min: found.dollars, max: found.dollars, length: found.length };
    if (AT_LEAST.includes(phrase)) return { min: found.dollars, length: length + found.length };
    if (AT_MOST.includes(phrase)) return { max: found.dollars, length: length + found.length };
  }
  return undefined;
}
