import { isEverydayName } from '../tools/names.ts';
import { toOrdinal } from './calendarWords.ts';
import { findAmount, LIMITED_COUNT } from './findAmount.ts';
import { findPeriod } from './findPeriod.ts';
import { matchWords, phrase } from './matchWords.ts';
import type { Period } from './periods.ts';
import type { Limits, Saying } from './request.ts';
import { toNumber, tokenize } from './tokens.ts';
import { findMeanings, toBase } from './words.ts';

/** What a piece of a question may be. */
export type Piece =
  | { kind: 'sayings'; sayings: Saying[] }
  | { kind: 'name'; lead: string; isListed: boolean; isOtherSide: boolean }
  | { kind: 'period'; period: Period }
  | { kind: 'count'; count: number }
  | { kind: 'place'; place: number }
  | { kind: 'amount'; limits: Limits };

export interface Phrase {
  text: string;
  pieces: Piece[];
}

/** Nobody asks for one figure in more. */
export const MAX_WORDS = 80;

const ARTICLES = 'my the a an any all both everything things stuff of'.split(' ');
const LEADS = 'pay cover at on for in from by of into'.split(' ');
const JOINTS = 'than and & plus or vs versus with to compared including'.split(' ');
const FOR_SOMEBODY = ['for', 'on', 'with', 'to', 'from'];
const GIVING = ['pay', 'paid', 'owe', 'give', 'lend', 'send'];
const BUYING = [...GIVING, 'gift', 'gifts', 'present', 'presents', 'spend', 'buy', 'get', 'got', 'cost'];

/** "Me or Sam", "Sam and I", "paid by me" mean one member, while "show me" means nothing. What is quoted is no word here. */
const ASKER = phrase(
  String.raw`myself|mine|personally|(?<=(?:^|  )and )i|(?<=\b(?:and|vs|versus|than|by|about|on) )me|(?<!\b(?:show|tell|give|get|let|help|remind) )me(?= (?:and|vs|versus)\b)`,
);
/** "How much does Sam have?", while in "have we paid" it says nothing. */
const HAVING = phrase(String.raw`(?:have|has|had)(?=$| (?:in|on|at|left|now)\b)`);
/** What a name may be said to be. */
const KINDS = ['category', 'group', 'tagged', 'merchant', 'account', 'goal', 'business'];

/** How a name stands in its question, and what joins it to the one before. */
function toName(words: string[], start: number, end: number, endOfLast: number | undefined): Piece {
  const said = words.slice(0, start).findLast((word) => !ARTICLES.includes(word)) ?? '';
  const lead = said === 'out' ? 'from' : said;
  const between = words.slice(endOfLast ?? start, start);
  const isCompared = words.some((word) => word.startsWith('compar'));
  const isBought = words.slice(0, start).some((word) => BUYING.includes(toBase(word)));
  return {
    kind: 'name',
    lead,
    isListed:
      // "With" only joins what is compared: "groceries with the card" are one.
      lead === 'including' ||
      (between.some((word) => JOINTS.includes(word) && (word !== 'with' || isCompared)) &&
        between.every((word) => [...JOINTS, ...LEADS, ...ARTICLES].includes(word))),
    // "What did I buy for Sam?", "Does Sam owe me?" ask about what passed between two.
    isOtherSide:
      (isBought && !isCompared && [...FOR_SOMEBODY, ...GIVING].includes(toBase(lead))) ||
      (GIVING.includes(toBase(words[end] ?? '')) && words[end + 1] === 'me'),
  };
}

interface Known {
  length: number;
  pieces: Piece[];
  /** It may be the name of something as well. */
  isName?: boolean;
}

const NOTHING: Known = { length: 1, pieces: [{ kind: 'sayings', sayings: [] }] };
const mayBeName = (known: Known | undefined) => !known || known.isName;

