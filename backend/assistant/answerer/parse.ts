import { findAmount, isLimited } from './findAmount.ts';
import { findPeriod } from './findPeriod.ts';
import { chooseNarrower, type Period } from './periods.ts';
import { toNumber, tokenize, type Token } from './tokens.ts';
import { findMeaning, type Meaning } from './vocabulary.ts';

/** What a piece of a question says. */
type Piece =
  | { kind: 'meaning'; meaning: Meaning }
  /** Left out of the sum where it was named after "except"; listed with the name before it where "and" stands between. */
  | { kind: 'name'; isExcepted?: boolean; isListed?: boolean; isOtherSide?: boolean }
  | { kind: 'period'; period: Period }
  | { kind: 'count'; count: number }
  /** A limit on each transaction, or on what they add up to. */
  | { kind: 'amount'; min?: number; max?: number; isOfSum?: boolean };

/** With its place among the words. */
export type Item = { from: number; to: number; text: string } & Piece;

export interface Question {
  items: Item[];
  /** "And last year?", "What about groceries?" */
  isFollowUp: boolean;
  /** "How much did I spend on that?" */
  refersBack?: boolean;
  /** It does, and says nothing without that. */
  pointsBack?: boolean;
  /** "How much went to savings?" */
  isOfFlow?: boolean;
  /** "What did we plan for March?" is about the one that is over. */
  isPast?: boolean;
  /** "What did we buy?" may be about what was told before, or about everything. */
  isLeftOpen?: boolean;
  /** What "and in October?" has put another period in the place of, for "which was higher?". */
  replacedPeriod?: Item;
}

const FOLLOW_UP =
  /^\s*(?:and|what about|how about|and what about|and how about|same for|now|compared|versus|vs|than|only|how much (?:at|on|for))\b/i;
const REFERS_BACK =
  /\b(?:(?:on|of|for|from|at|with) (?:that|those|these|them|it)|(?:the|those|these) transactions)\b|\b(?:is|was|are|were|do|does|did) (?:that|it|this|those|these)\b(?! (?:year|quarter|month|week|day))|\b(?:go|been|(?:were|was) (?:i|we)|eat|shop|spend|buy) there\b|\b(?:spen[dt]|pa(?:y|id)|buy|bought|order|ordered|earn|earned) (?:that|it|those|these|them)\b|\b(?:last|latest|first|next|biggest|largest|smallest|cheapest|other|which|the) ones?\b/i;
const PRONOUNS = ['that', 'those', 'these', 'them', 'it'];
/** "What did we spend there?", "How much did that cost?" are about what was said before. */
const POINTS_BACK =
  /(?<!\b(?:all|any|each|most|one|some) )\b(?:on|of|for|from|at|with) (?:that|those|these|them|it)(?=$|[?.!,]| (?:last|this|in|since|so|each|per)\b)|\b(?:eat|shop|spend|spent|buy|pay|go) there\b|\b(?:did|does|do|was|were) (?:that|it|this|those|they) (?:cost|come to)\b|\b(?:pay|paid|spend|spent) (?:that|it|those|them)(?=$|[?.!,])/i;
const IS_OF_FLOW = /\b(?:go|goes|going|gone|went) (?:in)?to(?:wards?)?\b/i;
const IS_PAST = /\b(?:did|was|were|had|went|came|spent|earned|bought)\b/i;
/** "Did we spend more than $500?" asks about a sum, unless it speaks of single payments. */
const IS_YES_OR_NO = /^\s*(?:and\s+)?(?:have|has|did|do|does|is|are|am|was|were)\b/i;
const IS_OF_SINGLE_ONES =
  /\b(?:transactions?|charges?|purchases?|payments?|expenses|bills?|times|anything|something|buy|bought)\b/i;
