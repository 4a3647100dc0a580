import { mapValues, partition, sortBy, uniq, uniqBy } from 'es-toolkit';
import { isEverydayName } from '../tools/names.ts';
import { UNITS } from './calendarWords.ts';
import { place, type Draft } from './draft.ts';
import type { AskedName } from './findNames.ts';
import { moveToYear, unitOf } from './periods.ts';
import { readOccasion, readPace, readPlan, weighPrice } from './readPlan.ts';
import { hasDirection, isAmong, listParts, type Part, type Request } from './request.ts';
import { takeApart } from './takeApart.ts';

export const EMPTY: Request = {
  about: [],
  only: [],
  of: [],
  except: [],
  whole: [],
  periods: [],
  than: { of: [], periods: [] },
};

/** What a text says as a whole. */
const SAID = {
  isYesOrNo:
    /^\s*(?:(?:and|so)\s+)?(?:have|has|did|do|does|is|are|am|was|were|(?:can|could|will)(?! you)|more|less)\b/i,
  isPast: /\b(?:did|was|were|had|went|came|spent|earned|bought)\b/i,
  isAnother: /^\s*(?:and|or|what about|how about)\b/i,
  /** "Coffee or tea?" asks for each of them, and "coffee and tea" for both. */
  isChoice: /\b(?:or|between|compared?|differ\w*|versus|vs|who|which|what)\b/i,
  /** The bank that lends on the house is no store. */
  isBought: /\b(?:buy|bought|purchas\w*|stores?(?! cards?\b)|shops?)\b/i,
  isOfPlace: /\bwhere\b(?!.*\b(?:money|income|pay\w*|more|less)\b)/i,
  isMine: /\b(?:i|my|we|our)\b/i,
  isSentence:
    /\b(?:is|are|was|were|do|does|did|have|has|had|can|could|will|would|should|(?:what|how|who|where|when|that)['’]?[sd])\b/i,
  isHow: /^\W*(?:and |so )?(?:how(?:['’]?[sd]| did| was| is| are| have)|(?:am|are) (?:i|we) doing)\b/i,
  isToSee: /\b(?:show|list|see|what (?:for|(?:is|are|was|were) (?:it|they|that|these|those)))\b/i,
  isOfThen: /^\W*(?:(?:and|but|so) )?(?:was|were)\b/i,
};
/** "Is 60 for dinner ok?", "Can we do a 150 dollar dinner?" ask whether a price fits, whatever else is said of it. */
const IS_OF_PRICE =
  /^(?=.*\d)\W*(?:(?:is|are|would)\b.*\d.*\b(?:ok|okay|fine|doable|crazy|a lot|too much|enough for an?)\b|is it (?:ok|okay|fine|crazy|smart) to|(?:can|could|should|would) (?!you\b|(?:i|we) (?:find|see)\b))/i;

const saysOnly = (draft: Draft, today: string, ...parts: Part[]) =>
  draft.of.length === 0 && listParts(draft, today).every((part) => isAmong(part, parts));

/** The gas of a gas bill isn't for the car, and who has paid the car has paid its loan. */
function toBill(name: AskedName) {
  const text = ['bill', 'payment'].map((kind) => `${name.text} ${kind}`).find(isEverydayName);
  return text ? { ...name, text } : name;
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
  total:
    /\b(?:total|sum|(?:in|up) all|altogether|all (?:together|of (?:it|that|them))|whole|entire|all (?:of )?(?:(?:last|this) )?(?:year|month|20\d\d))\b/i,
  payments: /\bpayments?\b/i,
  inFull: /\bin full\b/i,
  ended: /\b(?:is|are|be|when['’]?s)\b.*\bover\W*$/i,
  units: /\bhow many (?:days|weeks|months|years)\b/i,
  now: /\b(?:do|does|are|is) (?:i|we)\b/i,
  several:
    /\b(?:big|biggest|largest|highest|smallest|lowest|cheapest|top) (?:\S+ )?(?:accounts|bills|cards|costs|debts|goals|holdings|investments|loans|ones|stocks|things)\b/i,
  over: /^\W*(?:did|has|have|was|were)\b(?!.*\bdue\b)/i,
  joined: /\b(?:and|or|vs|versus|than|(?<!come )to|with|compared)\b/i,
  paidOff: /\b(?:pa(?:y|id|ying|yments?)|moved?|sent|transfer\w*|(?:go|goes|went) to)\b(?!.* for\b)/i,
  parts:
    /^\W*(?:and |so )?(?:what|which) (?:ones? (?=are|went|got|has|have|did)|(?!is\b|was\b|ones?\b|year\b))|\b(?:any(?! more| less)|anything|anywhere)\b/i,
};

/** What is left of "car payments" and "payments on the car" is the car. */
const PAYMENTS_ON = /^payments? (?:on|for) | payments?$/i;

type Rule = (draft: Draft, says: (what: keyof typeof SAYS) => boolean, today: string) => Partial<Request> | false;

/** What pieces say together, or with the words around them. Each rule begins where the one before it ended. */
const RULES: Rule[] = [
  // "What do they come to altogether?" is asked of all that was told.
  (draft, says, today) =>
    says('total') &&
    saysOnly(draft, today, 'tell sum', 'refer') && { tell: 'sum', refer: 'both', all: draft.all ?? 'time' },
  // "And for the whole year?" asks for no average.
  ({ tell }, says) => !tell && says('total') && { tell: 'sum' },
  // "A month" in November is all of that.
  ({ periods, tell, by }) =>
    tell === 'average' && !!by && periods.length === 1 && unitOf(periods[0]!) === by && { tell: 'sum', by: undefined },
  // What one pays "altogether" now is that of several.
  (_, says) => says('now') && { all: undefined },
  // "How was May?" asks for what came in as well as for what went out.
  (draft, says, today) =>
    !!draft.isHow &&
    saysOnly(draft, today, 'period', 'about payments', 'change state') && { about: ['saving'], change: undefined },
  ({ count = 5 }, says) => says('several') && { count },
  // "Did the refund come?" asks for no more that is due.
  ({ only }, says) => says('over') && { only: only.filter((each) => each !== 'due') },
  // "List our expenses" asks for each of them, and "list our accounts" for no payments.
  ({ tell, about, by = 'payment', order }) =>
    tell === 'list' && !order && { tell: undefined, ...(/spending|payments/.test(about.join()) && { by }) },
  // "How many times a week?" asks for no weeks, and "how many weeks does it cover?" for how long it lasts.
  ({ tell, by, only }, says) =>
    tell === 'count' &&
    UNITS.some((unit) => unit === by) &&
    (only.includes('covered') ? { tell: 'lasting' } : !says('units') && { tell: 'often' }),
  ({ of, only, isYesOrNo, tell }, says) =>
    only.includes('bills') || (isYesOrNo && tell === 'paid')
      ? { of: of.map(toBill) }
      : { of: of.map((name) => toMeans(name, says('paidOff') ? 'to' : 'with')) },
  // "Our debts including the mortgage" are all of them.
  ({ of }) => of[0]?.lead === 'including' && { of: [] },
  // What savings earn is income, while interest that is spent, or left, is that of a debt.
  ({ of, about, only, rest }) => {
    const [interest, others] = partition(of, ({ text }) => /^interest$/i.test(text));
    const isToCome = rest === 'left' || only.includes('coming');
    return (
      interest.length > 0 &&
      others.length > 0 &&
      (rest === 'left' || about.includes('spending')) && {
        tell: 'rate',
        of: others,
        rest: undefined,
        about: isToCome ? ['debts'] : [],
        only: isToCome ? uniq([...only, 'coming' as const]) : only,
      }
    );
  },
  // How many payments are left, when something is over, and whether a card is paid in full, is told by when it is paid off.
  ({ tell, rest, change, of, periods, than, isPast, isYesOrNo }, says) => {
    const isOfPayments = tell === 'count' && (rest === 'left' || change === 'more') && says('payments');
    const isOfEnd = tell === 'when' && rest === 'over' && says('ended');
    const isToCome = !isPast && periods.length + than.periods.length + than.of.length === 0;
    const isOfWhole = !!isYesOrNo && tell === 'paid' && says('inFull');
    return (
      (((isOfPayments || isOfEnd) && isToCome) || isOfWhole) &&
      of.length > 0 && {
        about: ['debts'],
        tell: 'when',
        rest: undefined,
        change: undefined,
        by: undefined,
        of: of.map((name) => ({ ...name, text: name.text.replace(PAYMENTS_ON, '') })),
      }
    );
  },
  // "Paid" asks whether it was only in a question for yes or no, and what one had to spend is no balance.
  ({ tell, isYesOrNo, against, change, about, only, share }) =>
    (tell === 'paid'
      ? !isYesOrNo || !!(against ?? change)
      : tell === 'held' && (about.length > 0 || !!share || only.includes('bills'))) && {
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
  readOccasion,
  // "What went down?", "Did any of our bills go up?" and "Are we over budget anywhere?" ask for the parts.
  ({ change, rest, by }, says) =>
    (hasDirection({ change }) || rest === 'over') && says('parts') && { by: by && by !== 'payment' ? by : 'anything' },
];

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
    const { except, count, order, by } = draft;
    const priced = weighPrice(draft, isOfPrice);
    if (priced) return { ...EMPTY, ...said, ...priced };
    // "Without telling me" leaves out something that isn't known, and so is how much 3 coffees were.
    if ((draft.after === 'except' && except.length === 0) || (count && !order && !by)) return [];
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
