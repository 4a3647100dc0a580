import { findPeriod } from './findPeriod.ts';
import type { Period } from './periods.ts';
import { toNumber, tokenize, type Token } from './tokens.ts';
import { findMeaning, type Meaning } from './vocabulary.ts';

/** A piece of a question, with its place among the words. */
export type Item = { from: number; to: number; text: string } & (
  | { kind: 'meaning'; meaning: Meaning }
  | { kind: 'name' }
  | { kind: 'period'; period: Period }
  | { kind: 'count'; count: number }
  | { kind: 'amount'; min?: number; max?: number }
);

export interface Question {
  items: Item[];
  /** "And last year?", "What about groceries?" */
  isFollowUp: boolean;
  /** "How much did I spend on that?" */
  refersBack?: boolean;
}

const FOLLOW_UP = /^\s*(?:and|what about|how about|and what about|and how about|same for|now)\b/i;
const REFERS_BACK = /\b(?:(?:on|of|for|from|at|with) (?:that|those|these|them|it)|(?:the|those|these) transactions)\b/i;
const PRONOUNS = ['that', 'those', 'these', 'them', 'it'];
const AMOUNT = /^\$(\d[\d,]*(?:\.\d+)?)$/;
const AT_LEAST = ['over', 'above', 'more than', 'at least', 'larger than'];
const AT_MOST = ['under', 'below', 'less than', 'at most', 'smaller than'];

/** After these there is a name, even if it looks like something else, such as a shop called Total. */
export const BEFORE_NAME = ['at', 'on'];
const AFTER_NAME = [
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

function findAmount(words: string[], index: number): { length: number; min?: number; max?: number } | undefined {
  for (const length of [1, 2]) {
    const phrase = words.slice(index, index + length).join(' ');
    const dollars = Number(AMOUNT.exec(words[index + length] ?? '')?.[1]?.replaceAll(',', '') ?? NaN);
    if (Number.isNaN(dollars)) continue;
    if (AT_LEAST.includes(phrase)) return { length: length + 1, min: dollars };
    if (AT_MOST.includes(phrase)) return { length: length + 1, max: dollars };
  }
  return undefined;
}

/** Where a name that begins at this word ends. */
function findEndOfName(tokens: Token[], start: number, isSure: boolean, today: string) {
  const words = tokens.map(({ word }) => word);
  const isEnd = (index: number) =>
    index >= tokens.length ||
    tokens[index]?.isQuoted ||
    AFTER_NAME.includes(words[index] ?? '') ||
    findPeriod(words, index, today) !== undefined ||
    (!isSure && findMeaning(words, index) !== undefined);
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

/** Takes a question apart. Fillers are left out; whatever else isn't known is a name. */
export function parse(text: string, today: string): Question {
  const tokens = tokenize(text);
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  if (tokens.length > MAX_WORDS) return { items: [{ ...WHOLE, to: tokens.length }], isFollowUp: false };
  const items: Item[] = [];
  const textOf = (from: number, to: number) =>
    tokens
      .slice(from, to)
      .map(({ typed }) => typed)
      .join(' ');

  for (let index = 0; index < tokens.length;) {
    const place = (length: number) => ({ from: index, to: index + length, text: textOf(index, index + length) });
    const amount = findAmount(words, index);
    const period = findPeriod(words, index, today);
    const known = findMeaning(words, index);
    const count = toNumber(words[index]);
    const isArticle = ARTICLES.includes(words[index] ?? '');
    const before = words.slice(0, index).findLast((word) => !ARTICLES.includes(word)) ?? '';
    let length = 1;
    if (tokens[index]?.isQuoted) items.push({ ...place(1), kind: 'name' });
    else if (amount) {
      length = amount.length;
      items.push({ ...place(length), kind: 'amount', min: amount.min, max: amount.max });
    } else if (period && (known?.length ?? 0) <= period.length) {
      length = period.length;
      items.push({ ...place(length), kind: 'period', period: period.period });
    } else if (
      BEFORE_NAME.includes(before) &&
      !isArticle &&
      !PRONOUNS.includes(words[index] ?? '') &&
      !known?.meaning.startsWith('by')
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
  return {
    items: telling.length > 0 ? telling : items,
    isFollowUp: FOLLOW_UP.test(text),
    refersBack: REFERS_BACK.test(text),
  };
}