/** "My average coffee purchase" */
const IS_OF_EACH = /\baverage .{0,40}\b(?:purchase|transaction|visit|trip|order|run|bill)\b/i;
/** "How much of the mortgage have we paid off?" */
const IS_OF_PAID_OFF = /\bhow much\b.*\b(?:paid|pay) (?:off|down)\b/i;
/** "Did we only spend $200?" is false of more. */
const IS_OF_NO_MORE = /\b(?:only|just) (?:spen[dt]|pa(?:y|id)|earn|ma[dk]e|save|cost|owe|have)\b/i;
const IS_OF_EARNERS = /\bwho (?:earn|earns|earned|makes?|made)\b/i;
/** "Have I paid the water bill?", "Did my paycheck arrive?" */
const IS_OF_PAYMENT = /\b(?:pay|paid|charged?|arrived?|(?:gone|go|went|come|came) (?:through|out|in))\b/i;

/** "What day was I paid?", "When did we get paid?" */
const IS_OF_BEING_PAID = /\b(?:was|were|am|are|been|get|got) (?:i|we) (?:last |first |ever )?paid\b/i;

/** "Have we paid the studio?" asks for no money that came from there. */
const IS_OF_PAYING = /^\s*(?:have|had|did) (?:i|we) (?:(?:already|ever|just|actually|even) )?(?:pay|paid)\b/i;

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
  'only',
  'how',
  'what',
  'which',
  'where',
];
const WITHIN_NAME = ['and', '&', 'of', 'the'];
/** These may stand between "on" and a name. */
const ARTICLES = ['my', 'the', 'a', 'an', 'any', 'all', 'everything', 'things', 'stuff'];

/** Nobody asks for one figure in more. */
export const MAX_WORDS = 80;
/** Politeness is answered only where there is nothing else. */
const POLITE: string[] = ['greeting', 'thanks'] satisfies Meaning[];
export const isPolite = (item: Item) => item.kind === 'meaning' && POLITE.includes(item.meaning);

/** "Before Christmas this month" is one period: the part that both have in common. */
function joinNested(items: Item[]) {
  return items.reduce<Item[]>((joined, item) => {
    const last = joined.at(-1);
    const isNext = last?.kind === 'period' && item.kind === 'period' && last.to === item.from;
    const narrow = isNext ? chooseNarrower(last.period, item.period) : undefined;
    return narrow && last
      ? [
          ...joined.slice(0, -1),
          { ...last, to: item.to, text: `${last.text} ${item.text}`, kind: 'period', period: narrow },
        ]
      : [...joined, item];
  }, []);
}

export const WHOLE = { from: 0, text: '', kind: 'meaning', meaning: 'unknown' } as const;

/** "Coffee a month", "groceries go up": phrases of several words are no part of a name. */
const isPhrase = (words: string[], index: number) => {
  const known = findMeaning(words, index);
  return known !== undefined && known.length > 1;
};

/** "On my budget" names nothing. */
const NEVER_NAMES: Meaning[] = ['budget', 'goals', 'netWorth'];
const isNeverName = (known: { meaning: Meaning } | undefined) =>
  known !== undefined && NEVER_NAMES.includes(known.meaning);

/** "Over the last month" says when, while "are we over this month?" asks about the budget. */
function isOverTime(words: string[], index: number, today: string) {
  const before = words.slice(Math.max(0, index - 2), index).join(' ');
  if (words[index] !== 'over' || /(?:^| )(?:go|went|gone|going)$|^(?:am|are|was|were) i$/.test(before)) return false;
  const next = words[index + 1] === 'the' ? [index + 1, index + 2] : [index + 1];
  return next.some((start) => findPeriod(words, start, today) !== undefined);
}

