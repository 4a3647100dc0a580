import { findCurrent, findEarlier, lastDays, RECENT_DAYS, shift, unitOf } from './periods.ts';
import { UNITS } from './calendarWords.ts';
import { isOfMember, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { listDays, splitRivals, type Request } from './request.ts';

/** A request for one thing at one time, which is held against nothing. */
export const toAlone = (request: Request): Request => ({
  ...request,
  change: undefined,
  order: undefined,
  than: { of: [], periods: [] },
  except: [],
});

/** The same for other names. "Who?" and "which shop?" are answered by either. */
function ofNames(request: Request, of: AskedName[]): Request {
  const { by } = request;
  const isOfEach = by === 'payment' || UNITS.some((unit) => unit === by);
  const isMember = of.some(isOfMember);
  const isTold = !isOfEach && isMember === (by === 'member');
  return { ...toAlone(request), by: isTold ? undefined : by, of };
}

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

/** "Coffee, tea or cake?", "more at Greenleaf than at Bulk Barrel", "Which of us has the higher score?" */
function listNamed(request: Request) {
  const { of, than, periods, change, by, order } = request;
  const { rivals, rest } = splitRivals(request);
  if (rivals.length > 0) return rivals.map((name) => ofNames(request, [{ ...name, isListed: false }, ...rest]));
  const isOfUs = by === 'member' && of.length === 0 && (change ?? (order === 'most' || order === 'least'));
  if (isOfUs) return ASKER_AND_PARTNER.map((name) => ofNames(request, [name]));
  if (than.of.length === 0) return undefined;
  if (of.length === 0) return [];
  // "Gas in May vs gas in June"
  const others = than.periods.length > 0 || periods.length <= than.of.length ? than.periods : periods.slice(1);
  return [
    { ...ofNames(request, of), periods: periods.slice(0, 1) },
    ...than.of.map((name, index) => {
      const named = replaceNames(of, [{ ...name, isListed: false }]);
      const period = others[index];
      return { ...ofNames(request, named), periods: period ? [period] : periods };
    }),
  ];
}

/** "Fridays or Saturdays?" */
function listByDays(request: Request) {
  const days = listDays(request);
  const only = request.only.filter((each) => days.every((other) => other !== each));
  return days.length > 1 ? days.map((each) => ({ ...toAlone(request), only: [...only, each] })) : undefined;
}

/** "In May, June or July?" What comes next is held against what comes before it, as a whole. */
function listByPeriod(request: Request, today: string) {
  const { periods, than, change, order } = request;
  const named = [...periods, ...than.periods];
  if (!change && than.periods.length === 0 && !(order && periods.length > 1)) return [];
  const [only = lastDays(today, RECENT_DAYS)] = named;
  const unit = unitOf(only);
  const isAgainst = than.periods.length > 0;
  const other = isAgainst ? findCurrent(only, today) : unit ? shift(only, unit, -1) : findEarlier(only, today);
  const all = named.length > 1 || !other ? named : isAgainst ? [other, only] : [only, other];
  return all.map((period) => ({ ...toAlone(request), periods: [period] }));
}

/** What is held against each other, each as a request of its own. */
export const listAlternatives = (request: Request, today: string): Request[] =>
  listParts(request) ?? listNamed(request) ?? listByDays(request) ?? listByPeriod(request, today);