/** What begins at a word, whatever the words around it are. */
function findAlone(words: string[], index: number, today: string): Known | undefined {
  const word = words[index] ?? '';
  if (word === '' || matchWords(ASKER, words, index)) return { length: 1, pieces: [], isName: true };
  const amount = findAmount(words, index, today);
  if (amount) return { length: amount.length, pieces: [{ kind: 'amount', limits: amount.limits }] };
  if (matchWords(HAVING, words, index)) return { length: 1, pieces: [{ kind: 'sayings', sayings: ['tell held'] }] };
  const longest = findMeanings(words, index);
  // "Is this month" isn't about "this", and what "will be in March" lies in no account.
  const last = index + (longest?.length ?? 1) - 1;
  const isThere = words[last] === 'in' && toBase(words[last - 1] ?? '') === 'is';
  const isCut =
    last > index && (isThere || words[last] === 'this') && findPeriod(words, isThere ? last + 1 : last, today);
  const known = isCut ? findMeanings(words.slice(0, last), index) : longest;
  const period = findPeriod(words, index, today);
  if (period && (known?.length ?? 0) <= period.length)
    return { length: period.length, pieces: [{ kind: 'period', period: period.period }] };
  const [before, next] = [words[index - 1], words[index + 1]];
  if (known) {
    const { length, meanings } = known;
    return {
      length,
      pieces: meanings.map((sayings) => ({ kind: 'sayings', sayings })),
      // "Our trips" are travel, and "grocery trips" are visits. A shop may be called Total.
      isName: length === 1 && (isEverydayName(word) || (before === 'at' && !ARTICLES.includes(word))),
    };
  }
  // "Kids daycare" are two names, and "the 529" is an account.
  const isOne = /^\d/.test(word) || [before, next].some((each) => each && isEverydayName(each));
  if (isOne && isEverydayName(word)) return { length: 1, pieces: [], isName: true };
  // "How much did we secretly spend?": no amount depends on how one does it.
  if (word.endsWith('ly') && ['how', 'i'].includes(before ?? '')) return NOTHING;
  const place = toOrdinal(word);
  if (place) return { length: 1, pieces: [{ kind: 'place', place }] };
  const count = toNumber(word);
  if (count === undefined) return undefined;
  const isCount = !matchWords(LIMITED_COUNT, words, index) && next !== 'weekends';
  return { length: 1, pieces: isCount ? [{ kind: 'count', count }] : [] };
}

/** What the words of a question say, each by itself, and then beside the others. What isn't known has to be a name. */
function findKnown(words: string[], today: string) {
  const alone = words.map((_, index) => findAlone(words, index, today));
  return alone.map((known, index) => {
    const word = words[index] ?? '';
    // "Money in checking" didn't come in.
    const place = words.findIndex((each, at) => at > index + 1 && !ARTICLES.includes(each));
    if (word === 'money' && place !== -1 && mayBeName(alone[place])) return NOTHING;
    // "The category Shopping", "the joint account", "the honey business"
    const isOfName =
      (KINDS.includes(word) && known?.length !== 2 && index + 1 < words.length && !alone[index + 1]) ||
      (['account', 'business'].includes(word) && index > 0 && !alone[index - 1]);
    return isOfName ? undefined : known;
  });
}

/** The phrases of a question, each with what it may say. What isn't known has to be a name. */
export function takeApart(text: string, today: string): Phrase[] {
  const tokens = tokenize(text);
  if (tokens.length > MAX_WORDS) return [{ text, pieces: [] }];
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  const known = findKnown(words, today);
  const phrases: Phrase[] = [];
  let endOfName: number | undefined;
  for (let start = 0, end = 0; start < tokens.length; start = end) {
    const { length, pieces, isName } = known[start] ?? { pieces: [], isName: true };
    // "Studio's software" is of two.
    const next = known.findIndex(
      (each, index) => index > start && (each ?? /['’]s$/.test(tokens[index - 1]?.typed ?? '')),
    );
    end = length ? start + length : next === -1 ? tokens.length : next;
    phrases.push({
      text: tokens
        .slice(start, end)
        .map(({ typed }) => typed)
        .join(' '),
      pieces: isName ? [toName(words, start, end, endOfName), ...pieces] : pieces,
    });
    if (isName) endOfName = end;
  }
  return phrases;
}
