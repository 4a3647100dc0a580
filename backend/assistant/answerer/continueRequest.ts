import { isEqual, pick, uniq } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import type { NameKind } from '../tools/lookUpName.ts';
import type { AskedName } from './findNames.ts';
import { chooseNarrower, findBefore, findCurrent, moveToYear, shiftTo, unitOf, usualMonth } from './periods.ts';
import type { Request, Sayings } from './request.ts';

/** Whose money it is, and what it is paid with, stay when something else is bought with it. */
const ROLES: Partial<Record<NameKind, string>> = {
  member: 'member',
  business: 'business',
  account: 'account',
  accountType: 'account',
};
const rolesOf = ({ kinds = [] }: AskedName) => (kinds.length > 0 ? kinds.map((kind) => ROLES[kind]) : [undefined]);
const isAside = (name: AskedName) => rolesOf(name).some(Boolean);
export const isOfMember = ({ kinds = [] }: AskedName) => kinds.includes('member');

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
export function replaceNames(before: AskedName[], now: AskedName[]) {
  const roles = now.flatMap(rolesOf);
  return [...before.filter((name) => !rolesOf(name).some((role) => roles.includes(role))), ...now];
}

/** "What do I owe?" isn't about Sam any more. */
const listStaying = (before: Request, { isMine }: Request) => before.of.filter((name) => !isMine || !isOfMember(name));

export const isEmpty = ({ of, periods }: Pick<Request, 'of' | 'periods'>) => of.length + periods.length === 0;

const PICKED = ['order', 'place', 'count'] as const;
const COMPARED = ['change', 'against'] as const;
/** What is asked of something. One such word takes the place of all that were asked before. */
export const ASKED = ['tell', 'rest', 'by', 'share', 'sumLimits', ...PICKED, ...COMPARED] as const;
export const NO_ORDER = { order: undefined, place: undefined, count: undefined };

/** "Due" says by itself what a question is about, and another question takes its place. */
const isQuestion = (only: Request['only'][number]) =>
  ['unreviewed', 'due', 'unpaid', 'updated', 'covered'].includes(only);
export const hasSubject = ({ only }: Pick<Request, 'only'>) =>
  only.some((each) => isQuestion(each) || each === 'bills');

export const FLOWS: Sayings['about'][] = ['payments', 'spending', 'income', 'saving', 'budget'];
/** What comes together in a time, and not what there is at one. */
export const isFlow = ({ about, tell }: Request) => about.every((each) => FLOWS.includes(each)) && tell !== 'held';

/** Whether a question has a measure of its own. One pays for everything. */
const isOwn = (before: Request, { about, tell, only }: Request) =>
  about.some((each) => each !== 'payments' && !before.about.includes(each)) || tell === 'held' || hasSubject({ only });

export function choosePeriods(before: Request, next: Request, today: string) {
  const [last] = before.periods;
  const [now] = next.periods;
  if (next.beside === 'now') return isFlow(before) && last ? [findCurrent(last, today) ?? last] : [];
  const shown = last ?? (isFlow(before) ? usualMonth(today) : undefined);
  if (next.beside && shown) return [shiftTo(shown, next.beside)];
  // "And last year?" after Christmas presents is about those, and so is "and last Christmas?"
  if (now && last?.startDate && last.endDate && ['day', undefined].includes(unitOf(last))) {
    const then = moveToYear(last, now);
    const isSameTime = then.startDate !== last.startDate && chooseNarrower(then, now) === now;
    if (unitOf(now) === 'year' || isSameTime) return [then];
  }
  // What there was at a time has changed since.
  const then = last?.day ?? last?.endDate;
  if (next.change && !now && then && then < today && !before.change && !isFlow(before))
    return [{ startDate: shiftDay(then, { days: 1 }), endDate: today }];
  // What is still to come, or left of a month that is over, isn't of the time before, and the latest is of any.
  const isOfAnyTime =
    next.order === 'next' ||
    ((next.rest ?? next.tell === 'often') && !next.isPast && then && then < today) ||
    (next.only.includes('due') && !hasSubject(before)) ||
    (next.tell === 'when' && (!next.isPast || next.order !== undefined));
  const isOfThen = !isOwn(before, next) || (isFlow(before) && isFlow(next));
  return now || isOfAnyTime || !isOfThen ? next.periods : before.periods;
}

/** "Show me" and "what was it?" say nothing new. */
const saysNothing = (next: Request) =>
  isEmpty(next) &&
  isEmpty(next.than) &&
  next.about.length + next.only.length + next.except.length === 0 &&
  [...ASKED, 'limits', 'beside', 'all'].every((field) => next[field as keyof Request] === undefined);

