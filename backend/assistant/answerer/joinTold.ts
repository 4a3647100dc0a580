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
import type { Attempt } from './answerRequest.ts';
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
const compares = ({ change, order, ...next }: Request) =>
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

/** "What else?" is the same question without what was told, and "the other loans" are all but that one. */
export function leaveOut(told: Attempt, { refer: _, ...asked }: Request, today: string): Request[] {
  const { request: last, answer } = told;
  if (!last || (asked.order ?? last.order ?? last.isOfOne)) return [];
  // Whoever else pays a household, or is paid by it, is none of its members.
  const next = asked.by === 'member' && !last.of.some(isOfMember) ? { ...asked, by: 'merchant' as const } : asked;
  const { about, of, by, except } = next;
  // "Did we have others this year?", "What else besides daycare?" are of the same.
  const isOfSame = by === 'payment' && about.length + of.length === 0;
  if (isOfSame && isEmpty(next)) return [];
  if (isOfSame || except.length > 0) return continueRequest([last], next, today);
  const isOut = (name: AskedName) =>
    by === 'merchant' || by === 'member' ? name.kinds?.includes(by) === true : !isAside(name);
  const [named, staying] = partition(last.of, isOut);
  // "Who else did we give to?" leaves out whom, and not what for.
  const one =
    (by === 'merchant' || last.of.length === 0) && answer?.one
      ? [{ text: answer.one.replace(/[“”]/g, '') }]
      : undefined;
  const [out, rest] = named.length > 0 ? [named, staying] : one ? [one, last.of] : [last.of, []];
  const left = differenceBy(out, of, textOf).map((name) => ({ ...name, isListed: true }));
  const others = { ...last, of: rest, limits: undefined, except: [...last.except, ...left] };
  return saysNothing({ ...next, tell: undefined }, today) ? [others] : continueRequest([others], next, today);
}

/** A question about several that were told, which is asked of all their names, or all their times. */
export function joinTold(told: Request[], next: Request, today: string): Request[] {
  const isSum = next.refer === 'both';
  const sides = isSum || compares(next) ? listSides(told) : [];
  const last = sides.at(-1);
  if (!last || sides.length < 2 || (next.by && last.change)) return [];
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
  const [before, ...now] = sortBy(times, ['startDate']);
  return names.length > 0 || !before || now.length > 1
    ? [compared]
    : [{ ...compared, periods: now, than: { of: [], periods: [before] } }];
}
