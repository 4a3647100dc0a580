import { isEverydayName } from '../tools/names.ts';
import { toOrdinal } from './calendarWords.ts';
import { findAmount } from './findAmount.ts';
import type { AskedName } from './findNames.ts';
import { findPeriod } from './findPeriod.ts';
import { matchWords, phrase } from './matchWords.ts';
import type { Period } from './periods.ts';
import type { Request, Saying } from './request.ts';
import { toNumber, tokenize } from './tokens.ts';
import { findMeanings, toBase } from './words.ts';

/** What a piece of a question may be: words that say something, the name of a thing, a time, or a number. */
export type Piece =
  | { kind: 'sayings'; sayings: Saying[] }
  | { kind: 'name'; name: Omit<AskedName, 'text'> }
  | { kind: 'period'; period: Period }
  | { kind: 'number'; said: Pick<Request, 'count' | 'place' | 'limits' | 'pace'> };

export interface Phrase {
  text: string;
  pieces: Piece[];
}

/** Nobody asks for one figure in more. */
export const MAX_WORDS = 80;

const ARTICLES = 'my the a an any all both everything things stuff of that those these'.split(' ');
const LEADS = 'pay cover at on for in from by of into with'.split(' ');
const JOINTS = 'than and & plus or vs versus to compared including'.split(' ');
const FOR_SOMEBODY = ['for', 'on', 'with', 'to', 'from'];
const GIVING = ['pay', 'paid', 'owe', 'give', 'lend', 'send'];
const BUYING = [...GIVING, 'gift', 'gifts', 'present', 'presents', 'spend', 'buy', 'get', 'got', 'cost'];

/** "Me or Sam", "Sam and I", "paid by me" mean one member, while "show me" means nothing. What is quoted is no word here. */
const ASKER = phrase(
  String.raw`myself|mine|personally|(?<=(?:^|  )and )i|(?<=\b(?:and|vs|versus|than|by|about|on|just|only|compared (?:to|with)|(?:just|only) for) )me|(?<!\b(?:show|tell|give|get|let|help|remind) )me(?= (?:and|vs|versus)\b)`,
);
/** Who does one of these is a member. */
const DEEDS =
  'ate|bought|buy(?!s? my)|charg|contribut|dr|earn|eat|g[eo]t|goes|ha[sd]|have|ma[dk]|overspen|owes?\\b(?! (?:me|us))|pa(?:id|y)|put|sav|shop|spen[dt]|took|us|went|withdr';
/** What a word says only beside others, or doesn't say there */
const IN_CONTEXT = {
  /** "How much does Sam have?", "money in “Joint Checking”", while "have we paid" and "money in this month" say something else. */
  'tell held': String.raw`(?:have|ha[sd])(?=$| (?:in|on|at|left|next|now|together|combined)\b)|money in(?= (?:my |the )?(?: |$))`,
  /** "The same as last time?" */
  'order previous': String.raw`(?<=\b(?:as|than|to|with) )last time`,
  /** "Who fixed the car?", "his food" where nobody was named, "Which one is cheaper?", "Was it worth that?" */
  'never known': String.raw`who(?! (?:(?:did )?else|of|my|(?:(?:is|was|ha[sd]|have|did|do|does) )?(?:${DEEDS}))|$)|(?:his|their)(?<!(?:^| ) .*)|(?<=\bwhich .*(?:is|are|was) )(?:better|cheaper|more expensive|pricier)$|(?<=^(?:(?:and|but|so) )?(?:is|are|was|were) .*)worth(?= +(?:that|the)?$)`,
};
const CONTEXTS = Object.entries(IN_CONTEXT).map(([saying, source]) => [saying as Saying, phrase(source)] as const);
/** What a name may be said to be. */
const KINDS = ['category', 'group', 'tagged', 'merchant', 'account', 'goal', 'business'];

/** How a name stands in its question, and what joins it to the one before. */
function toName(words: string[], start: number, end: number, endOfLast?: number, isOwner = false): Piece {
  const said = words.slice(0, start).findLast((word) => !ARTICLES.includes(word)) ?? '';
  const lead = said === 'out' ? 'from' : said;
  const between = words.slice(endOfLast ?? start, start);
  const isCompared = words.some((word) => word.startsWith('compar'));
  const isBought = words.slice(0, start).some((word) => BUYING.includes(toBase(word)));
  const isListed =
    lead === 'including' ||
    (between.some((word) => JOINTS.includes(word)) &&
      between.every((word) => [...JOINTS, ...LEADS, ...ARTICLES].includes(word)));
  // "What did I buy for Sam?", "Does Sam owe me?" ask about what passed between two, and "on Sam's clothes" doesn't.
  const isOtherSide =
    (isBought && !isCompared && !isOwner && [...FOR_SOMEBODY, ...GIVING].includes(toBase(lead))) ||
    (GIVING.includes(toBase(words[end] ?? '')) && words[end + 1] === 'me');
  const isOne = /^an?$/.test(words[start - 1] ?? '') || undefined;
  return { kind: 'name', name: { lead, isListed, isOtherSide, isOne } };
}