/** Where a name that begins at this word ends. */
function findEndOfName(tokens: Token[], start: number, isSure: boolean, today: string) {
  const words = tokens.map(({ word }) => word);
  const isEnd = (index: number) =>
    index >= tokens.length ||
    tokens[index]?.isQuoted ||
    AFTER_NAME.includes(words[index] ?? '') ||
    findPeriod(words, index, today) !== undefined ||
    findAmount(words, index, today) !== undefined ||
    (isSure
      ? isPhrase(words, index) || isNeverName(findMeaning(words, index))
      : findMeaning(words, index) !== undefined);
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

const isMeaning = (item: Item | undefined, ...meanings: Meaning[]) =>
  item?.kind === 'meaning' && meanings.includes(item.meaning);

/** "Coffee vs. tea", "more on coffee than on tea", "earn vs. spend" list two things, and hold no period against another. */
const isList = (item: Item, index: number, items: Item[]) => {
  const around = [items[index - 1], items[index + 1]];
  const isOf = (test: (item: Item | undefined) => boolean) => around.every(test);
  const isNamed = items[index + 1]?.kind === 'name' && items.slice(0, index).some(({ kind }) => kind === 'name');
  return (
    (item.text === 'than' && (isNamed || isMeaning(items[index + 1], 'weekends', 'weekdays'))) ||
    (isMeaning(item, 'compare') &&
      (isOf((each) => each?.kind === 'name') || isOf((each) => isMeaning(each, 'income', 'spending'))))
  );
};

const JOINTS = ['than', 'and', '&', 'plus', 'or', 'vs', 'versus', 'with', 'to', 'compared'];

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

/** "How much went from checking to savings?" is about neither's balance. */
const isBetweenTwo = (items: Item[], words: string[]) => {
  const leadOf = ({ from }: Item) => words.slice(0, from).findLast((word) => !ARTICLES.includes(word));
  const names = items.filter(({ kind }) => kind === 'name');
  return names.some(
    (item, index) => leadOf(item) === 'from' && names.slice(index + 1).some((to) => leadOf(to) === 'to'),
  );
};

/** "Groceries in May, coffee in June" are two questions, and no sum. */
const isInterleaved = (items: Item[]) =>
  /name period name period|period name period name/.test(
    items
      .filter(({ kind }) => kind === 'name' || kind === 'period')
      .map(({ kind }) => kind)
      .join(' '),
  );

/** "In the 529" is an account, while "a 529 plan" is something to explain. */
const isOwnPlan = (words: string[], index: number) =>
  words[index] === '529' &&
  (words[index - 1] === 'my' || (words[index - 1] === 'the' && ['in', 'into', 'to'].includes(words[index - 2] ?? '')));

/** What begins at a word, and how many words it takes. A filler is no item. */
function readItem(tokens: Token[], words: string[], index: number, today: string) {
  const word = words[index] ?? '';
  const take = (length: number, item?: Piece) => ({ length, item });
  if (tokens[index]?.isQuoted) return take(1, { kind: 'name' });
  if (isAsker(words, index)) return take(1, { kind: 'name' });
  if (isOwnPlan(words, index)) return take(words[index + 1] === 'plan' ? 2 : 1, { kind: 'name' });
  const amount = findAmount(words, index, today);
  if (amount) return take(amount.length, { kind: 'amount', min: amount.min, max: amount.max });
  const known = findMeaning(words, index);
  const period = findPeriod(words, index, today);
  if (period && (known?.length ?? 0) <= period.length) {
    return take(period.length, { kind: 'period', period: period.period });
  }
  const before = words.slice(0, index).findLast((each) => !ARTICLES.includes(each)) ?? '';
  const isSurelyName =
    BEFORE_NAME.includes(before) &&
    ![...ARTICLES, ...AFTER_NAME, ...PRONOUNS].includes(word) &&
    !known?.meaning.startsWith('by') &&
    !isNeverName(known) &&
    word !== 'recurring';
  if (isSurelyName) return take(findEndOfName(tokens, index, true, today) - index, { kind: 'name' });
  if (word === 'than' && findPeriod(words, skipLead(words, index + 1), today)) {
    return take(1, { kind: 'meaning', meaning: 'compare' });
  }
  if (isOverTime(words, index, today)) return take(1);
  if (known) {
    return take(known.length, known.meaning === 'filler' ? undefined : { kind: 'meaning', meaning: known.meaning });
  }
  const count = toNumber(word);
  // "More than 3 coffees" aren't 3.
  if (count !== undefined && isLimited(words, index)) return take(1, { kind: 'meaning', meaning: 'unknown' });
  if (count !== undefined) return take(1, { kind: 'count', count });
  return take(findEndOfName(tokens, index, false, today) - index, { kind: 'name' });
}

const FOR_SOMEBODY = ['for', 'on', 'with', 'to', 'from'];
const GIVING = 'pay pays paid paying owe owes owed give gave given lend lent send sent'.split(' ');

/** "What did I buy for Sam?", "Have I paid Sam?", "Does Sam owe me?" ask about what passed between two. */
function isOtherSide(words: string[], from: number, to: number) {
  const before = words.slice(0, from).findLast((word) => !ARTICLES.includes(word)) ?? '';
  return [...FOR_SOMEBODY, ...GIVING].includes(before) || (GIVING.includes(words[to] ?? '') && words[to + 1] === 'me');
}

const BETWEEN_MEMBERS = ['and', 'vs', 'versus'];
const TELLING = ['show', 'tell', 'give', 'get', 'let', 'help', 'remind'];

/** "Me or Sam", "Sam and I", "paid by me" mean one member, while "show me" means nothing. */
function isAsker(words: string[], index: number) {
  const [word = '', before = '', after = ''] = [words[index], words[index - 1], words[index + 1]];
  const isAfterJoint = BETWEEN_MEMBERS.includes(before);
  // A verb before "and I" begins another question.
  if (word === 'i') return isAfterJoint && index > 1 && !findMeaning(words, index - 2);
  if (word !== 'me') return word === 'myself';
  return (
    isAfterJoint || ['than', 'by'].includes(before) || (BETWEEN_MEMBERS.includes(after) && !TELLING.includes(before))
  );
}

/** "When is rent due?" asks for a day; "what we paid when we moved" doesn't. */
const isConjunction = (item: Item, index: number, items: Item[]) =>
  isMeaning(item, 'when') && index > 0 && index < items.length - 1;

/** What a word means beside others: a bill that has been paid is no income, and the worst month for that is the lowest. */
function readBeside(item: Item, items: Item[]): Item {
  const isBeside = (...meanings: Meaning[]) => items.some((each) => each !== item && isMeaning(each, ...meanings));
  if (/^been paid$/i.test(item.text) && isBeside('recurring', 'subscriptions')) {
    return { ...item, kind: 'meaning', meaning: 'wasPaid' };
  }
  // "Cheap restaurants" are some of them, while "cheaper" and "so cheap" hold one time against another.
  const isOfSome = items.some(({ kind, from }) => kind === 'name' && from === item.to);
  if (/^(?:cheap|expensive|low|high)$/i.test(item.text) && isOfSome) return { ...item, ...WHOLE, from: item.from };
  // "The biggest expense every month" is one of each, and not the dearest month.
  const isOfEachMonth = /^(?:each|every|per) month$/i.test(item.text) && isBeside('largest', 'smallest');
  if (isOfEachMonth) return { ...item, ...WHOLE, from: item.from };
  // "What did coffee cost compared to tea last month?"
  const index = items.indexOf(item);
  const isOfNames = items[index + 1]?.kind === 'name' && items.slice(0, index).some(({ kind }) => kind === 'name');
  if (isMeaning(item, 'compare') && isOfNames) return { ...item, kind: 'meaning', meaning: 'difference' };
  const isLowest = isMeaning(item, 'largest') && /worst$/i.test(item.text) && isBeside('income', 'cashFlow');
  return isLowest ? { ...item, kind: 'meaning', meaning: 'smallest' } : item;
}

const ASKING = ['did', 'do', 'does', 'have', 'has', 'had'];

/** "Did we move money to savings?" commands nothing. */
function toAsked(item: Item, words: string[]): Item {
  const isAsked = isMeaning(item, 'command') && words.slice(0, item.from).some((word) => ASKING.includes(word));
  return isAsked
    ? { ...item, kind: 'meaning', meaning: /^(?:move|transfer)$/i.test(item.text) ? 'moved' : 'unknown' }
    : item;
}

/** Takes a question apart. Fillers are left out; whatever else isn't known is a name. */
export function parse(text: string, today: string): Question {
  const tokens = tokenize(text);
  const words = tokens.map(({ word, isQuoted }) => (isQuoted ? '' : word));
  if (tokens.length > MAX_WORDS) return { items: [{ ...WHOLE, to: tokens.length }], isFollowUp: false };
  const isYesOrNo = IS_YES_OR_NO.test(text);
  const refersBack = REFERS_BACK.test(text);
  const isOfBeingPaid = IS_OF_BEING_PAID.test(text);
  const isOfSum = isYesOrNo && !IS_OF_SINGLE_ONES.test(text);
  const items: Item[] = [];
  for (let from = 0; from < tokens.length;) {
    const { length, item } = readItem(tokens, words, from, today);
    const to = from + length;
    const typed = tokens.slice(from, to).map((token) => token.typed);
    const more =
      item?.kind === 'amount'
        ? { isOfSum, ...(isOfSum && IS_OF_NO_MORE.test(text) ? { min: undefined, max: item.min ?? item.max } : {}) }
        : item?.kind === 'name'
          ? { isOtherSide: isOtherSide(words, from, to) }
          : {};
    if (item) items.push({ from, to, text: typed.join(' '), ...item, ...more });
    from = to;
  }
  const telling = items
    .filter((item, index) => !isPolite(item) && !isList(item, index, items))
    // "Is that more than groceries?" holds what was told against it.
    .filter((item, index, all) => !(refersBack && item.text === 'than' && all[index + 1]?.kind === 'name'))
    .map((item) => toAsked(item, words))
    .map((item): Item =>
      isOfBeingPaid && /\bpaid$/i.test(item.text) ? { ...item, kind: 'meaning', meaning: 'income' } : item,
    )
    .map((item, _, all) => readBeside(item, all));
  // Only what reached an account is looked for.
  if (telling.some((item) => isMeaning(item, 'moved')) && words.includes('from')) telling.push({ ...WHOLE, to: 0 });
  // The last two weekends are no span of days.
  if (/\b(?:\d+|two|three|four|couple|few) (?:of )?weekends\b/i.test(text)) telling.push({ ...WHOLE, to: 0 });
  if (IS_OF_EACH.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'ofEach' });
  if (IS_OF_PAID_OFF.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'change' });
  // "Recurring groceries" aren't all of them, while the electric bill is all that is paid for electricity.
  if (/\brecurring\b/i.test(text) && telling.some(({ kind }) => kind === 'name'))
    telling.push({ ...WHOLE, to: 0, meaning: 'repeating' });
  if (IS_OF_EARNERS.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'income' });
  if (isYesOrNo && IS_OF_PAYMENT.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'wasPaid' });
  if (IS_OF_PAYING.test(text)) telling.push({ ...WHOLE, to: 0, meaning: 'havePaid' });
  if (isInterleaved(telling) || isBetweenTwo(telling, words) || telling.some(isConjunction))
    telling.push({ ...WHOLE, to: 0 });
  return {
    items: markExcepted(markListed(joinNested(telling.length > 0 ? telling : items), words)),
    isFollowUp: FOLLOW_UP.test(text),
    refersBack,
    pointsBack: POINTS_BACK.test(text),
    isPast: IS_PAST.test(text),
    isOfFlow: IS_OF_FLOW.test(text),
  };
}