/** "Why was May so high?" after "June compared to May" looks at the same two from the other side. */
const chooseThan = ({ than, periods }: Request, next: Request) =>
  next.periods.length === 0 ? than : isEqual(next.periods, than.periods) ? { ...than, periods } : next.than;

/** The question before with what is said now in the place of what was: "And in May?", "By month", "Without the gym" */
export function goOn(before: Request, next: Request, today: string): Request[] {
  const { about, of, than, by, only } = next;
  // "More than the month before?" and "was it less in May?" hold what was told against that.
  const isOfOther = next.isYesOrNo && next.periods.length === 1 && of.length === 0 && isFlow(before);
  if (next.change && isEmpty(than) && ((next.beside && next.beside !== 'now') || isOfOther)) {
    const other = choosePeriods(before, next, today);
    // "Is it more this month?" after what one spends each month
    if (before.tell === 'average' && other.some((period) => unitOf(period) === before.by))
      return [{ ...before, tell: undefined, by: undefined, against: 'usual', periods: other }];
    const shown = before.periods.length > 0 ? before.periods : other.flatMap((each) => findCurrent(each, today) ?? []);
    // "Was it less in May?" is about May.
    const [periods, against] = next.beside ? [[], other] : [other, shown];
    return goOn(before, { ...next, beside: undefined, periods, than: { ...than, periods: against } }, today);
  }
  // These ask for more than what was told last.
  if (isEmpty(next) && (next.refer === 'both' || next.refer === 'others')) return [];
  // What lies behind the answer are the payments: those of this month, where its sum was told without being asked for.
  if (saysNothing(next)) {
    const payments: Request = { ...before, ...NO_ORDER, by: 'payment', tell: undefined };
    const isOfMonth =
      before.tell === 'sum' && isFlow(before) && !(before.periods[0] ?? before.all ?? before.by ?? before.order);
    return [...(isOfMonth ? [{ ...payments, periods: [usualMonth(today)], isGuess: true }] : []), payments];
  }
  const asked = ASKED.filter((field) => next[field] !== undefined);
  const isAsked = asked.length + about.length > 0 || !isEmpty(than) || next.all !== undefined;
  // "By how much?" and "on what?" after a comparison ask for that.
  const isOfChange = before.change && (next.tell === 'sum' ? !next.rest : asked.length === 1 && by === 'anything');
  if (isOfChange && isEmpty(next)) return [{ ...before, by: by ?? before.by }];
  // "And a year ago?" after a comparison is another time to compare with.
  if (!isAsked && of.length === 0 && next.periods.length > 0 && before.than.periods.length > 0)
    return [{ ...before, than: { ...before.than, periods: next.periods } }];
  const isOfYear = before.tell === 'average' && than.periods.some((period) => unitOf(period) === 'year');
  const isAll = (fields: readonly string[]) => asked.every((field) => fields.includes(field));
  // "The highest one" of what was told by month is a month, and "just the top 3" are three of the same.
  const isPicked = asked.length > 0 && isAll(by === 'payment' && next.refer ? ['by', ...PICKED] : PICKED);
  const request: Request = {
    ...(isAsked ? next : before),
    // "And the summer one?" after the latest names it by its time.
    ...(!isAsked && next.refer && next.periods.length > 0 && before.order === 'latest' && NO_ORDER),
    // A comparison is one of what was asked.
    ...(asked.length > 0 &&
      isAll(COMPARED) &&
      // What one saves "each month" is held against last year as the sum of this one.
      pick(before, isOfYear ? [] : ['rest', 'share', 'by', ...(before.tell === 'paid' ? [] : ['tell' as const])])),
    ...(isPicked && {
      by: (before.tell === 'average' ? undefined : before.by) ?? 'payment',
      order: next.order ?? before.order,
    }),
    ...((!next.tell || next.tell === 'sum' || next.tell === 'average') && {
      rest: next.rest ?? (about.length > 0 ? undefined : before.rest),
    }),
    about: about.length > 0 ? about : before.about,
    only: only.length > 0 ? only : before.only,
    of: replaceNames(listStaying(before, next), of),
    except: [...before.except, ...next.except.map((name) => ({ ...name, isListed: true }))],
    than: isAsked && !(next.change && isEmpty(than)) ? than : chooseThan(before, next),
    periods: choosePeriods(before, next, today),
    all: next.all ?? before.all,
    limits: next.limits ?? before.limits,
    isBought: next.isBought ?? before.isBought,
    sides: undefined,
  };
  // "At Greenleaf" is a part of what was asked before, if there is any.
  const isPart = of.length > 0 && before.of.length > 0 && !next.isAnother && !next.refer;
  return [
    ...(isPart ? [{ ...request, of: [...before.of, ...of], isPart, isGuess: true }] : []),
    request,
    // Another measure may know it: "How much was travel?" after what was saved, what is left "per day" of a budget.
    ...((request.of.length > 0 && !isPicked) || request.rest ? [{ ...request, about: [], only }] : []),
    // Where nothing is usual, a verdict takes what there was before.
    ...(next.against ? [{ ...request, against: undefined, change: next.change ?? ('any' as const) }] : []),
  ];
}