interface Known {
  length: number;
  pieces: Piece[];
  /** It may be the name of something as well. */
  isName?: boolean;
}

/** What begins at a word, whatever the words around it are. */
function findKnown(words: string[], index: number, today: string): Known | undefined {
  const word = words[index] ?? '';
  if (word === '' || matchWords(ASKER, words, index)) return { length: 1, pieces: [], isName: true };
  const amount = findAmount(words, index, today);
  if (amount) return { length: amount.length, pieces: [{ kind: 'number', said: amount.said }] };
  const found = findMeanings(words, index);
  for (const [saying, pattern] of CONTEXTS) {
    const { length = 0 } = matchWords(pattern, words, index) ?? {};
    if (length > 0 && length >= (found?.length ?? 0))
      return { length, pieces: [{ kind: 'sayings', sayings: [saying] }] };
  }
  // "On that trip" points to nothing that was said before.
  const next = index + (found?.length ?? 1);
  const isPointing = found && next < words.length && /^th(?:at|[eo]se)$/.test(words[next - 1] ?? '');
  const known = isPointing && (findKnown(words, next, today)?.isName ?? true) ? { ...found, meanings: [[]] } : found;
  const period = findPeriod(words, index, today);
  if (period && (known?.length ?? 0) <= period.length)
    return { length: period.length, pieces: [{ kind: 'period', period: period.period }] };
  const isName = isEverydayName(word);
  if (known) {
    const pieces = known.meanings.map((sayings) => ({ kind: 'sayings' as const, sayings }));
    // "Our trips" are travel, and "grocery trips" are visits. A shop may be called Total.
    const mayBeShop = words[index - 1] === 'at' && !ARTICLES.includes(word);
    return { length: known.length, pieces, isName: known.length === 1 && (isName || mayBeShop) };
  }
  // "Kids daycare" are two names, and "the 529" is an account.
  const isAlone = /^\d/.test(word) || [words[index - 1], words[index + 1]].some((each) => each && isEverydayName(each));
  if (isName && isAlone) return { length: 1, pieces: [], isName };
  const [place, count] = [toOrdinal(word), toNumber(word)];
  return place || count !== undefined
    ? { length: 1, pieces: [{ kind: 'number', said: place ? { place } : { count } }] }
    : undefined;
}

/** The phrases of a question, each with what it may say. What isn't known has to be a name. */
export function takeApart(text: string, today: string): Phrase[] {
  const tokens = tokenize(text);
  if (tokens.length > MAX_WORDS) return [{ text, pieces: [] }];
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  const alone = words.map((_, index) => findKnown(words, index, today));
  const isOpen = (at: number) => at in words && !alone[at];
  // "The category Shopping", "the joint account", "the honey business"
  const isOfName = (word: string, at: number) =>
    (KINDS.includes(word) && isOpen(at + 1)) || (['account', 'business', 'goal'].includes(word) && isOpen(at - 1));
  const known = alone.map((each, index) => (isOfName(words[index] ?? '', index) ? undefined : each));
  const phrases: Phrase[] = [];
  let endOfName: number | undefined;
  for (let start = 0, end = 0; start < tokens.length; start = end) {
    const { length, pieces, isName } = known[start] ?? { pieces: [], isName: true };
    // "Studio's software" is of two.
    const next = known.findIndex(
      (each, index) => index > start && (each ?? /['’]s$/.test(tokens[index - 1]?.typed ?? '')),
    );
    end = length ? start + length : next === -1 ? tokens.length : next;
    // A birthday is for others to pay.
    const isOwner = /['’]s$/.test(tokens[end - 1]?.typed ?? '') && !/^birthday/.test(tokens[end]?.word ?? 'birthday');
    phrases.push({
      text: tokens
        .slice(start, end)
        .map(({ typed }) => typed)
        .join(' '),
      pieces: isName ? [toName(words, start, end, endOfName, isOwner), ...pieces] : pieces,
    });
    if (isName) endOfName = end;
  }
  return phrases;
}
