import { difference, omit, range, uniq } from 'es-toolkit';
import { UNITS } from './calendarWords.ts';
import { ASKER, isEmpty, isOfMember, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { listSpans, shift, toPair, unitOf, usualMonth, usualYear, type Period, type Unit } from './periods.ts';
import { hasDirection, isRank, listDays, splitRivals, type Request } from './request.ts';

const MAX_SPANS = 31;

/** A request for one thing at one time, which is held against nothing. */
const toAlone = (request: Request): Request => ({
  ...omit(request, ['change', 'against', 'order', 'place', 'count']),
  than: { of: [], periods: [] },
});

/** "Who?" and "which shop?" are answered by one of the names, while "per trip" and "on what?" are asked of each. */
const ofNames = (request: Request, of: AskedName[]): Request => ({
  ...toAlone(request),
  by: request.by === 'payment' || request.by === 'anything' ? request.by : undefined,
  of,
  all: request.all ?? 'year',
});

/** "The house minus the mortgage", "the budget without groceries" */
function listParts(request: Request) {
  const { about, of, except, periods } = request;
  if (except.length === 0) return undefined;
  const alone = { ...toAlone(request), except: [] };
  if (except.some(({ lead }) => lead !== 'minus')) return of.length === 0 ? [alone, { ...alone, of: except }] : [];
  // What is taken off an income is spent, and "savings minus card debt" are no debts.
  const other = about.includes('income') ? ['spending' as const] : about.filter((each) => each === 'debts');
  return [
    { ...alone, about: about.filter((each) => each !== 'debts'), periods: periods.slice(0, 1) },
    { ...alone, about: other, of: except, periods: periods.slice(-1) },
  ];
}

const PARTNER: AskedName = { ...ASKER, text: 'my partner' };

const isBought = ({ kinds = [] }: AskedName) => kinds.some((kind) => ['category', 'group', 'merchant'].includes(kind));

/** "Groceries and the pharmacy" are no names of one kind, and so are told one by one. */
const isOfEach = ({ of, than }: Request) =>
  than.of.length === 0 && of.length > 1 && of.every((name, index) => isBought(name) && (index === 0 || name.isListed));

/** "Coffee, tea or cake?", "more at Greenleaf than at Bulk Barrel", "Which of us has the higher score?" */
function listNamed(request: Request) {
  const { of, than, periods, change, by, order } = request;
  const { rivals, rest } = isOfEach(request) ? { rivals: of, rest: [] } : splitRivals(request);
  if (rivals.length > 0) return rivals.map((name) => ofNames(request, [{ ...name, isListed: false }, ...rest]));
  if (by === 'member' && (change ?? isRank(order)))
    return [ASKER, PARTNER].map((name) => ofNames(request, [name, ...of]));
  if (than.of.length === 0) return undefined;
  // "Is my score better than Sam's?"
  const isOfMe = !of.some(isOfMember) && than.of.every(isOfMember);
  const own = isOfMe ? [ASKER, ...of] : of;
  if (own.length === 0) return [];
  const others = than.of.map((name) => replaceNames(own, [{ ...name, isListed: false }]));
  // "Gas in May vs gas in June"
  const times = [...periods.slice(0, 1), ...than.periods, ...periods.slice(1)];
  return [own, ...others].map((names, index) => ({
    ...ofNames(request, names),
    periods: times[index] ? [times[index]] : periods,
  }));
}

const PARTS_OF_WEEK = ['weekends', 'weekdays'] as const;

/** "Fridays or Saturdays?", "Do we spend more on weekends?" */
function listByDays(request: Request, today: string) {
  const days = listDays(request);
  const isOfPart = PARTS_OF_WEEK.some((part) => days.includes(part)) && days.length === 1;
  const isOfOther = isOfPart && hasDirection(request) && request.than.periods.length === 0;
  const both = isOfOther ? uniq([...days, ...PARTS_OF_WEEK]) : days;
  if (both.length < 2) return undefined;
  const only = difference(request.only, days);
  const periods = request.periods.length > 0 ? request.periods : [usualYear(today)];
  return both.map((each) => ({ ...toAlone(request), periods, only: [...only, each] }));
}

/** "In May, June or July?", "more than last year", and with nothing else named against what comes before it. */
function listByPeriod(request: Request, today: string) {
  const { than, change, tell } = request;
  // Too little is paid in a month to tell how much is paid at a time.
  const isOfYear = tell === 'average' && request.periods.length === 0;
  const periods = isOfYear ? [usualYear(today)] : request.periods;
  const named = [...periods, ...than.periods];
  const ofEach = (all: Period[]) => all.map((period) => ({ ...toAlone(request), periods: [period] }));
  if (named.length > 2) return ofEach(named);
  const pair = change || than.periods.length > 0 ? toPair({ periods, than, today }) : undefined;
  if (!pair) return [];
  // "More in May than in June" is about May.
  const isTurned = hasDirection(request) && than.periods.includes(pair.now);
  return ofEach(isTurned ? [pair.before, pair.now] : [pair.now, pair.before]);
}

/** What is held against each other, each as a request of its own: one for each payment, name, time or part. */
export const listSides = (request: Request, today: string): Request[] =>
  listParts(request) ?? listNamed(request) ?? listByDays(request, today) ?? listByPeriod(request, today);

/** "More than usual" holds this month against the twelve before it. */
export function listUsual(request: Request, today: string): Request[] {
  const { by, periods } = request;
  const [now = usualMonth(today)]: Period[] = periods;
  const unit = unitOf(now);
  // Christmas is no usual day.
  if (!unit || now.day) return [];
  return range(13).map((count) => ({ ...toAlone(request), by, periods: [shift(now, unit, -count)] }));
}

/** "By month", "on average" and "How has it changed?" ask for the same of one month after the other. */
export function findUnit(request: Request): Unit | undefined {
  const { periods, than, by, tell, change, order, share } = request;
  if (!isEmpty(than) || tell === 'count') return undefined;
  // "When did it go up?" is told by the months in which it did.
  const isFollowed =
    change &&
    (tell === 'when' || !(order ?? hasDirection(request))) &&
    periods.length < 2 &&
    // One month has only changed since the one before.
    !['day', 'week', 'month'].includes(unitOf(periods[0] ?? {}) ?? '') &&
    splitRivals(request).rivals.length === 0;
  const isOfMonths = !by && ((tell === 'average' && !share) || isFollowed);
  return UNITS.find((each) => each === by) ?? (isOfMonths ? 'month' : undefined);
}

/** One month after the other, or the like. */
export function listByTime(request: Request, unit: Unit, today: string): Request[] {
  const { periods, tell, change } = request;
  const spans = listSpans(periods[0] ?? usualYear(today), unit, today, change !== undefined);
  // A rate stays what is asked for.
  const alone = { ...toAlone(request), tell: tell === 'average' || tell === 'when' ? undefined : tell };
  return spans.slice(-MAX_SPANS).map((span) => ({ ...alone, by: undefined, limits: undefined, periods: [span] }));
}