/** A question with a measure of its own keeps names only after "that" or "there", and the time among what one earns, spends and saves. */
function beginAnew(before: Request, next: Request, today: string): Request[] {
  const { about, only, of, refer } = next;
  const isOpen = about.length === 0;
  const isBare = isFlow(before) && isFlow(next) && next.isAnother && ASKED.every((field) => !next[field]);
  const anew: Request = {
    ...next,
    // "And earn?" after what one spends on average
    ...(isBare && pick(before, ASKED)),
    // "Is more coming?" after an income asks for more of that, and "can we pay that?" is about the bills.
    about: isOpen ? before.about.filter((each) => each === 'income') : about,
    only: isOpen ? uniq([...before.only.filter((each) => each === 'bills'), ...only]) : only,
    periods: choosePeriods(before, next, today),
  };
  const withNames = (names: AskedName[]) => ({ ...anew, of: replaceNames(names, of) });
  const staying = listStaying(before, next);
  if (refer) return [withNames(staying)];
  const isOfSame = (isOpen || (isFlow(before) && isFlow(next))) && of.every(isOfMember);
  return isOfSame ? [withNames(staying), withNames(staying.filter(isAside)), anew] : [anew, withNames(staying)];
}

/** What a question asks after others: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(told: Request[], asked: Request, today: string): Request[] {
  const { change, isChoice, share } = asked;
  // "Which one is higher?" asks for the most.
  const isRanked =
    isChoice &&
    (asked.by ?? asked.refer) &&
    asked.by !== 'anything' &&
    isEmpty(asked.than) &&
    (change === 'more' || change === 'less');
  const order = asked.order ?? (isRanked ? (change === 'more' ? 'most' : 'least') : undefined);
  const next: Request = { ...asked, order, change: isRanked ? undefined : change };
  // What is picked is one of several, and not of the one that was told of since.
  const before = ((order ?? next.place) && told.findLast((each) => !each.isOfOne || each.order)) || told.at(-1);
  if (!before) return [];
  const rank =
    before.tell === 'paid'
      ? 'latest'
      : (before.order ?? (before.tell === 'when' && !before.isPast ? 'next' : undefined));
  // "The next one" of the largest is the second, and after the latest it is one that is still to come.
  const isNext = order === 'previous' || (rank && (next.refer === 'others' || (order === 'next' && rank !== 'latest')));
  if (isNext && isEmpty(next) && !isOwn(before, next)) {
    const [period] = before.periods;
    // Without an order, it is the month before, or the last payment but one.
    if (!rank && period?.startDate) return [{ ...before, periods: [findBefore(period)] }];
    const ranked: Partial<Request> = rank ? { order: rank } : { order: 'latest', by: 'payment' };
    return [{ ...before, ...ranked, tell: undefined, count: undefined, place: (before.place ?? 1) + 1 }];
  }
  // "And on coffee?" after a comparison asks it of each side.
  if (before.sides && !next.refer && next.about.length === 0 && ASKED.every((field) => !next[field])) {
    const sides = before.sides.flatMap((side) => goOn(side, next, today).find(({ isGuess }) => !isGuess) ?? []);
    return [{ ...before, sides }];
  }
  // What is left of what one earns is what was saved, and that of a limit can still be spent.
  const isOfIncome = isFlow(before) && told.slice(-2).some(({ about }) => isEqual(about, ['income']));
  if (next.rest === 'left' && isEmpty(next) && next.about.length === 0 && (isOfIncome || before.tell === 'limit'))
    return [{ ...before, ...(isOfIncome ? { about: ['saving'] } : { tell: 'available' }) }];
  // "In percent" is that of the part.
  if (share && next.of.length === 0 && before.isPart)
    return [{ ...before, share, of: before.of.slice(-1), whole: before.of.slice(0, -1) }];
  return isOwn(before, next) ? beginAnew(before, next, today) : goOn(before, next, today);
}
