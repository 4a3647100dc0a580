import { findAmount } from './findAmount.ts';
import { findPeriod } from './findPeriod.ts';
import type { Period } from './periods.ts';
import { toNumber, tokenize, type Token } from './tokens.ts';
import { findMeaning, type Meaning } from './vocabulary.ts';

/** A piece of a question, with its place among the words. */
export type Item = { from: number; to: number; text: string } & (
  | { kind: 'meaning'; meaning: Meaning }
  /** Left out of the sum where it was named after "except"; listed with the name before it where "and" stands between. */
  | { kind: 'name'; isExcepted?: boolean; isListed?: boolean }
  | { kind: 'period'; period: Period }
  | { kind: 'count'; count: number }
  /** A limit on each transaction, or on what they add up to. */
  | { kind: 'amount'; min?: number; max?: number; isOfSum?: boolean }
);

export interface Question {
  items: Item[];
  /** "And last year?", "What about groceries?" */
  isFollowUp: boolean;
  /** "How much did I spend on that?" */
  refersBack?: boolean;
}

const FOLLOW_UP = /^\s*(?:and|what about|how about|and what about|and how about|same for|now)\b/i;
const REFERS_BACK =
  /\b(?:(?:on|of|for|from|at|with) (?:that|those|these|them|it)|(?:the|those|these) transactions)\b|\b(?:is|was|are|were) (?:that|it|this|those|these)\b(?! (?:year|quarter|month|week|day))/i;
const PRONOUNS = ['that', 'those', 'these', 'them', 'it'];
/** "Did we spend more than $500?" asks about a sum, unless it speaks of single payments. */
const IS_YES_OR_NO = /^\s*(?:and\s+)?(?:have|has|did|do|does|is|are|am|was|were)\b/i;
const IS_OF_SINGLE_ONES =
  /\b(?:transactions?|charges?|purchases?|payments?|expenses|bills?|times|anything|something|buy|bought)\b/i;
/** "My average coffee purchase" */
const IS_OF_EACH = /\baverage .{0,40}\b(?:purchase|transaction|visit|trip|order)\b/i;
/** "Have I paid the water bill?", "Did my paycheck arrive?" */
const IS_OF_PAYMENT = /\b(?:pay|paid|charged?|arrived?|(?:gone|go|went|come|came) (?:through|out|in))\b/i;

/** After these there is a name, even if it looks like something else, such as a shop called Total. */
export const BEFORE_NAME = ['at', 'on'];
export const AFTER_NAME = [
  'at',
  'on',
  'with',
  'for',
  'from',
  'in',
  'during',
  'over',
  'by',
  'compared',
  'versus',
  'vs',
  'than',
  'per',
  'each',
  'except',
  'excluding',
  'without',
  'besides',
  'not',
  'other',
  'apart',
  'so',
  'how',
  'what',
  'which',
  'where',
];
const WITHIN_NAME = ['and', '&', 'of', 'the', 'n'];
const ARTICLES = ['my', 'our', 'the', 'a', 'an'];

/** Nobody asks for one figure in more. */
const MAX_WORDS = 80;
/** Politeness is answered only where there is nothing else. */
const POLITE: string[] = ['greeting', 'thanks'] satisfies Meaning[];
const isPolite = (item: Item) => item.kind === 'meaning' && POLITE.includes(item.meaning);

const WHOLE = { from: 0, text: '', kind: 'meaning', meaning: 'unknown' } as const;

/** "Coffee a month", "groceries go up": phrases of several words are no part of a name. */
const isPhrase = (words: string[], index: number) => {
  const known = findMeaning(words, index);
  return known !== undefined && known.length > 1;
};

/** "On my budget" names nothing. */
const NEVER_NAMES: Meaning[] = ['budget', 'goals', 'netWorth'];

/** Where a name that begins at this word ends. */
function findEndOfName(tokens: Token[], start: number, isSure: boolean, today: string) {
  const words = tokens.map(({ word }) => word);
  const isEnd = (index: number) =>
    index >= tokens.length ||
    tokens[index]?.isQuoted ||
    AFTER_NAME.includes(words[index] ?? '') ||
    findPeriod(words, index, today) !== undefined ||
    findAmount(words, index, today) !== undefined ||
    (isSure ? isPhrase(words, index) : findMeaning(words, index) !== undefined);
  let end = start + 1;
  for (;;) {
    const next = tokens.findIndex((_, index) => index >= end && !WITHIN_NAME.includes(words[index] ?? ''));
    if (next === -1 || isEnd(next)) return end;
    end = next + 1;
  }
}

/** "More than in May". */
const skipLead = (words: string[], index: number) =>
  ['in', 'on', 'during'].includes(words[index] ?? '') ? index + 1 : index;

