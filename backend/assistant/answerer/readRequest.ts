import { mapValues, sortBy, uniq, uniqBy } from 'es-toolkit';
import { isEverydayName } from '../tools/names.ts';
import { UNITS } from './calendarWords.ts';
import type { AskedName } from './findNames.ts';
import { chooseNarrower, moveToYear, shiftTo, unitOf } from './periods.ts';
import {
  hasDirection,
  isAmong,
  listParts,
  type Field,
  type Part,
  type Request,
  type Saying,
  type Sayings,
} from './request.ts';
import { takeApart, type Piece } from './takeApart.ts';

/** Said beside a later one of the same field, or one that isn't here, these say nothing more: "how many payments a month". */
const VAGUE =
  'tell list, tell paid, tell sum, tell held, tell average, by payment, by anything, change state, change any, refer maybe, refer back'.split(
    ', ',
  );

const rankOf = (saying: Saying) => (VAGUE.includes(saying) ? VAGUE.indexOf(saying) : VAGUE.length);

/** A request that is still being read. */
interface Draft extends Request {
  after?: Sayings['after'];
  /** How many names were said before "share". */
  namedBefore?: number;
}

export const EMPTY: Request = {
  about: [],
  only: [],
  of: [],
  except: [],
  whole: [],
  periods: [],
  than: { of: [], periods: [] },
};

function placeSaying(draft: Draft, saying: Saying): Draft | undefined {
  const [name, value] = saying.split(/ (.*)/) as [Field, never];
  if (name === 'never') return undefined;
  // A question may be about spending and a budget, and be of refunds on weekends.
  // "More than last month" holds against what comes next, and "more than we earned last month" doesn't.
  const after = draft.after === 'than' ? undefined : draft.after;
  if (name === 'about') return { ...draft, after, about: uniq([...draft.about, value]) };
  if (name === 'only') return { ...draft, after, only: uniq([...draft.only, value]) };
  const field = name;
  if (field === 'share')
    return { ...draft, share: draft.share ?? value, namedBefore: draft.namedBefore ?? draft.of.length };
  // "Last week compared to the week before"
  const [period] = draft.periods;
  if (field === 'beside' && value !== 'now' && period)
    return { ...draft, than: { ...draft.than, periods: [shiftTo(period, value)] } };
  const said = draft[field];
  if (said === undefined || said === value || field === 'after') return { ...draft, [field]: value };
  const [before, now] = [rankOf(`${field} ${said}` as Saying), rankOf(saying)];
  if (before === now) return undefined;
  return before > now ? draft : { ...draft, [field]: value };
}

/** The draft with one more piece in its place, or nothing where it has none. */
function place(draft: Draft, piece: Piece, text: string): Draft | undefined {
  const { after } = draft;
  // Purchases are made, and no income.
  if ((draft.by === 'payment' || draft.about.includes('payments')) && /^ma[dk]e$/i.test(text)) return draft;
  if (piece.kind === 'sayings')
    return piece.sayings.reduce<Draft | undefined>((said, saying) => said && placeSaying(said, saying), draft);
  if (piece.kind === 'name') {
    const name = { text, ...piece.name };
    // "Without the mortgage, what did housing cost?" leaves out one of the two.
    if (after === 'except' && (draft.except.length === 0 || name.isListed))
      return { ...draft, except: [...draft.except, { ...name, isListed: true }] };
    if (after === 'than') return { ...draft, after: undefined, than: { ...draft.than, of: [...draft.than.of, name] } };
    return { ...draft, of: [...draft.of, name] };
  }
  if (piece.kind === 'period') {
    if (after === 'than') {
      return { ...draft, after: undefined, than: { ...draft.than, periods: [...draft.than.periods, piece.period] } };
    }
    // "Before Christmas this month" is one period: the part that both have in common.
    const last = draft.periods.at(-1);
    // "October with last October" names two.
    const isAgain =
      draft.change && last?.startDate === piece.period.startDate && last?.endDate === piece.period.endDate;
    const narrower = last && !isAgain ? chooseNarrower(last, piece.period) : undefined;
    return {
      ...draft,
      periods: narrower ? [...draft.periods.slice(0, -1), narrower] : [...draft.periods, piece.period],
    };
  }
  const isSaid = Object.keys(piece.said).some((field) => draft[field as keyof typeof piece.said] !== undefined);
  return isSaid ? undefined : { ...draft, ...piece.said };
}

