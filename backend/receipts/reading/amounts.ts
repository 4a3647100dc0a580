/** An amount as the reader gave it, in whole cents. */
export interface Amount {
  cents: number;
  /** Its digits alone, to compare with what it should have been. */
  digits: string;
  /** "1:28" is a time, unless its line says otherwise. */
  mayBeTime: boolean;
  start: number;
  end: number;
}

/** What the reader takes digits for. */
const LOOKALIKES: Record<string, string> = {
  O: '0',
  o: '0',
  D: '0',
  Q: '0',
  l: '1',
  I: '1',
  i: '1',
  '|': '1',
  Z: '2',
  S: '5',
  s: '5',
  B: '8',
};
const DIGIT = String.raw`[\dOoDQlIi|ZSsB]`;

/** "1,234.56", "1.234,56", "4. 99", "-1.50", "5.00-". An amount has cents; a rate, a day or a telephone number is none. */
const AMOUNT = new RegExp(
  String.raw`(?<![\w.,:/#%])(?<minus>[-–—−~(]?)[$€£]?\s?(?<minusInside>[-–—−~]?)` +
    String.raw`(?<whole>${DIGIT}{1,3}(?:[,.']${DIGIT}{3}){1,2}|${DIGIT}{1,6})\s?(?<separator>[.,:·])\s?(?<cents>${DIGIT}{2})` +
    String.raw`(?![\w%/]|[.,:]\d)(?<minusAfter>[-–—−)]?)`,
  'g',
);

const toDigits = (text: string) => text.replace(/\D/g, (letter) => LOOKALIKES[letter] ?? '');

/** Every amount of a line, from left to right. */
export function readAmounts(line: string): Amount[] {
  return [...line.matchAll(AMOUNT)].flatMap((match) => {
    const { whole = '', separator, cents = '', minus, minusInside, minusAfter } = match.groups!;
    // A word such as "SOLID.SO" has no digit of its own.
    if (!/\d/.test(whole + cents)) return [];
    const digits = toDigits(whole) + toDigits(cents);
    return {
      cents: minus || minusInside || minusAfter ? -Number(digits) : Number(digits),
      digits,
      mayBeTime: separator === ':',
      start: match.index,
      end: match.index + match[0].length,
    };
  });
}

/** Whether one stroke explains the difference: a digit misread, added or lost. */
export function isMisreading(digits: string, cents: number) {
  if (cents <= 0) return false;
  const wanted = String(cents).padStart(3, '0');
  const given = digits.replace(/^0+(?=\d{3})/, '');
  if (Math.abs(wanted.length - given.length) > 1) return false;
  let start = 0;
  while (start < wanted.length && wanted[start] === given[start]) start++;
  let end = 0;
  while (end < Math.min(wanted.length, given.length) - start && wanted.at(-1 - end) === given.at(-1 - end)) end++;
  return Math.max(wanted.length, given.length) - start - end <= 1;
}
