/** An amount as the reader gave it, in whole cents. */
export interface Amount {
  cents: number;
  /** "1:28" is a time, unless its line says otherwise. */
  mayBeTime: boolean;
  /** Stands behind a currency sign. */
  isMoney: boolean;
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
const SIGN = String.raw`(?:[$€£]|[Ss](?=\d)|RM(?=\s?\d))`;

/**
 * "1,234.56", "1.234,56", "4. 99", "-1.50", "5.00-", "Total:12.04", "17.48N". An amount has cents; a rate, a weight, a day or
 * a telephone number is none.
 */
const AMOUNT = new RegExp(
  // A lone letter before them may be a digit of theirs, or a sign.
  String.raw`(?<![\d.,/#%]|\d:|(?<!\p{L})[lIiDQZB])(?:(?<![\p{L}_])|(?=[$€£\d]))(?<minus>[-–—−~]|\((?=[^()]*\))|)(?<sign>${SIGN}?)\s?(?<minusInside>[-–—−~]?)` +
    String.raw`(?<whole>(?=[\dOo])${DIGIT}{1,3}(?:[,.']${DIGIT}{3}){1,2}|(?=[\dOo])${DIGIT}{1,6})\s?(?<separator>[.,:·])\s?(?<cents>${DIGIT}{2})` +
    String.raw`(?!\d|\s?%|/|[.,:]\d|\p{L}{3}|(?:[LlIi1]bs?|[KkMm]?[Gg]|[Oo][Zz]|[Mm]?[Ll]|[Ee][Aa])(?!\p{L}))(?<minusAfter>[-–—−]?)`,
  'gu',
);

const toDigits = (text: string) => text.replace(/\D/g, (letter) => LOOKALIKES[letter] ?? '');

/** Every amount of a line, from left to right. */
export function readAmounts(line: string): Amount[] {
  return [...line.matchAll(AMOUNT)].flatMap((match) => {
    const { whole = '', separator, cents = '', sign, minus, minusInside, minusAfter } = match.groups!;
    // A word such as "SOLID.SO" has no digit of its own.
    if (!/\d/.test(whole + cents)) return [];
    const value = Number(toDigits(whole) + toDigits(cents));
    return {
      cents: minus || minusInside || minusAfter ? -value : value,
      mayBeTime: separator === ':',
      isMoney: Boolean(sign),
      start: match.index,
      end: match.index + match[0].length,
    };
  });
}
