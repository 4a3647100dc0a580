import { shiftDay } from '../../frame/dates.ts';
import { UNITS } from './calendarWords.ts';
import { ASKER, isEmpty, isOfMember, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { listSpans, parse, shift, toPair, unitOf, usualYear, whole, type Period, type Unit } from './periods.ts';
import { hasDirection, isRank, listDays, splitRivals, type Request } from './request.ts';

const MAX_SPANS = 31;
const NOTHING: Request['than'] = { of: [], periods: [] };

/** A request for one thing at one time, which is held against nothing. */
const toAlone = (request: Request): Request => ({
  ...request,
  // "In May or in June, when was it higher?"
  tell: request.tell === 'when' ? undefined : request.tell,
  ...{ change: undefined, against: undefined, order: undefined, place: undefined, count: undefined, than: NOTHING },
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

/** Whether it lists what money goes to, and holds nothing of it against each other. */
export const isOfEach = ({ of, than, change, order }: Request) =>
  of.length > 1 &&
  of.every((name, index) => isBought(name) && (index === 0 || name.isListed)) &&
  !(change ?? order ?? than.of[0]);

/** "Coffee, tea or cake?", "more at Greenleaf than at Bulk Barrel", "Which of us has the higher score?" */
function listNamed(request: Request) {
  const { of, than, periods, change, by, order } = request;
  const { rivals, rest } = splitRivals(request);
  if (rivals.length > 0) return rivals.map((name) => ofNames(request, [{ ...name, isListed: false }, ...rest]));
  const isOfUs = by === 'member' && of.length === 0 && (change ?? isRank(order));
  if (isOfUs) return [ASKER, PARTNER].map((name) => ofNames(request, [name]));
  // "Groceries and the pharmacy" are no names of one kind, and so are told one by one.
  if (isOfEach(request)) return of.map((name) => ofNames(request, [{ ...name, isListed: false }]));
  if (than.of.length === 0) return undefined;
  // "Is my score better than Sam's?"
  const isOfMe = !of.some(isOfMember) && than.of.every(isOfMember);
  const own = isOfMe ? [ASKER, ...of] : of;
  if (own.length === 0) return [];
  // "Gas in May vs gas in June"
  const others = [...than.periods, ...periods.slice(1)];
  return [
    { ...ofNames(request, own), periods: periods.slice(0, 1) },
    ...than.of.map((name, index) => {
      const named = replaceNames(own, [{ ...name, isListed: false }]);
      const period = others[index];
      return { ...ofNames(request, named), periods: period ? [period] : periods };
    }),
  ];
}

const OTHER_DAYS = { weekends: 'weekdays', weekdays: 'weekends' } as const;

/** "Fridays or Saturdays?", "Do we spend more on weekends?" */
function listByDays(request: Request, today: string) {
  const days = listDays(request);
  const [first] = days;
  const isOfOther = days.length === 1 && hasDirection(request) && request.than.periods.length === 0;
  const other = isOfOther && (first === 'weekends' || first === 'weekdays') ? [OTHER_DAYS[first]] : [];
  const only = request.only.filter((each) => days.every((day) => day !== each));
  const periods = request.periods.length > 0 ? request.periods : [usualYear(today)];
  const both = [...days, ...other];
  return both.length > 1 ? both.map((each) => ({ ...toAlone(request), periods, only: [...only, each] })) : undefined;
}

/** "In May, June or July?", "more than last year", and with nothing else named against what comes before it. */
function listByPeriod(request: Request, today: string) {
  const { than, change, order, tell, isChoice } = request;
  // Too little is paid in a month to tell how much is paid at a time.
  const isOfYear = tell === 'average' && request.periods.length + than.periods.length === 0;
  const periods: Period[] = isOfYear ? [whole(parse(today), 'year')] : request.periods;
  const named = [...periods, ...than.periods];
  const ofEach = (all: Period[]) => all.map((period) => ({ ...toAlone(request), periods: [period] }));
  if (named.length > 2 || (order && isChoice && periods.length > 1)) return ofEach(named);
  const pair = change || than.periods.length > 0 ? toPair({ periods, than, today }) : undefined;
  if (!pair) return [];
  // "More in May than in June" is about May.
  const isTurned = hasDirection(request) && than.periods.includes(pair.now);
  return ofEach(isTurned ? [pair.before, pair.now] : [pair.now, pair.before]);
}

/** "By month", "on average", "How has it changed?" and "than usual" ask for the same of one month after the other. */
export function findUnit(request: Request): Unit | undefined {
  const { periods, than, by, tell, change, order, against, share } = request;
  const [period] = periods;
  // Christmas is no usual day.
  if (against) return (!period?.day && unitOf(period ?? {})) || 'month';
  if (!isEmpty(than)) return undefined;
  // "When did it go up?" is told by the months in which it did.
  const isFollowed =
    change &&
    (!hasDirection(request) || tell === 'when') &&
    !order &&
    periods.length < 2 &&
    splitRivals(request).rivals.length === 0;
  return (
    UNITS.find((each) => each === by) ?? (!by && ((tell === 'average' && !share) || isFollowed) ? 'month' : undefined)
  );
}

/** One month after the other, or the like. "More than usual" holds this one against the twelve before it. */
function listByTime(request: Request, unit: Unit, today: string): Request[] {
  const { periods, order, tell, count, change, against, by, limits } = request;
  // "Our biggest expense every month" and "3 days" ask for something else.
  if (periods.length > 1 || (order ? tell === 'average' : count !== undefined)) return [];
  const [now = against ? whole(parse(today), unit) : usualYear(today)] = periods;
  if (against && unitOf(now) !== unit) return [];
  const before = {
    startDate: shift(now, unit, -12).startDate,
    endDate: now.startDate && shiftDay(now.startDate, { days: -1 }),
  };
  const spans = against
    ? [now, ...listSpans(before, unit, today)]
    : listSpans(now, unit, today, change !== undefined).slice(-MAX_SPANS);
  return spans.map((span) => ({
    ...toAlone(request),
    // A rate stays what is asked for.
    tell: tell === 'average' || tell === 'when' || tell === 'count' ? undefined : tell,
    by: against && by,
    limits: against && limits,
    periods: [span],
  }));
}

/** What is held against each other, each as a request of its own: one for each name, time or part. */
export function listEach(request: Request, today: string): Request[] {
  const unit = findUnit(request);
  return unit
    ? listByTime(request, unit, today)
    : (listParts(request) ?? listNamed(request) ?? listByDays(request, today) ?? listByPeriod(request, today));
}
