import { uniq, uniqBy } from 'es-toolkit';
import { isEverydayName } from '../tools/names.ts';
import type { AskedName } from './findNames.ts';
import { chooseNarrower, moveToYear, parse, shift, shiftTo, unitOf, whole, type Period } from './periods.ts';
import type { Field, Request, Saying, Sayings } from './request.ts';
import { takeApart, type Piece } from './takeApart.ts';

/** Said beside a later one of the same field, or one that isn't here, these say nothing more: "how many payments a month". */
const VAGUE: Saying[] = [
  'tell paid',
  'tell sum',
  'tell held',
  'by payment',
  'by anything',
  'change state',
  'change any',
];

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

/** "Without telling me" leaves out something that isn't known. */
const leavesOutNothing = ({ after, except, only }: Draft) =>
  after === 'except' && except.length === 0 && !only.includes('unbilled');

function placeSaying(draft: Draft, saying: Saying): Draft | undefined {
  const [name, value] = saying.split(/ (.*)/) as [Field, never];
  // "Besides bills" leaves out something that has no name, while "income minus spending" is what was saved.
  const isSide = saying === 'about spending' || saying === 'about income';
  if (draft.after === 'except' && saying === 'only bills') return { ...draft, only: uniq([...draft.only, 'unbilled']) };
  if (leavesOutNothing(draft) && !(isSide && draft.about.length > 0)) return undefined;
  // A question may be about spending and a budget, and be of refunds on weekends.
  // "More than last month" holds against what comes next, and "more than we earned last month" doesn't.
  const after = draft.after === 'than' || draft.except.length === 0 ? undefined : draft.after;
  if (name === 'about') return { ...draft, after, about: uniq([...draft.about, value]) };
  if (name === 'only') return { ...draft, after, only: uniq([...draft.only, value]) };
  const field = name;
  if (field === 'share')
    return { ...draft, share: draft.share ?? value, namedBefore: draft.namedBefore ?? draft.of.length };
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
  if (draft.by === 'payment' && /^ma[dk]e$/i.test(text)) return draft;
  if (piece.kind === 'sayings')
    return piece.sayings.reduce<Draft | undefined>((said, saying) => said && placeSaying(said, saying), draft);
  if (piece.kind === 'name') {
    const { lead, isListed, isOtherSide } = piece;
    const name = { text, lead, isListed, isOtherSide };
    if (after === 'except') return { ...draft, except: [...draft.except, name] };
    if (after === 'than') return { ...draft, after: undefined, than: { ...draft.than, of: [...draft.than.of, name] } };
    return { ...draft, of: [...draft.of, name] };
  }
  if (piece.kind === 'period') {
    if (leavesOutNothing(draft)) return undefined;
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
  if (piece.kind === 'amount') return draft.limits ? undefined : { ...draft, limits: piece.limits };
  if (piece.kind === 'count') return draft.count ? undefined : { ...draft, count: piece.count };
  return draft.place ? undefined : { ...draft, place: piece.place };
}

const IS_YES_OR_NO = /^\s*(?:(?:and|so)\s+)?(?:have|has|did|do|does|is|are|am|was|were|can|could|will|more|less)\b/i;
const IS_ANOTHER = /^\s*(?:and|or|what about|how about)\b/i;
const IS_TOTAL = /^\W*(?:(?:and|so)\s+)?(?:the\s+)?(?:total|sum|in all)\W*$/i;
const IS_NOW = /\b(?:do|does|are|is) (?:i|we)\b/i;
const IS_PAST = /\b(?:did|was|were|had|went|came|spent|earned|bought)\b/i;
/** "Did we only spend $200?" is false of more. */
const IS_OF_NO_MORE = /\b(?:only|just) (?:spen[dt]|pa(?:y|id)|earn|ma[dk]e|save|cost|owe|have)\b/i;

/** "Did we spend more than $500?" asks about a sum, unless it speaks of single payments. */
function toLimits(draft: Draft, isYesOrNo: boolean, text: string): Pick<Request, 'limits' | 'sumLimits'> {
  const { limits, by } = draft;
  if (!limits || !isYesOrNo || by === 'payment') return { limits };
  return { limits: undefined, sumLimits: IS_OF_NO_MORE.test(text) ? { max: limits.min ?? limits.max } : limits };
}

/** "The share of the groceries that Sam bought", "Sam's share of the groceries" are both of the groceries. */
function takeWhole({ of, namedBefore = 0 }: Draft): Pick<Request, 'of' | 'whole'> {
  const whole = of[namedBefore];
  const hasPart = of.some((name) => name !== whole && !name.isListed);
  return whole && hasPart ? { of: of.filter((name) => name !== whole), whole: [whole] } : { of, whole: [] };
}

/** "The average increase" is neither the average nor the increase. */
const isSound = (draft: Draft) => {
  const { tell, by, change, about, of, than, order, count, periods } = draft;
  return (
    !leavesOutNothing(draft) &&
    // "Is December our most expensive month?" is about the others as well.
    !(order && by && periods.some((period) => unitOf(period) === by)) &&
    // "How much did we spend on 3 coffees?"
    !(count && !order && tell === 'sum') &&
    !(tell === 'average' && !by && (change === 'more' || change === 'less') && than.of.length === 0) &&
    // "My spending and Sam's" names only one of two.
    !(change && of.length === 1 && of[0]?.lead === 'and' && about.length > 0)
  );
};

/** "Paid" asks whether it was only in a question for yes or no, and neither what income we had nor a purchase is a balance. */
const isIdle = ({ tell, about, only, by, rest, share, against }: Draft, isYesOrNo: boolean, isPast: boolean) =>
  tell === 'paid'
    ? !isYesOrNo || against !== undefined
    : tell === 'held' &&
      ((about.length > 0 && (isPast || against !== undefined)) ||
        (about.includes('income') && only.length === 0) ||
        (by === 'payment' && !rest) ||
        share !== undefined);

const IS_SPENT = /\b(?:spen[dt]|put|bought|charged?|pending)\b/i;
/** What is spent "on a card" is paid with it, while what is paid on it pays it off. */
const toMeans = (name: AskedName) =>
  ['on', 'to'].includes(name.lead ?? '') && /\bcards?$/i.test(name.text) ? { ...name, lead: 'with' } : name;

/** The gas of a gas bill isn't for the car, and who has paid the car has paid its loan. */
function toBill(name: AskedName) {
  const text = ['bill', 'payment'].map((kind) => `${name.text} ${kind}`).find(isEverydayName);
  return text && name.lead !== 'for' ? { ...name, text } : name;
}

/** "Which card has the lowest rate?" is asked of the cards alone. */
const isOfCards = ({ by, order, change }: Draft, text: string) =>
  by === 'account' && (order ?? change) !== undefined && /\bwhich card\b/i.test(text);

/** "Our debts including the mortgage" are all of them. */
const isOfAll = ({ of }: Request) => of[0]?.lead === 'including' && of.every(({ isListed }) => isListed);

/** Income and spending together are what is saved. "In which months did we spend more?" asks for those below zero. */
function joinSides({ about, change, by, limits }: Draft): Partial<Request> {
  if (!(about.includes('income') && about.includes('spending'))) return {};
  const isLoss = about.indexOf('spending') < about.indexOf('income') === (change === 'more');
  const isOfEach = by !== undefined && (change === 'more' || change === 'less');
  return { about: ['saving'], change: undefined, limits: isOfEach ? (isLoss ? { max: 0 } : { min: 0 }) : limits };
}

/** "Last week compared to the week before" */
function takeBeside({ beside, periods: [period], than }: Draft): Partial<Request> {
  return beside && beside !== 'now' && period
    ? { beside: undefined, than: { ...than, periods: [shiftTo(period, beside)] } }
    : {};
}

const JOINS_PERIODS = /\b(?:and|or|vs|versus|than|to|with|compared)\b/i;

/** "How was May?" and "how much was left in May?" ask for what came in as well as for what went out. */
function toBothSides(draft: Draft, text: string, isPast: boolean): Partial<Request> {
  const { about, only, of, periods, than, rest, change } = draft;
  const isOfTime = periods.length > 0 && about.every((each) => each === 'payments');
  const isLeft = rest === 'left' && isPast;
  const isHow =
    IS_HOW.test(text) &&
    !(rest ?? draft.tell ?? draft.by ?? draft.order ?? draft.refer) &&
    (!change || change === 'state');
  if (!isOfTime || of.length + only.length + than.periods.length > 0 || !(isLeft || isHow)) return {};
  // What is left at the end of a month is left of all of it.
  const months = periods.map((period) => (period.day ? whole(parse(period.day), 'month') : period));
  const asked = { rest: undefined, tell: undefined, change: undefined };
  return { ...asked, about: ['saving'], ...(isLeft && { periods: months }) };
}
const IS_HOW = /^\W*(?:and |so )?how(?:['’]?[sd]| did| was| is| are| have)\b/i;

/** "What did Christmas cost last year?" is about that Christmas, and "groceries so far" are those of this month. */
function toPeriods({ periods, about, of, tell, by }: Draft, text: string, today: string) {
  const [first, year, ...others] = periods;
  // What was saved for a goal was saved at any time.
  const isOfMonth =
    /\bso far\b/i.test(text) && !by && !tell?.match(/held|when/) && !(about.includes('saving') && of.length > 0);
  if (!first) return isOfMonth ? [whole(parse(today), 'month')] : [];
  const isOfYear = year && others.length === 0 && unitOf(year) === 'year' && !JOINS_PERIODS.test(text);
  return isOfYear ? [moveToYear(first, year)] : periods;
}

/** "Did Thanksgiving cost more this year?" holds it against the one before. */
const toThan = ({ than, change }: Draft, [period, ...others]: Period[], text: string) =>
  change &&
  period &&
  unitOf(period) !== 'year' &&
  /\bthis year\b/i.test(text) &&
  !JOINS_PERIODS.test(text) &&
  others.length + than.of.length + than.periods.length === 0
    ? { ...than, periods: [shift(period, 'year', -1)] }
    : than;

/** Each of these is paid by itself: the average and the most expensive "dinner" are single ones, and so is "my paycheck". */
const OCCASIONS = 'dinner lunch breakfast brunch meal haircut ride flight salary paycheck payday fill fillup'.split(
  ' ',
);

function toOccasion({ of, tell, by, order }: Draft): Partial<Request> {
  const name = of.find(({ text }) => OCCASIONS.some((word) => text.toLowerCase().split(' ').includes(word)));
  if (!name || by || tell === 'when') return {};
  if (order === 'most' || order === 'least') return { by: 'payment' };
  const isOne = tell === 'average' || ['is', 'was', 'whats', 'does'].includes(name.lead ?? '');
  return isOne ? { tell: 'average', by: 'payment' } : {};
}

/** "Our biggest bills" are several. */
const IS_OF_SEVERAL =
  /\b(?:biggest|largest|highest|smallest|lowest|cheapest|top) (?:\S+ )?(?:bills|debts|loans|accounts|cards|goals|holdings|stocks|investments)\b/i;
const SEVERAL = 5;

/** "Which month is usually the dearest?" isn't about what one spends each month. */
const IS_OF_ONE_TIME = /\b(?:what|which|in an?|in one) (?:day|week|month|quarter|year)\b/i;

/** "What went down?", "Did any of our bills go up?" and "Are we over budget anywhere?" ask for the parts. */
const IS_OF_PARTS =
  /^\W*(?:and |so )?(?:what|which) (?!is\b|was\b|one\b)|\b(?:any(?! more| less)|anything|anywhere)\b/i;

/** "Who did it go to?" asks for no member. */
const IS_OF_RECEIVER = /\bwho(?:m)? (?:did|do|does)\b.*\bgo to\b/i;

/** "Is 60 for dinner ok?", "Is 60 too much for dinner?" */
const IS_OK = /^\W*(?:is|are|would)\b.*\d.*\b(?:(?:ok|okay|fine|reasonable)\W*$|(?:a lot|too much)\b)/i;
/** "Coffee or tea?" asks for each of them, and "coffee and tea" for both. */
const IS_CHOICE = /\b(?:or|between|compared?|differ\w*|versus|vs|who|which|what)\b/i;

/** What a question may ask for, or the phrase that has no place in it. A remark may be about anything else as well. */
export function readRequests(
  text: string,
  today: string,
  isRemark = false,
): { requests: Request[] } | { unplaced: string } {
  let drafts: Draft[] = [EMPTY];
  for (const phrase of takeApart(text, today)) {
    const next = drafts.flatMap((draft) => phrase.pieces.flatMap((piece) => place(draft, piece, phrase.text) ?? []));
    if (next.length === 0 && isRemark) continue;
    if (next.length === 0) return { unplaced: phrase.text };
    drafts = uniqBy(next, (draft) => JSON.stringify(draft));
  }
  const isYesOrNo = IS_YES_OR_NO.test(text);
  const isPast = IS_PAST.test(text);
  const requests = drafts.filter(isSound).map((draft): Request => {
    const { after: _, namedBefore: __, ...request } = draft;
    const periods = toPeriods(draft, text, today);
    return {
      ...request,
      refer: draft.refer ?? (IS_TOTAL.test(text) ? 'both' : undefined),
      of: [
        ...(isOfCards(draft, text) ? [{ text: 'card', lead: 'with' }] : []),
        ...(isOfAll(request) ? [] : request.of),
      ].map((name) =>
        draft.only.includes('bills') || (isYesOrNo && draft.tell === 'paid')
          ? toBill(name)
          : IS_SPENT.test(text)
            ? toMeans(name)
            : name,
      ),
      periods,
      than: toThan(draft, periods, text),
      count: draft.count ?? (IS_OF_SEVERAL.test(text) ? SEVERAL : undefined),
      // What one pays "altogether" now is that of several.
      all: draft.periods.length > 0 || IS_NOW.test(text) ? undefined : draft.all,
      tell: isIdle(draft, isYesOrNo, isPast) || ((draft.order ?? draft.limits) && IS_OF_ONE_TIME.test(text)) ? undefined : draft.tell,
      ...toLimits(draft, isYesOrNo, text),
      ...joinSides(draft),
      ...toBothSides(draft, text, isPast),
      ...(draft.share && takeWhole(draft)),
      ...takeBeside(draft),
      ...toOccasion(draft),
      ...((draft.change === 'more' || draft.change === 'less' || draft.rest === 'over') &&
        request.of.length < 2 &&
        IS_OF_PARTS.test(text) && { by: draft.by && draft.by !== 'payment' ? draft.by : ('anything' as const) }),
      ...(IS_OF_RECEIVER.test(text) && { by: 'merchant' as const }),
      // "When did we spend the most?" asks for a month, and "when was our biggest purchase?" for that.
      ...(draft.tell === 'when' &&
        (draft.order === 'most' || draft.order === 'least') &&
        draft.about.some((each) => each === 'spending' || each === 'income' || each === 'saving') &&
        (!draft.by || draft.by === 'anything') && { tell: undefined, by: 'month' as const }),
      // "Did the tax refund come?" asks for no more that is due.
      ...(isYesOrNo &&
        isPast &&
        draft.only.includes('due') && {
          only: draft.only.filter((each) => each === 'refunds'),
          about: ['payments' as const],
          tell: 'paid' as const,
        }),
      ...(IS_OK.test(text) && {
        about: ['means' as const],
        limits: draft.limits,
        sumLimits: undefined,
        against: undefined,
      }),
      // "What day is it due?"
      ...(draft.tell === 'when' && draft.by === 'day' && !draft.order && { by: undefined }),
      // The bank that lends on the house is no store.
      isBought: /\b(?:buy|bought|purchas\w*|stores?|shops?)\b/i.test(text) || undefined,
      isMine: /\b(?:i|my|we|our)\b/i.test(text),
      isYesOrNo,
      isAnother: IS_ANOTHER.test(text),
      isChoice: IS_CHOICE.test(text),
      isPast,
    };
  });
  // Of several readings, the first that finds something was meant.
  const guesses = requests.length > 1 ? requests.map((request) => ({ ...request, isGuess: true })) : [];
  return { requests: [...guesses, ...requests] };
}
