import { difference, isEqual, pick, sortBy, uniqBy } from 'es-toolkit';
import { toWords } from '../tools/names.ts';
import { ASKED, goOn, isEmpty, isFlow, isOfMember } from './continueRequest.ts';
import { chooseNarrower } from './periods.ts';
import { listDays, type Request } from './request.ts';

const RANKS: Request['order'][] = ['most', 'least', 'worst', 'best'];

/** "Together?", "Which was more?", "The difference" */
const joins = ({ refer, all, change, order, ...next }: Request) =>
  isEmpty(next) &&
  isEmpty(next.than) &&
  next.only.length === 0 &&
  // "What do we pay for both?" asks something else of them.
  (refer !== 'both' || next.about.length === 0) &&
  (refer === 'both' || all !== undefined || (change ? change !== 'state' : RANKS.includes(order)));

const toNames = ({ of }: Request) => of.map(({ text }) => text);
const toThings = (request: Request) => [...toNames(request), ...request.only];

/** All that says what was asked, but for names and times. Something else was asked of a shop than of a category. */
const toQuestion = (request: Request) =>
  JSON.stringify([
    pick(request, ['about', 'except', 'limits', 'isPart', ...ASKED]),
    difference(request.only, listDays(request)),
    // What there is at one time is in accounts, by whatever name.
    isFlow(request)
      ? request.of.map(({ kinds }) => (kinds?.[0] === 'group' ? 'category' : kinds?.[0])).sort()
      : [request.of.length > 0, request.of.every(isOfMember)],
  ]);

/** What was told one after the other for the same question, the latest time first: groceries and coffee, or May and June. */
export function listSides(told: Request[]) {
  const last = told.at(-1);
  const start = told.findLastIndex((request) => last && toQuestion(request) !== toQuestion(last));
  const sides = uniqBy(told.slice(start + 1), (side) => JSON.stringify([toThings(side), side.periods]));
  return sortBy(sides, [({ periods: [period] }) => period?.startDate ?? '9']).reverse();
}

/** "This year" holds "May", and "savings" hold "Rainy Day Savings", so they can't be added up. */
function overlaps(one: Request, other: Request) {
  const [kinds, otherKinds] = [one, other].map(({ of }) => of.map(({ kinds: [kind] = [] }) => kind));
  const [words = [], otherWords = []] = [one, other].map((side) => toNames(side).flatMap(toWords));
  const [{ startDate = '', endDate = '9' } = {}, { startDate: start = '', endDate: end = '9' } = {}] = [
    one.periods[0],
    other.periods[0],
  ];
  if (isEqual(toNames(one), toNames(other))) return startDate <= end && start <= endDate;
  return !isEqual(kinds, otherKinds) && words.some((word) => otherWords.includes(word));
}

/** The question that the last one asked for a part of: what we earn, after what Sam does. */
export function findWhole(told: Request[]) {
  const { about, only, periods, of } = told.at(-1) ?? {};
  return told.findLast(
    (request) =>
      request.of.length < (of?.length ?? 0) &&
      toNames(request).every((name) => of?.some(({ text }) => text === name)) &&
      isEqual([request.about, request.only, request.periods], [about, only, periods]),
  );
}

/** Whether it is the same for a longer time: this year, and May. */
function isLonger(one: Request, other: Request) {
  const [[whole], [part]] = [one.periods, other.periods];
  return whole && part && chooseNarrower(whole, part) === part && isEqual(toThings(one), toThings(other));
}

/** "And the rest?" leaves out what was told last. */
function leaveOut(told: Request[]): Request[] {
  const last = told.at(-1);
  if (!last || last.of.length === 0 || last.order) return [];
  const whole = findWhole(told) ?? { ...last, of: [] };
  const out = last.of.filter(({ text }) => !toNames(whole).includes(text));
  return [{ ...whole, except: [...whole.except, ...out.map((name) => ({ ...name, isListed: true }))] }];
}

/** A question about several that were told: their sum, or how they compare. */
export function joinTold(told: Request[], next: Request, today: string): Request[] {
  if (next.refer === 'others' && isEmpty(next)) return leaveOut(told);
  if (!joins(next)) return [];
  const last = told.at(-1);
  if (!last) return [];
  const sides = listSides(told);
  const isOfSum = next.refer === 'both' || next.all !== undefined;
  const isTwice = sides.some((side, index) => sides.slice(index + 1).some((other) => overlaps(side, other)));
  const [one, ...others] = sides;
  const names = uniqBy(
    sides.flatMap(({ of }) => of),
    ({ text }) => text,
  ).map((name) => ({ ...name, isListed: true }));
  // What Sam earns is in what we earn already, and May in this year.
  if (isOfSum && (isTwice || others.length === 0 || one?.order)) {
    const longest = isTwice ? sides.find((side) => sides.every((other) => isLonger(side, other))) : undefined;
    const isOfSame = sides.every((side) => isEqual(toThings(side), toThings(sides[0]!)));
    return [findWhole(told) ?? longest ?? (isTwice && isOfSame ? told.slice(-1) : [])].flat();
  }
  if (!one || others.length === 0) return [];
  const isLess = next.order === 'least' || next.change === 'less';
  const by = next.by === 'anything' ? next.by : undefined;
  // Two times are compared, and of two things one is the most. Which of them "that" was stays open.
  const areTimes = !isOfSum && others.every((side) => isEqual(toThings(side), toThings(one)));
  // Of two times one is higher, and "the biggest" is a payment.
  if (areTimes && next.order && others.length === 1) return [];
  const change = areTimes ? (next.change ?? (isLess ? 'less' : 'more')) : undefined;
  const order = next.order ?? (next.change && !areTimes ? (isLess ? 'least' : 'most') : undefined);
  const asked: Request = { ...next, by, change, order, isYesOrNo: false };
  // What there was at a time has changed since then, whatever there is now.
  if (areTimes && one.periods.length === 0 && !isFlow(one)) return [];
  // Without a time it is lately: how long that is depends on what it is held against.
  if (areTimes && one.periods.length === 0)
    return goOn(one, { ...asked, than: { of: [], periods: others.flatMap(({ periods }) => periods) } }, today);
  const about = next.about.length > 0 ? next.about : one.about;
  return [
    {
      ...asked,
      about,
      periods: one.periods,
      of: names,
      sides: sides.map((side) => ({ ...side, about, by: by ?? side.by, tell: next.tell ?? side.tell })),
    },
  ];
}