/** What a text says as a whole. */
const SAID = {
  isYesOrNo: /^\s*(?:(?:and|so)\s+)?(?:have|has|did|do|does|is|are|am|was|were|can|could|will|more|less)\b/i,
  isPast: /\b(?:did|was|were|had|went|came|spent|earned|bought)\b/i,
  isAnother: /^\s*(?:and|or|what about|how about)\b/i,
  /** "Coffee or tea?" asks for each of them, and "coffee and tea" for both. */
  isChoice: /\b(?:or|between|compared?|differ\w*|versus|vs|who|which|what)\b/i,
  /** The bank that lends on the house is no store. */
  isBought: /\b(?:buy|bought|purchas\w*|stores?|shops?)\b/i,
  isOfPlace: /\bwhere\b(?!.*\b(?:money|income|pay\w*|more|less)\b)/i,
  isMine: /\b(?:i|my|we|our)\b/i,
  isCheck: /^\W*(?:and |so )?(?:is|are|was|were) (?:it|that|this|they|those)\b/i,
  isSentence:
    /\b(?:is|are|was|were|do|does|did|have|has|had|can|could|will|would|should|(?:what|how|who|where|when|that)['’]?[sd])\b/i,
  isHow: /^\W*(?:and |so )?(?:how(?:['’]?[sd]| did| was| is| are| have)|(?:am|are) (?:i|we) doing)\b/i,
  isOfThen: /^\W*(?:(?:and|but|so) )?(?:was|were)\b/i,
};
/** "Is 60 for dinner ok?", "Can we do a 150 dollar dinner?" ask whether a price fits, whatever else is said of it. */
const IS_OF_PRICE =
  /^(?=.*\d)\W*(?:(?:is|are|would)\b.*\d.*\b(?:(?:ok|okay|fine|doable|crazy)\W*$|(?:a lot|too much|enough for an?)\b)|is it (?:ok|okay|fine|crazy|smart) to|(?:can|could|should|would) (?!you\b|(?:i|we) (?:find|see)\b))/i;
const FREE: Request['about'] = ['means', 'spending', 'payments', 'saving'];

const saysOnly = (draft: Draft, today: string, ...parts: Part[]) =>
  draft.of.length === 0 && listParts(draft, today).every((part) => isAmong(part, parts));

/** Each of these is paid by itself: the average and the most expensive "dinner" are single ones, and so is "my paycheck". */
const OCCASIONS =
  'dinner lunch breakfast brunch meal haircut ride flight salary paycheck payday fill fillup tank'.split(' ');

function toOccasion({ about, of, only, tell, by, order }: Draft): Partial<Request> {
  const name = of.find(
    ({ text, lead, isOne: isSingle }) =>
      isSingle ||
      // "The average coffee" is one, while on coffee one spends as much a month.
      (['average', 'per'].includes(lead ?? '') && about.length === 0 && !text.endsWith('s')) ||
      OCCASIONS.some((word) => text.toLowerCase().split(' ').includes(word)),
  );
  if (!name || by || tell === 'when' || tell === 'paid' || only.includes('refunds')) return {};
  if (order === 'most' || order === 'least') return { by: 'payment' };
  const isOne = tell === 'average' || ['is', 'was', 'whats', 'does', 'per'].includes(name.lead ?? '');
  return isOne ? { tell: 'average', by: 'payment' } : {};
}

/** The gas of a gas bill isn't for the car, and who has paid the car has paid its loan. */
function toBill(name: AskedName) {
  const text = ['bill', 'payment'].map((kind) => `${name.text} ${kind}`).find(isEverydayName);
  return text && name.lead !== 'for' ? { ...name, text } : name;
}

/** What is "on a card" was bought with it, while what is paid on it pays it off. */
const toMeans = (name: AskedName, lead: 'to' | 'with') =>
  ['on', 'to'].includes(name.lead ?? '') && /\bcards?$/i.test(name.text) ? { ...name, lead } : name;

/** "The share of the groceries that Sam bought", "Sam's share of the groceries" are both of the groceries. */
function takeWhole({ share, of, namedBefore = 0 }: Draft): Partial<Request> {
  const whole = share && of[namedBefore];
  const hasPart = of.some((name) => name !== whole && !name.isListed);
  return whole && hasPart ? { of: of.filter((name) => name !== whole), whole: [whole] } : {};
}

/** Income and spending together are what is saved. "In which months did we spend more?" asks for those below zero. */
function joinSides({ about, change, by, limits }: Draft): Partial<Request> {
  if (!(about.includes('income') && about.includes('spending'))) return {};
  const isLoss = about.indexOf('spending') < about.indexOf('income') === (change === 'more');
  const isOfEach = by !== undefined && hasDirection({ change });
  return { about: ['saving'], change: undefined, limits: isOfEach ? (isLoss ? { max: 0 } : { min: 0 }) : limits };
}

/** What the whole text says, beside its pieces */
const SAYS = {
  total: /\b(?:total|sum|(?:in|up) all|altogether|all (?:of (?:it|that|them) )?together)\b/i,
  now: /\b(?:do|does|are|is) (?:i|we)\b/i,
  several:
    /\b(?:big|biggest|largest|highest|smallest|lowest|cheapest|top) (?:\S+ )?(?:accounts|bills|cards|costs|debts|goals|holdings|investments|loans|ones|stocks|things)\b/i,
  over: /^\W*(?:did|has|have|was|were)\b(?!.*\bdue\b)/i,
  times: /\btimes\b/i,
  joined: /\b(?:and|or|vs|versus|than|(?<!come )to|with|compared)\b/i,
  paidOff: /\b(?:pa(?:y|id|ying|yments?)|moved?|sent|transfer\w*)\b(?!.* for\b)/i,
  parts:
    /^\W*(?:and |so )?(?:what|which) (?:ones? (?=are|went|got|has|have|did)|(?!is\b|was\b|ones?\b|year\b))|\b(?:any(?! more| less)|anything|anywhere)\b/i,
};

type Rule = (draft: Draft, says: (what: keyof typeof SAYS) => boolean, today: string) => Partial<Request> | false;

/** What pieces say together, or with the words around them. Each rule begins where the one before it ended. */
const RULES: Rule[] = [
  // "What do they come to altogether?" is asked of all that was told.
  (draft, says, today) =>
    says('total') &&
    saysOnly(draft, today, 'tell sum', 'refer') && { tell: 'sum', refer: 'both', all: draft.all ?? 'time' },
  // What one pays "altogether" now is that of several.
  ({ periods }, says) => (periods.length > 0 || says('now')) && { all: undefined },
  // "How was May?" asks for what came in as well as for what went out.
  (draft, says, today) =>
    draft.periods.length > 0 &&
    !!draft.isHow &&
    saysOnly(draft, today, 'period', 'about payments', 'change state') && { about: ['saving'], change: undefined },
  ({ count = 5 }, says) => says('several') && { count },
  // "Did the refund come?" asks for no more that is due.
  ({ only }, says) => says('over') && { only: only.filter((each) => each !== 'due') },
  // "List our expenses" asks for each of them, and "list our accounts" for no payments.
  ({ tell, about, by = 'payment', order }) =>
    tell === 'list' && !order && { tell: undefined, ...(/spending|payments/.test(about.join()) && { by }) },
  // "How much did we put in?" leaves open where.
  ({ about, of, refer = 'back' }) => about.join() === 'transfers' && of.length === 0 && { refer },
  // "When did it grow the most?"
  ({ by = 'month', tell, order, change }) => tell === 'when' && !!order && !!change && { by },
  // "How many times a week?" asks for no weeks.
  ({ tell, by }, says) => tell === 'count' && UNITS.some((unit) => unit === by) && says('times') && { tell: 'often' },
  ({ of, only, isYesOrNo, tell }, says) =>
    only.includes('bills') || (isYesOrNo && tell === 'paid')
      ? { of: of.map(toBill) }
      : { of: of.map((name) => toMeans(name, says('paidOff') ? 'to' : 'with')) },
  // "Our debts including the mortgage" are all of them.
  ({ of }) => of[0]?.lead === 'including' && of.every(({ isListed }) => isListed) && { of: [] },
  // "Paid" asks whether it was only in a question for yes or no, and what one had to spend is no balance.
  ({ tell, isYesOrNo, against, about, only, share, isPast }) =>
    (tell === 'paid'
      ? !isYesOrNo || !!against
      : tell === 'held' && (!!share || only.includes('bills') || (about.length > 0 && !!(isPast ?? against)))) && {
      tell: undefined,
    },
  // "Did we spend more than $500?" asks about a sum, unless it splits that up.
  ({ isYesOrNo, by, tell, limits }) =>
    !!isYesOrNo && (!by || tell === 'average') && { limits: undefined, sumLimits: limits },
  // "What did Christmas cost last year?" is about that Christmas.
  ({ periods }, says) => {
    const [named, year] = sortBy(periods, [(period) => unitOf(period) === 'year']);
    const isOfYear = named && year && periods.length === 2 && unitOf(year) === 'year' && !says('joined');
    return !!isOfYear && { periods: [moveToYear(named, year)] };
  },
  joinSides,
  takeWhole,
  toOccasion,
  // "What went down?", "Did any of our bills go up?" and "Are we over budget anywhere?" ask for the parts.
  ({ change, rest, by }, says) =>
    (hasDirection({ change }) || rest === 'over') && says('parts') && { by: by && by !== 'payment' ? by : 'anything' },
];

const SAVED: Request['about'] = ['means', 'saving', 'goals'];
const SUPPOSED: Request['only'] = ['coming', 'extra', 'supposed', 'afterwards'];

/**
 * An amount to reach, what goes there each month and the time that takes are told by each other: "How long to 12,000 at 500
 * a month?", "How much a month is 5,000 by June?"
 */
function readPlan(draft: Draft, { isYesOrNo, isPast }: Partial<Request>): Partial<Request> | undefined {
  const { about, only, of, periods, tell, by, order, change, refer, count, limits, pace } = draft;
  const isSum = limits?.min !== undefined && limits.max !== undefined;
  const isEach = UNITS.some((unit) => unit === by) && (about.length > 0 || (refer ?? periods[0]));
  const isOfPlan = isSum
    ? tell === 'when' || (isEach && !isYesOrNo)
    : pace && !isYesOrNo && about.length > 0 && !about.includes('goals');
  const isOther = isPast ?? order ?? change;
  return isOfPlan &&
    !isOther &&
    about.every((each) => SAVED.includes(each)) &&
    only.every((each) => SUPPOSED.includes(each))
    ? { about: ['means'], only, of, periods, tell, by, count, limits, pace }
    : undefined;
}

/** "500 a month" may change what is planned. Where nothing does, it is what one spends or saves on average. */
function readPace(draft: Draft, isYesOrNo?: boolean): Draft | undefined {
  const { pace, ...others } = draft;
  const { about, only, rest, tell, limits } = others;
  const isJudged = (isYesOrNo ?? rest) && about.some((each) => FREE.includes(each));
  if (!pace || tell === 'when' || limits || (!isJudged && only.some((each) => SUPPOSED.includes(each)))) return draft;
  const averaged = placeSaying({ ...others, limits: pace.limits }, 'tell average');
  return averaged && placeSaying(averaged, `by ${pace.by}`);
}

/**
 * A price is held against what is free, and one of each month against what one usually saves: "Could we afford another 300 a
 * month?" Whether 900 is enough for groceries is told by what they cost.
 */
function weighPrice(draft: Draft, isOfPrice: boolean): Partial<Request> | undefined {
  const { about, only, rest, of, except, periods, tell, by, refer, against, limits } = draft;
  const { min, max } = limits ?? {};
  const sumLimits = { min, max, isPrice: true };
  // "A car" is bought once.
  const isOfCost = (only.includes('covered') && !isOfPrice) || (against && tell === 'average');
  if (min && isOfCost && of[0]?.lead === 'for' && periods.length === 0)
    return { about: ['spending'], of, by, sumLimits, tell: 'average', ...toOccasion({ ...draft, tell: 'average' }) };
  const isFree =
    (rest === 'left' || isOfPrice || about.includes('means')) && about.every((each) => FREE.includes(each));
  const isOfThing = of.length > 0 && (!min || only.includes('extra'));
  if (isFree && !isOfThing && tell === 'average' && (by ?? 'month') === 'month')
    // "What would we have left each month without daycare?"
    return except[0] || refer === 'others'
      ? { about: ['saving'], of: except, refer, times: 'none' }
      : { about: ['saving'], tell, sumLimits };
  const isOfAny = isOfPrice && isFree && !about.includes('saving') && only.every((each) => each === 'coming');
  return min && max && isOfAny ? { about: ['means'], of, periods, limits } : undefined;
}

/** What a question may ask for, or the phrase that has no place in it. A remark may be about anything else as well. */
export function readRequests(
  text: string,
  today: string,
  isRemark = false,
): { requests: Request[] } | { unplaced: string } {
  let drafts: Draft[] = [EMPTY];
  const isOfPrice = IS_OF_PRICE.test(text);
  for (const phrase of takeApart(text, today)) {
    const next = drafts.flatMap((draft) => phrase.pieces.flatMap((piece) => place(draft, piece, phrase.text) ?? []));
    if (next.length === 0 && (isRemark || isOfPrice)) continue;
    if (next.length === 0) return { unplaced: phrase.text };
    drafts = uniqBy(next, (draft) => JSON.stringify(draft));
  }
  const said = mapValues(SAID, (pattern) => pattern.test(text) || undefined);
  const requests = drafts.flatMap((unread): Request | [] => {
    const planned = readPlan(unread, said);
    if (planned) return { ...EMPTY, ...said, ...planned };
    const draft = readPace(unread, said.isYesOrNo);
    if (!draft) return [];
    const { except, count, order, rest, tell } = draft;
    const priced = weighPrice(draft, isOfPrice);
    if (priced) return { ...EMPTY, ...said, ...priced };
    // "Without telling me" leaves out something that isn't known, and so is how much 3 coffees were.
    if ((draft.after === 'except' && except.length === 0) || (count && !order && !rest && tell === 'sum')) return [];
    const says = (what: keyof typeof SAYS) => SAYS[what].test(text);
    const read = RULES.reduce<Draft>((before, rule) => ({ ...before, ...rule(before, says, today) }), {
      ...draft,
      ...said,
    });
    const { after: _, namedBefore: __, ...request } = read;
    return request;
  });
  // Of several readings, the first that finds something was meant.
  const guesses = requests.length > 1 ? requests.map((request) => ({ ...request, isGuess: true })) : [];
  return { requests: [...guesses, ...requests] };
}
