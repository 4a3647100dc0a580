import { difference } from 'es-toolkit';
import type { AskedName } from './findNames.ts';
import type { Period, Unit } from './periods.ts';
import type { Dimension } from '../tools/readMoney.ts';
import { DAYS } from '../tools/transactionFilters.ts';

/** Each word of a text */
type OneOf<Words extends string> = Words extends `${infer First} ${infer Others}` ? First | OneOf<Others> : Words;

/** What a phrase can say, field by field. `words.ts` has the words for each value. */
export interface Sayings {
  about:
    | OneOf<'payments spending income saving transfers withdrawals balances assets debts worth equity means budget'>
    | OneOf<'bills goals holdings score'>;
  tell: OneOf<'sum list count often when paid average held rate limit available used lasting minimum'>;
  /** Of a loan what is owed, of a goal what is missing, of a budget what is free, and of bills what is still to be paid. */
  rest: OneOf<'left over kept'>;
  /** What it is a share of; "any" is what was named first, or all of it. */
  share: OneOf<'any income spending'>;
  /** How much of it: "half the electric bill" */
  times: OneOf<'half double none'>;
  /** "Anything" leaves open what it is split up by. */
  by: Dimension | OneOf<'payment anything'>;
  order: OneOf<'next previous most least worst best latest first often'>;
  change: OneOf<'any state more less better worse'>;
  against: 'usual';
  only:
    | (typeof DAYS)[number]
    | OneOf<'updated covered extra afterwards unreviewed unassigned new bills unbilled repeated reached pending refunds'>
    | OneOf<'supposed due coming unpaid late beforePayday sincePayday flexible'>;
  /** What becomes of the names and periods after it. */
  after: OneOf<'except than'>;
  /** Says nothing without what was asked before, or may do so; "together" is of the last two, and "the rest" of neither. */
  refer: OneOf<'back maybe both others'>;
  /** The period beside that of the question before. */
  beside: `${Unit} ${'before' | 'after'}` | 'now';
  /** Of all records, unless a period is named as well. */
  all: 'time';
  /** No figures answer a question that says this. */
  never: OneOf<'judged foreseen done known'>;
}

export type Field = keyof Sayings;
export type Saying = { [Each in Field]: `${Each} ${Sayings[Each]}` }[Field];

/**
 * Whatever a measure may be unable to answer. "Later" is a time that is still to come, and a "rival" another name, of
 * which each is told by itself.
 */
export type Part = Field | Saying | (typeof OTHERS)[number] | 'period' | 'later' | 'than' | 'rival' | 'except';

export interface Limits {
  min?: number;
  max?: number;
  /** What one can afford is told without a verdict. */
  isPrice?: boolean;
}

/** "$500 a month" */
export interface Pace {
  limits: Limits;
  by: 'week' | 'month' | 'year';
}

/** What is asked for: everything that a question said, each thing in its place. */
export interface Request extends Partial<Pick<Sayings, (typeof FIELDS)[number]>> {
  about: Sayings['about'][];
  /** Where no period is named: all time, or the year for what is held against something else. */
  all?: Sayings['all'] | 'year';
  only: Sayings['only'][];
  of: AskedName[];
  except: AskedName[];
  /** The groceries, for a share of them. */
  whole: AskedName[];
  periods: Period[];
  /** What it is held against. */
  than: { of: AskedName[]; periods: Period[] };
  /** "The second" largest. */
  place?: number;
  count?: number;
  /** On each payment. */
  limits?: Limits;
  /** On what they add up to: "Did we spend more than $500?" */
  sumLimits?: Limits;
  /** What goes toward something, or off it, time and again. */
  pace?: Pace;
  /** "Have we paid the gym?" */
  isYesOrNo?: boolean;
  /** "Our biggest purchases" aren't the mortgage time and again. */
  isBought?: boolean;
  /** "Where?" asks for shops, while money goes to things, and one spends more on them. */
  isOfPlace?: boolean;
  /** "And groceries?" asks for something else than before, "at Greenleaf" for a part of it. */
  isAnother?: boolean;
  /** "Coffee or tea?" asks for each of them. */
  isChoice?: boolean;
  /** It keeps something of the question before. */
  isContinued?: boolean;
  /** All names that are held against each other. "Uber or Uber Eats?" tells these two apart. */
  rivals?: string[];
  /** Where nothing is found for it, something else was meant. */
  isGuess?: boolean;
  /** It says "I" or "we", and so is about nobody else. */
  isMine?: boolean;
  /** "What did we plan for March?" is about the one that is over. */
  isPast?: boolean;
  /** It has a verb, and so isn't only a piece of a question. */
  isSentence?: boolean;
  /** "How is my crypto?" asks what it does, and not only what there is. */
  isHow?: boolean;
  /** "Show me", "What were they?" */
  isToSee?: boolean;
  /** "Was it more in May?" holds that time against what was told, and "did it go up in May?" doesn't. */
  isOfThen?: boolean;
}

