import { toOrdinal } from './calendarWords.ts';
import { findAmount, isLimited } from './findAmount.ts';
import { findPeriod } from './findPeriod.ts';
import type { Period } from './periods.ts';
import { toNumber, tokenize, type Token } from './tokens.ts';
import { isEverydayName } from '../tools/names.ts';
import type { Limits, Saying } from './request.ts';
import { findMeanings } from './words.ts';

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

const ARTICLES = ['my', 'the', 'a', 'an', 'any', 'all', 'both', 'everything', 'things', 'stuff', 'of'];
/** After these there is a name, even if it looks like something else, such as a shop called Total. */
export const BEFORE_NAME = ['at', 'on'];
const WITHIN_NAME = ['&', 'of', 'the'];
const PRONOUNS = ['that', 'those', 'these', 'them', 'it', 'this'];
const AFTER_NAME =
  `and at on with for from in during over by compared versus vs than per each except excluding without besides
  not other apart so only how what which where since before after until`.split(/\s+/);

const LEADS = ['pay', 'cover', 'at', 'on', 'for', 'in', 'from', 'by', 'of', 'into'];
const JOINTS = ['than', 'and', '&', 'plus', 'or', 'vs', 'versus', 'with', 'to', 'compared'];
const FOR_SOMEBODY = ['for', 'on', 'with', 'to', 'from'];
const GIVING = 'pay pays paid paying owe owes owed give gave give given lend lent send sent'.split(' ');
const BUYING = 'gift gifts present presents spend spent buy bought pay paid get got give gave cost'.split(' ');
const BETWEEN_MEMBERS = ['and', 'vs', 'versus'];
const TELLING = ['show', 'tell', 'give', 'get', 'let', 'help', 'remind'];

/** "Me or Sam", "Sam and I", "paid by me" mean one member, while "show me" means nothing. */
function isAsker(words: string[], index: number) {
  const [word = '', before = '', after = ''] = [words[index], words[index - 1], words[index + 1]];
  // A verb before "and I" begins another question.
  if (word === 'i') return BETWEEN_MEMBERS.includes(before) && index > 1 && !findMeanings(words, index - 2);
  if (word !== 'me') return word === 'myself' || word === 'mine';
  return (
    [...BETWEEN_MEMBERS, 'than', 'by', 'about'].includes(before) ||
    (BETWEEN_MEMBERS.includes(after) && !TELLING.includes(before))
  );
}

/** "Roughly", but not "family" */
const ADVERB = /(?:al|ate|ab|ib|ent|ant|ing|ed|ous|ive|ct|ear|gh)ly$/;
const SUBJECTS = ['i', 'you', 'they', 'she', 'he'];
const ASKING = 'did do does was were is are will have has'.split(' ');
/** What a name may be said to be. */
const KINDS = ['category', 'group', 'tag', 'tagged', 'merchant', 'account', 'goal', 'business'];
const SAID_AFTER = ['tag', 'category', 'group'];
const ENDS_OPEN = ['most at', 'most on', 'money in'];
const QUALITIES = ['cheap', 'expensive', 'low', 'high'];

/** "Over the last month" says when, while "are we over this month?" asks about the budget. */
function isOverTime(words: string[], index: number, today: string) {
  const before = words.slice(Math.max(0, index - 2), index).join(' ');
  if (words[index] !== 'over' || /(?:^| )(?:go|went|gone|going)$|^(?:am|are|was|were) i$/.test(before)) return false;
  const next = words[index + 1] === 'the' ? [index + 1, index + 2] : [index + 1];
  return next.some((start) => findPeriod(words, start, today) !== undefined);
}

const leadOf = (words: string[], index: number) =>
  words.slice(0, index).findLast((word) => !ARTICLES.includes(word)) ?? '';

/** Where a name that begins at this word ends. */
function findEndOfName(tokens: Token[], words: string[], start: number, isSure: boolean, today: string) {
  const isEnd = (index: number) => {
    const known = findMeanings(words, index);
    // "The vacation tag"
    if (SAID_AFTER.includes(words[index] ?? '') && known?.length === 1) return false;
    return (
      index >= tokens.length ||
      tokens[index]?.isQuoted ||
      AFTER_NAME.includes(words[index] ?? '') ||
      findPeriod(words, index, today) !== undefined ||
      findAmount(words, index, today) !== undefined ||
      (known !== undefined && (!isSure || known.length > 1))
    );
  };
  let end = start + 1;
  for (;;) {
    const next = tokens.findIndex((_, index) => index >= end && !WITHIN_NAME.includes(words[index] ?? ''));
    if (next === -1 || isEnd(next)) return end;
    end = next + 1;
  }
}

