import { toPair, usualYear, type Period } from './periods.ts';
import { isOfMember, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { listDays, splitRivals, type Request } from './request.ts';

/** A request for one thing at one time, which is held against nothing. */
export const toAlone = (request: Request): Request => ({
  ...request,
  // "In May or in June, when was it higher?"
  tell: request.tell === 'when' ? undefined : request.tell,
  change: undefined,
  order: undefined,
  than: { of: [], periods: [] },
  except: [],
});

/** The same for other names. "Who?" and "which shop?" are answered by either, while "per trip" is asked of each. */
const ofNames = (request: Request, of: AskedName[]): Request => ({
  ...toAlone(request),
  by: request.by === 'payment' ? 'payment' : undefined,
  of,
  all: request.all ?? 'year',
});

/** "The house minus the mortgage", "the budget without groceries" */
function listParts(request: Request) {
  const { about, of, except, periods } = request;
  if (except.length === 0) return undefined;
  const alone = toAlone(request);
  if (except.some(({ lead }) => lead !== 'minus')) return of.length === 0 ? [alone, { ...alone, of: except }] : [];
  // What is taken off an income is spent, and "savings minus card debt" are no debts.
  const other = about.includes('income') ? ['spending' as const] : about.filter((each) => each === 'debts');
  return [
    { ...alone, about: about.filter((each) => each !== 'debts'), periods: periods.slice(0, 1) },
    { ...alone, about: other, of: except, periods: periods.slice(-1) },
  ];
}

const ASKER_AND_PARTNER = ['me', 'my partner'].map((text): AskedName => ({ text, kinds: ['member'] }));

const isBought = ({ kinds = [] }: AskedName) => kinds.some((kind) => ['category', 'group', 'merchant'].includes(kind));

/** Whether it lists what money goes to, and holds nothing of it against each other. */
export const isOfEach = ({ of, than, change, order }: Request) =>
  of.length > 1 &&
  of.every((name, index) => isBought(name) && (index === 0 || name.isListed)) &&
  !(change ?? order ?? than.of[0]);

/** "Coffee, tea or cake?", "more at Greenleaf than at Bulk Barrel", "Which of us has the higher score?" */
function listNamed(request: Request) {
  const { of, than, periods, change, by, order, isMine } = request;
  const { rivals, rest } = splitRivals(request);
  if (rivals.length > 0) return rivals.map((name) => ofNames(request, [{ ...name, isListed: false }, ...rest]));
  const isOfUs = by === 'member' && of.length === 0 && (change ?? (order === 'most' || order === 'least'));
  if (isOfUs) return ASKER_AND_PARTNER.map((name) => ofNames(request, [name]));
  // "Groceries and the pharmacy" are no names of one kind, and so are told one by one.
  if (isOfEach(request)) return of.map((name) => ofNames(request, [{ ...name, isListed: false }]));
  if (than.of.length === 0) return undefined;
  // "Is my score better than Sam's?"
  const isOfMe = isMine && !of.some(isOfMember) && than.of.every(isOfMember);
  const own = isOfMe ? [...ASKER_AND_PARTNER.slice(0, 1), ...of] : of;
  if (own.length === 0) return [];
  // "Gas in May vs gas in June"
  const others = than.periods.length > 0 || periods.length <= than.of.length ? than.periods : periods.slice(1);
  return [
    { ...ofNames(request, own), periods: periods.slice(0, 1) },
    ...than.of.map((name, index) => {
      const named = replaceNames(own, [{ ...name, isListed: false }]);
      const period = others[index];
      return { ...ofNames(request, named), periods: period ? [period] : periods };
    }),
  ];
}

/** "Fridays or Saturdays?", "Do we spend more on weekends?" */
function listByDays(request: Request, today: string) {
  const days = listDays(request);
  const isOfMore = request.change === 'more' || request.change === 'less';
  const other =
    days[0] === 'weekends' ? ('weekdays' as const) : days[0] === 'weekdays' ? ('weekends' as const) : undefined;
  const both = days.length === 1 && other && isOfMore && request.than.periods.length === 0 ? [...days, other] : days;
  const only = request.only.filter((each) => days.every((day) => day !== each));
  const periods = request.periods.length > 0 ? request.periods : [usualYear(today)];
  return both.length > 1 ? both.map((each) => ({ ...toAlone(request), periods, only: [...only, each] })) : undefined;
}

/** "In May, June or July?", "more than last year", and with nothing else named against what comes before it. */
function listByPeriod(request: Request, today: string) {
  const { periods, than, change, order, isChoice } = request;
  const named = [...periods, ...than.periods];
  const ofEach = (all: Period[]) => all.map((period) => ({ ...toAlone(request), periods: [period] }));
  if (named.length > 2 || (order && isChoice && periods.length > 1)) return ofEach(named);
  const pair = change || than.periods.length > 0 ? toPair({ periods, than, today }) : undefined;
  if (!pair) return [];
  // "More in May than in June" is about May.
  const isRanked = change === 'more' || change === 'less';
  const isTurned = isRanked && periods.length > 0 && !periods.includes(pair.now) && than.periods.includes(pair.now);
  return ofEach(isTurned ? [pair.before, pair.now] : [pair.now, pair.before]);
}

/** What is held against each other, each as a request of its own. */
export const listAlternatives = (request: Request, today: string): Request[] =>
  listParts(request) ?? listNamed(request) ?? listByDays(request, today) ?? listByPeriod(request, today);