const OTHERS = ['place', 'count', 'limits', 'sumLimits', 'pace'] as const;
const FIELDS = ['tell', 'rest', 'share', 'times', 'by', 'order', 'change', 'against', 'refer', 'beside'] as const;

/** What is more is the most of several. */
export const RANKS: Partial<Record<Sayings['change'], Sayings['order']>> = {
  more: 'most',
  less: 'least',
  better: 'best',
  worse: 'worst',
};

export const isRank = (order: Request['order']) => Object.values(RANKS).some((rank) => rank === order);

/** Whether it asks for more or less, and not only for a change. */
export const hasDirection = ({ change }: Pick<Request, 'change'>) => change !== undefined && change in RANKS;

/** "Weekends vs weekdays" holds days against each other. */
export const listDays = ({ only }: Pick<Request, 'only'>) => DAYS.filter((days) => only.includes(days));

/** The names that are held against each other, and those that narrow down each of them: "Sam or Alex" and "coffee". */
export function splitRivals({ of, isChoice, change, order }: Request) {
  const end = of.findLastIndex(({ isListed }) => isListed) + 1;
  const start = of.slice(0, end).findLastIndex(({ isListed }) => !isListed);
  const listed = isChoice && (change ?? isRank(order)) ? of.slice(start, end) : [];
  const people = listed.filter(({ kinds }) => kinds?.includes('member'));
  // "On eating out, Sam or me?" holds people against people.
  const rivals = people.length > 1 ? people : listed;
  return { rivals, rest: difference(of, rivals) };
}

/** All that a request asks, apart from the names. */
export function listParts(request: Request, today: string): Part[] {
  const said = FIELDS.flatMap((field) => (request[field] ? [`${field} ${request[field]}` as Saying] : []));
  const others = OTHERS.filter((part) => request[part] !== undefined);
  const { about, only, periods, except, than } = request;
  // "January, February or March, which was cheapest?"
  const areRivals = periods.length > 1 && isRank(request.order);
  // "By 2029" begins nowhere.
  const isLater = periods.some(({ startDate, endDate = '' }) => (startDate ?? endDate) > today);
  // "House value minus mortgage" is for two answers to tell, while "spending minus the mortgage" is all other spending.
  const isMinus = !['spending', 'debts'].includes(about.join()) && except.some(({ lead }) => lead === 'minus');
  return [
    ...about.map((each) => `about ${each}` as const),
    ...said,
    ...only.map((each) => `only ${each}` as const),
    ...others,
    ...(isLater ? (['later'] as const) : periods.length > 0 ? (['period'] as const) : []),
    ...(than.periods.length > 0 || listDays(request).length > 1 ? (['than'] as const) : []),
    ...(than.of.length + splitRivals(request).rivals.length > 0 || areRivals || isMinus ? (['rival'] as const) : []),
    ...(except.length > 0 ? (['except'] as const) : []),
  ];
}

/** "By" stands for all that something can be split up by. */
export const isAmong = (part: Part, answered: Part[]) =>
  answered.includes(part) || answered.includes(part.split(' ')[0] as Field);