/** What may begin at a word, and how many words it takes. */
function readPhrase(
  tokens: Token[],
  words: string[],
  index: number,
  today: string,
  sinceName: string[] | undefined,
): { length: number; pieces: Piece[] } {
  const word = words[index] ?? '';
  const lead = leadOf(words, index);
  const isAfterName = sinceName?.length === 0;
  const isCompared = words.some((each) => each.startsWith('compar'));
  const name = (length: number) => ({
    length,
    pieces: [
      {
        kind: 'name' as const,
        lead,
        isListed:
          sinceName !== undefined &&
          // "With" only joins what is compared: "groceries with the card" are one.
          sinceName.some((each) => JOINTS.includes(each) && (each !== 'with' || isCompared)) &&
          sinceName.every((each) => [...JOINTS, ...LEADS, ...ARTICLES].includes(each)),
        // "What did I buy for Sam?", "Does Sam owe me?" ask about what passed between two.
        isOtherSide:
          ([...FOR_SOMEBODY, ...GIVING].includes(lead) &&
            // "Transactions for Sam" are those of Sam.
            (lead !== 'for' || words.some((each) => BUYING.includes(each))) &&
            !sinceName?.includes('compared') &&
            !words.slice(0, index).some((each) => each.startsWith('belong'))) ||
          (GIVING.includes(words[index + length] ?? '') && words[index + length + 1] === 'me'),
      },
    ],
  });
  if (tokens[index]?.isQuoted || isAsker(words, index)) return name(1);
  const amount = findAmount(words, index, today);
  if (amount)
    return { length: amount.length, pieces: [{ kind: 'amount', limits: { min: amount.min, max: amount.max } }] };
  const known = findMeanings(words, index);
  const period = findPeriod(words, index, today);
  // "How much does Sam have?"
  if ((word === 'have' || word === 'has') && isAfterName && words[index + 1] !== 'i')
    return { length: 1, pieces: [{ kind: 'sayings', sayings: ['tell held'] }] };
  if (word === 'now' && /\b(?:compared (?:to|with)|than|versus|vs)$/.test(words.slice(0, index).join(' ')))
    return { length: 1, pieces: [{ kind: 'period', period: { startDate: today, endDate: today } }] };
  if (isOverTime(words, index, today)) return { length: 1, pieces: [{ kind: 'sayings', sayings: [] }] };
  if (period && (known?.length ?? 0) <= period.length) {
    return { length: period.length, pieces: [{ kind: 'period', period: period.period }] };
  }
  const isSurelyName =
    BEFORE_NAME.includes(lead) &&
    ![...ARTICLES, ...AFTER_NAME, ...PRONOUNS].includes(word) &&
    !known?.meanings
      .flat()
      .some((saying) => /^(?:by|only|tell average|about (?:budget|goals|worth|bills))\b/.test(saying));
  // "The category Shopping"
  const isKind =
    KINDS.includes(word) &&
    (known?.length ?? 1) === 1 &&
    index + 1 < words.length &&
    words[index + 1] !== '' &&
    !findMeanings(words, index + 1);
  if (isKind && !findPeriod(words, index + 1, today))
    return name(findEndOfName(tokens, words, index, false, today) - index);
  if (isSurelyName) return name(findEndOfName(tokens, words, index, true, today) - index);
  // "Most at" asks where, unless a name follows that says so, and "money in checking" didn't come in.
  const shorter =
    known && ENDS_OPEN.includes(words.slice(index, index + known.length).join(' ')) && findMeanings([word], 0);
  const isFollowed =
    index + 2 < words.length &&
    !AFTER_NAME.includes(words[index + 2] ?? '') &&
    findPeriod(words, index + 2, today) === undefined;
  if (known) {
    const { length, meanings } = shorter && isFollowed ? shorter : known;
    // "What we paid when we moved" asks for no day.
    const isConjunction =
      word === 'when' && index > 0 && index < words.length - 1 && !ASKING.includes(words[index + 1] ?? '');
    // "Cheap restaurants" are some of them, while "so cheap" holds one time against another.
    const isOfSome = QUALITIES.includes(word) && index + 1 < words.length && !findMeanings(words, index + 1);
    if (isConjunction || isOfSome) return { length, pieces: [] };
    // "Our trips" are travel, and "grocery trips" are visits. Interest is earned, and has a rate.
    const isName =
      length === 1 ? isEverydayName(word) : words.slice(index, index + length).join(' ') === 'the interest';
    const asName = isName ? name(length).pieces : [];
    return { length, pieces: [...asName, ...meanings.map((sayings) => ({ kind: 'sayings' as const, sayings }))] };
  }
  // "The 529" is an account.
  if (/^\d/.test(word) && isEverydayName(word)) return name(1);
  const place = toOrdinal(word);
  if (place) return { length: 1, pieces: [{ kind: 'place', place }] };
  const count = toNumber(word);
  // "More than 3 coffees" aren't 3.
  if (count !== undefined)
    return {
      length: 1,
      pieces: isLimited(words, index) || words[index + 1] === 'weekends' ? [] : [{ kind: 'count', count }],
    };
  // What is done with a thing says no more than the thing: "How many restaurants did we try?"
  const isDeed =
    sinceName !== undefined && SUBJECTS.includes(words[index - 1] ?? '') && ASKING.includes(words[index - 2] ?? '');
  if ((isDeed || ADVERB.test(word)) && !isEverydayName(word))
    return { length: 1, pieces: [{ kind: 'sayings', sayings: [] }] };
  return name(findEndOfName(tokens, words, index, false, today) - index);
}

/** The phrases of a question, each with what it may say. */
export function takeApart(text: string, today: string): Phrase[] {
  const tokens = tokenize(text);
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  if (tokens.length > MAX_WORDS) return [{ text, pieces: [] }];
  const phrases: Phrase[] = [];
  let endOfName: number | undefined;
  for (let from = 0; from < tokens.length;) {
    const { length, pieces } = readPhrase(
      tokens,
      words,
      from,
      today,
      endOfName === undefined ? undefined : words.slice(endOfName, from),
    );
    const typed = tokens.slice(from, from + length).map((token) => token.typed);
    phrases.push({ text: typed.join(' '), pieces });
    from += length;
    if (pieces[0]?.kind === 'name') endOfName = from;
  }
  return phrases;
}
