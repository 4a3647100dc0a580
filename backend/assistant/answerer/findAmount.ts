import { isEverydayName } from '../tools/names.ts';
import { findPeriod } from './findPeriod.ts';
import { matchWords, phrase, type Said } from './matchWords.ts';
import type { Limits, Pace } from './request.ts';
import { SPARE_WORDS } from './spareWords.ts';

const MORE = '(?:more|larger|bigger|higher|greater) than';
const LESS = '(?:less|smaller|lower|cheaper) than';
/** "When did it go over 400k?", "Did it drop below 5000?" */
const GO = '(?:(?:go|goes|went|gone|got|get|drop|dropped|dip|dipped|fall|fell|fallen) )?';
const LEAD = `(?<min>${GO}(?:over|above)|(?:pass|cross|exceed)(?:ed)?|at least|${MORE})|(?<max>${GO}(?:under|below)|at most|up to|${LESS})|(?<near>around|about|roughly|approximately|almost|close to|like|near|nearly)|exactly|(?<only>only|just)`;
const NUMBER = String.raw`\d[\d,]*(?:\.\d+)?`;
const DOLLARS = String.raw`(?<sign>\$)?(?<digits>${NUMBER})(?: ?(?<thousands>k|grand|thousand))?(?<unit> (?:dollars?|bucks|usd))?`;

const RANGE = phrase(
  String.raw`between \$?(?!20[1-3]\d )(?<from>${NUMBER}) and \$?(?<to>${NUMBER})(?: (?:dollars?|bucks|usd))?`,
);
/** "Over $50", "less than 20 dollars", "$18.50", "$50 or more", where "or" has become "and" */
const AMOUNT = phrase(
  `(?:(?:${LEAD}) )?${DOLLARS}(?: and (?:(?<more>more|up|above)|(?<less>less|under)))?(?<each> (?:(?:a|per|each|every) (?<by>week|month|year)(?! ago)|monthly(?! payment)))?`,
);
const BEFORE_PRICE = ['a', 'for', 'extra', 'another', 'spend', 'pay', 'is', 'it', 'been'];
/** So many of these may be asked for, while 100 and more of anything else are dollars. */
const COUNTED = /^(?:day|week|month|year|expense|payment|purchase|transaction|share|point|time|percent|mile)s?$/;
/** What has one price goes before these. */
const PRICED = 'for extra bill charge expense one payment purchase refund thing transaction'.split(' ');

const toDollars = ({ digits = '', thousands }: Said) => Number(digits.replaceAll(',', '')) * (thousands ? 1000 : 1);
const isMoney = ({ sign, unit, thousands, digits = '' }: Said) =>
  Boolean(sign ?? unit ?? thousands) || /\.\d\d$/.test(digits);
/** "Over 2000" is money, and "over 2026" hardly. */
const isYear = ({ digits = '' }: Said) => /^20[1-3]\d$/.test(digits);

function toLimits(said: Said): Limits {
  const dollars = toDollars(said);
  if (said.min ?? said.more) return { min: dollars };
  // "Did we spend only $200?" is false of more.
  if (said.max ?? said.less ?? said.only) return { max: dollars };
  // Within a tenth
  if (said.near) return { min: 0.9 * dollars, max: 1.1 * dollars };
  // "The $311 charge" may have been one of $311.21.
  return { min: dollars, max: Number.isInteger(dollars) ? dollars + 0.99 : dollars };
}

/** The limits that begin at this word: "over $50", "between 100 and 200 dollars", or "$18.50" itself, also of each month. */
export function findAmount(
  words: string[],
  index: number,
  today: string,
): { length: number; said: { limits: Limits } | { pace: Pace } } | undefined {
  /** What is counted doesn't follow here, as in "over 3 coffees". */
  const isEnd = (next: number) =>
    next >= words.length || SPARE_WORDS.includes(words[next] ?? '') || findPeriod(words, next, today) !== undefined;

  const range = matchWords(RANGE, words, index);
  const [min, max] = [range?.said.from, range?.said.to].map((digits) => toDollars({ digits }));
  if (range) return { said: { limits: { min, max } }, length: range.length };
  const { said, length: all } = matchWords(AMOUNT, words, index) ?? {};
  if (!said || !all) return undefined;
  const hasLead = said.min ?? said.max ?? said.near ?? said.only;
  // "Over $500 a month" limits what it comes to.
  const isPace = said.each && !(said.min ?? said.max);
  const length = all - (said.each && !isPace ? said.each.trim().split(' ').length : 0);
  const isLimit = said.more ?? said.less ?? (hasLead && (said.thousands ?? (!isYear(said) && isEnd(index + length))));
  // "A 1200 laptop", "a trip for 2000", "60 for dinner", "that 311 charge", "another 100", but not "a 529"
  const [before = '', next = ''] = [words[index - 1], words[index + length]];
  const isMany = toDollars(said) >= 100 && !COUNTED.test(next) && !findPeriod(words, index, today);
  const isPriced = said.each ?? (isMany || BEFORE_PRICE.includes(before) || PRICED.includes(next));
  const isPrice = isPriced && toDollars(said) > 12 && !isYear(said);
  const isAmount = isLimit || ((isMoney(said) || isPrice) && !isEverydayName(words[index] ?? ''));
  if (!isAmount) return undefined;
  const limits = toLimits(said);
  const by = (said.by ?? 'month') as Pace['by'];
  return { said: isPace ? { pace: { limits, by } } : { limits }, length };
}