/** "Coffee vs. tea" lists two things; it holds no period against another. */
const isList = (_: Item, index: number, items: Item[]) => {
  const [before, item, after] = items.slice(Math.max(0, index - 1), index + 2);
  return item?.kind === 'meaning' && item.meaning === 'compare' && before?.kind === 'name' && after?.kind === 'name';
};

const isMeaning = (item: Item | undefined, meaning: Meaning) => item?.kind === 'meaning' && item.meaning === meaning;

const JOINTS = ['and', '&', 'plus', 'or', 'vs', 'versus', 'with', 'to', 'compared'];

/** "Coffee and restaurants" are two sums, while "interest on the mortgage" is a part of one. */
const markListed = (items: Item[], words: string[]) =>
  items.map((item, index) => {
    const before = items.slice(0, index).findLast(({ kind }) => kind === 'name');
    if (item.kind !== 'name' || !before) return item;
    return { ...item, isListed: words.slice(before.to, item.from).some((word) => JOINTS.includes(word)) };
  });

/** Names right after "except" are those that don't count. */
function markExcepted(items: Item[]) {
  let isExcepted = false;
  return items.map((item) => {
    isExcepted = isMeaning(item, 'except') || (isExcepted && item.kind === 'name');
    return isExcepted && item.kind === 'name' ? { ...item, isExcepted } : item;
  });
}

/** "In total" is all there is, unless a period is named as well. */
function takeAll(item: Item, items: Item[]): Item[] {
  if (!isMeaning(item, 'altogether')) return [item];
  return items.some(({ kind }) => kind === 'period') ? [] : [{ ...item, kind: 'period', period: {} }];
}

/** Takes a question apart. Fillers are left out; whatever else isn't known is a name. */
export function parse(text: string, today: string): Question {
  const tokens = tokenize(text);
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  if (tokens.length > MAX_WORDS) return { items: [{ ...WHOLE, to: tokens.length }], isFollowUp: false };
  const items: Item[] = [];
  const isYesOrNo = IS_YES_OR_NO.test(text);
  const isOfSum = isYesOrNo && !IS_OF_SINGLE_ONES.test(text);
  const textOf = (from: number, to: number) =>
    tokens
      .slice(from, to)
      .map(({ typed }) => typed)
      .join(' ');

  for (let index = 0; index < tokens.length;) {
    const place = (length: number) => ({ from: index, to: index + length, text: textOf(index, index + length) });
    const amount = findAmount(words, index, today);
    const period = findPeriod(words, index, today);
    const known = findMeaning(words, index);
    const count = toNumber(words[index]);
    const isArticle = ARTICLES.includes(words[index] ?? '');
    const before = words.slice(0, index).findLast((word) => !ARTICLES.includes(word)) ?? '';
    let length = 1;
    if (tokens[index]?.isQuoted) items.push({ ...place(1), kind: 'name' });
    else if (amount) {
      length = amount.length;
      items.push({ ...place(length), kind: 'amount', min: amount.min, max: amount.max, isOfSum });
    } else if (period && (known?.length ?? 0) <= period.length) {
      length = period.length;
      items.push({ ...place(length), kind: 'period', period: period.period });
    } else if (
      BEFORE_NAME.includes(before) &&
      !isArticle &&
      !AFTER_NAME.includes(words[index] ?? '') &&
      !PRONOUNS.includes(words[index] ?? '') &&
      !known?.meaning.startsWith('by') &&
      !(known && NEVER_NAMES.includes(known.meaning))
    ) {
      length = findEndOfName(tokens, index, true, today) - index;
      items.push({ ...place(length), kind: 'name' });
    } else if (words[index] === 'than' && findPeriod(words, skipLead(words, index + 1), today)) {
      items.push({ ...place(1), kind: 'meaning', meaning: 'compare' });
    } else if (known) {
      length = known.length;
      if (known.meaning !== 'filler') items.push({ ...place(length), kind: 'meaning', meaning: known.meaning });
    } else if (count !== undefined) items.push({ ...place(1), kind: 'count', count });
    else {
      length = findEndOfName(tokens, index, false, today) - index;
      items.push({ ...place(length), kind: 'name' });
    }
    index += length;
  }
  const telling = items.filter((item, index) => !isPolite(item) && !isList(item, index, items));
  if (IS_OF_EACH.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'ofEach' });
  if (isYesOrNo && IS_OF_PAYMENT.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'wasPaid' });
  return {
    items: markExcepted(markListed(telling.length > 0 ? telling : items, words)).flatMap((item, _, all) =>
      takeAll(item, all),
    ),
    isFollowUp: FOLLOW_UP.test(text),
    refersBack: REFERS_BACK.test(text),
  };
}
