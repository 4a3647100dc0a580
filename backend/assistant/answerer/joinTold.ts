import {
  difference,
  differenceBy,
  intersectionBy,
  isEqual,
  partition,
  pick,
  sortBy,
  uniqBy,
  uniqWith,
} from 'es-toolkit';
import {
  ASKED,
  ASKER,
  continueRequest,
  isAside,
  isEmpty,
  isOfMember,
  listShown,
  saysNothing,
} from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { EMPTY } from './readRequest.ts';
import { isRank, listDays, RANKS, type Request } from './request.ts';

const textOf = ({ text }: AskedName) => text;

/** "Which was more?", "The difference" */
export const compares = ({ change, order, ...next }: Request) =>
  isEmpty(next) &&
  isEmpty(next.than) &&
  next.only.length === 0 &&
  (change ? change !== 'state' : !next.by && isRank(order));

/** All that says what was asked, but for names and times. */
const toQuestion = (request: Request) =>
  JSON.stringify([pick(request, ['about', 'except', 'limits', ...ASKED]), difference(request.only, listDays(request))]);

/** What was told one after the other for the same question: groceries and coffee, or May and June. */
export function listSides(told: Request[]) {
  const last = told.at(-1) ?? EMPTY;
  const start = told.findLastIndex((request) => toQuestion(request) !== toQuestion(last)) + 1;
  return uniqBy(told.slice(start), ({ of, periods }) => JSON.stringify([of.map(textOf), periods]));
}

/** "And the rest?", "the other loans" are the same question without what was told. */
export function leaveOut(last: Request, { refer: _, ...next }: Request, today: string): Request[] {
  // "What else did we buy there?" and "Who else paid?" ask for more than that.
  if (next.isSentence || next.by || next.except.length > 0 || next.order || last.order) return [];
  const [staying, things] = partition(last.of, isAside);
  const [out, of] = things.length > 0 ? [things, staying] : [staying, []];
  const left = differenceBy(out, next.of, textOf).map((name) => ({ ...name, isListed: true }));
  const others = { ...last, of, limits: undefined, except: [...last.except, ...left] };
  return saysNothing(next, today) ? [others] : continueRequest([others], next, today);
}

/** A question about several that were told, which is asked of all their names, or all their times. */
export function joinTold(told: Request[], next: Request, today: string): Request[] {
  const isSum = next.refer === 'both';
  const sides = isSum || compares(next) ? listSides(told) : [];
  const last = sides.at(-1);
  if (!last || sides.length < 2) return [];
  const shared = sides.reduce((names, { of }) => intersectionBy(names, of, textOf), last.of);
  const own = sides.map(({ of }) => differenceBy(of, shared, textOf));
  // "Sam's IRA" is one of them.
  const isOfMe = own.flat().some(isOfMember);
  const names = own.flatMap(([name = isOfMe ? ASKER : undefined, ...others], index) =>
    name ? { ...name, text: [name, ...others].map(textOf).join(' '), isListed: index > 0 } : [],
  );
  const times = uniqWith(
    sides.flatMap((side) => listShown(side, today)),
    isEqual,
  );
  if (isSum) {
    // What Sam earns is in what we earn already.
    const of = own.some(({ length }) => length === 0) ? shared : [...names, ...shared];
    const asked = { ...next, refer: undefined, all: undefined, tell: next.tell ?? ('sum' as const) };
    return last.order ? [] : continueRequest([{ ...last, of, periods: times }], asked, today);
  }
  // "The big one" is a payment, and no time.
  if (names.length === 0 && next.order && sides.length === 2) return [];
  const ranked = (['more', 'less', 'better', 'worse'] as const).find((change) => RANKS[change] === next.order);
  // "Why so much less?" may be asked of either.
  const isWhy = next.by === 'anything';
  const compared: Request = {
    ...last,
    tell: next.tell ?? (isWhy ? undefined : last.tell),
    by: isWhy ? next.by : undefined,
    about: next.about.length > 0 ? next.about : last.about,
    change: isWhy ? 'any' : (ranked ?? next.change ?? 'more'),
    isChoice: true,
    of: [...names, ...shared],
    periods: names.length > 0 && (next.tell ?? last.rest) ? last.periods : times,
  };
  // "Why more?" is asked of the last two.
  const [before, ...now] = sortBy(isWhy ? times.slice(-2) : times, ['startDate']);
  return names.length > 0 || !before || now.length > 1
    ? [compared]
    : [{ ...compared, periods: now, than: { of: [], periods: [before] } }];
}
