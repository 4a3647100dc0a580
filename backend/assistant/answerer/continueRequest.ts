import { pick, uniq } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import type { NameKind } from '../tools/lookUpName.ts';
import { UNITS } from './calendarWords.ts';
import type { AskedName } from './findNames.ts';
import { chooseNearest, findBefore, findCurrent, moveAlong, shiftTo, unitOf, usualMonth } from './periods.ts';
import { listParts, type Request, type Sayings } from './request.ts';

/** Whose money it is, and what it is paid with, stay when something else is bought with it. */
const roleOf = (kind: NameKind) => /^(?:account|business|member)/.exec(kind)?.[0];
const rolesOf = ({ kinds = [] }: AskedName) => kinds.map(roleOf);
export const isAside = (name: AskedName) => rolesOf(name).some(Boolean);
export const ASKER: AskedName = { text: 'me', kinds: ['member'] };
export const isOfMember = ({ kinds = [] }: AskedName) => kinds.includes('member');

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
export function replaceNames(before: AskedName[], now: AskedName[]) {
  const roles = now.flatMap(rolesOf);
  return [...before.filter((name) => !rolesOf(name).some((role) => roles.includes(role))), ...now];
}

export const isEmpty = ({ of, periods }: Pick<Request, 'of' | 'periods'>) => of.length + periods.length === 0;

/** "Is that a lot?", "More than last month?" hold against something else what was told, and nothing but that. */
export const isComparing = ({ against, change, than }: Request) => !isEmpty(than) || Boolean(against ?? change);

const PICKED = ['order', 'place', 'count'] as const;
/** What is asked of something. One such word takes the place of all that were asked before. */
export const ASKED = ['tell', 'rest', 'by', 'share', 'times', 'sumLimits', ...PICKED, 'change', 'against'] as const;
export const NO_ORDER = { order: undefined, place: undefined, count: undefined };

/** "Due" says by itself what a question is about, and another question takes its place. */
const hasSubject = ({ only }: Pick<Request, 'only'>) =>
  only.some((each) => ['unreviewed', 'due', 'unpaid', 'updated', 'covered', 'bills'].includes(each));

export const FLOWS: Sayings['about'][] = ['payments', 'spending', 'income', 'saving', 'budget'];
/** What comes together in a time, and not what there is at one. */
export const isFlow = ({ about }: Request) => about.every((each) => FLOWS.includes(each));

/** Whether a question has a measure of its own. One pays for everything, and where nothing else is said, it is spent. */
export function isOwn({ about, only }: Request, next: Request) {
  const isSpent = about.length === 0 ? !hasSubject({ only }) : about.includes('budget');
  const before = [...about, ...(isSpent ? ['spending'] : [])];
  return (
    next.about.some((each) => each !== 'payments' && !before.includes(each)) || next.tell === 'held' || hasSubject(next)
  );
}

/** The time that an answer was about: a sum without any is told of this month, and payments and months are of a year. */
export function listShown(request: Request, today: string) {
  const { periods, all, share, order, by = '' } = request;
  const isOfMonth = isFlow(request) && !(all ?? share ?? order) && !['payment', ...UNITS].includes(by);
  return periods.length === 0 && isOfMonth ? [usualMonth(today)] : periods;
}

/** The time that a question names, by itself or beside that of before, and what it is held against. */
function chooseNamed(before: Request, next: Request, periods: Request['periods'], today: string): Partial<Request> {
  // "And last month?" after "When do we get paid?" asks when that was, and "and in April?" after "did we keep to it?" as well.
  const nearest = chooseNearest({ periods, isPast: before.isPast && !isOwn(before, next), today });
  const isPast = next.isPast ?? (nearest?.endDate ?? today) < today;
  const isHeld = (isFlow(before) || next.isOfThen) && next.change && !periods[0]?.since;
  if (!isHeld) return { periods, isPast };
  const [shown = findCurrent(periods[0] ?? {}, today)] = before.periods;
  if (shown.startDate === periods[0]?.startDate) return { periods };
  // "Compare that with May" and "More than the month before?" are held against those, while "Was it less in May?" is about May.
  return next.beside || next.change === 'any'
    ? { periods: [shown], than: { of: [], periods } }
    : { periods, than: { of: [], periods: [shown] } };
}

/** The time that a question is about, and the one that it is held against. */
export function chooseTimes(before: Request, next: Request, today: string): Partial<Request> {
  const { change, beside, tell } = next;
  // "And now?" after July
  if (beside === 'now') return { periods: [] };
  const [told] = listShown(before, today);
  const named = next.periods.map((period) => moveAlong(period, told));
  const shifted = beside && shiftTo(told, beside, today);
  if (named.length > 0 || shifted) return chooseNamed(before, next, shifted ? [shifted] : named, today);
  const then = before.periods[0]?.day ?? before.periods[0]?.endDate ?? today;
  // What there was at a time has changed since.
  if (change && then < today && !isFlow(before))
    return { periods: [{ startDate: shiftDay(then, { days: 1 }), endDate: today }] };
  const unit = unitOf(before.periods[0] ?? {});
  const [held] = next.than.periods.map(unitOf);
  const span = next.by ?? (tell === 'average' ? 'month' : undefined);
  // What is still to come, or left of a month that is over, isn't of the time before, and the latest is of any.
  const isOfAnyTime =
    ((!next.isPast || next.order === 'latest') &&
      (tell === 'when' || tell === 'often' || next.rest || next.only.includes('due'))) ||
    // One month has no average, and no best one.
    (unit && UNITS.indexOf(unit) <= UNITS.findIndex((each) => each === span)) ||
    // "More than last month?" after a year is asked of this month.
    (unit && held && held !== 'year' && held !== unit);
  const isOfThen = !isOwn(before, next) || (isFlow(before) && isFlow(next));
  return { periods: isOfAnyTime || !isOfThen ? [] : before.periods };
}

/** "Show me" and "what was it?" say nothing new. */
export const saysNothing = (next: Request, today: string) =>
  next.of.length === 0 && listParts(next, today).every((part) => part.startsWith('refer '));

/** What is asked now beside what stays of the question before, the likeliest first. */
function listAsked(before: Request, next: Request): Partial<Request>[] {
  const { by, change, order, refer, tell, than, periods } = next;
  const asks = ASKED.filter((field) => next[field] !== undefined);
  const asksOnly = (...fields: unknown[]) => asks.every((field) => fields.includes(field));
  const all = pick(before, [...ASKED, 'than', 'isYesOrNo', 'isChoice', 'isHow']);
  if (asks.length === 0 && isEmpty(than)) return [all];
  // "By how much?", "on what?" and "what was higher?" after a comparison ask for that.
  if (
    isComparing(before) &&
    isEmpty(next) &&
    isEmpty(than) &&
    by !== 'payment' &&
    asksOnly('by', 'change', change && 'order', tell === 'sum' && 'tell')
  )
    return [
      {
        ...all,
        isYesOrNo: next.isYesOrNo,
        by: by ?? before.by,
        change: change ?? before.change,
        order: order ?? before.order,
      },
    ];
  // "The highest one" of what was told by month is a month, and "just the top 3" are three of the same.
  if (asks.length > 0 && asksOnly(...PICKED, by === 'payment' && refer && 'by')) {
    if (before.periods.length > 1) return [{ ...all, order, isChoice: true }];
    return [{ by: before.by ?? 'payment', order: order ?? before.order, share: before.share }];
  }
  if (before.tell === 'average' && change)
    return [isEmpty(than) && !periods[0]?.since ? { change: undefined, against: 'usual' } : {}];
  // A rate stays one "on average", and so does "how much of that is the car?"
  if ((tell === 'average' || tell === 'sum') && /^(?:rate|limit|available|used|minimum)$/.test(before.tell ?? ''))
    return [all];
  // "Where?" is asked once, and so is "did it arrive?"
  const staying = {
    rest: next.rest ?? before.rest,
    share: next.share ?? before.share,
    change,
    tell: tell ?? (before.tell === 'paid' || before.tell === 'when' ? undefined : before.tell),
    // "How much was it in 2025?" asks for no average.
    by: by ?? (tell === 'sum' ? undefined : UNITS.find((unit) => unit === before.by)),
  };
  return isComparing(next) ? [staying] : [staying, {}];
}

/** The names that a question may be about, the likeliest first. */
function listNames(before: Request, next: Request) {
  const { of, refer, by, isMine } = next;
  // What is left once it is paid is asked of what pays it as well.
  if (next.only.includes('afterwards')) return [[...before.of.map((name) => ({ ...name, lead: 'pay' })), ...of], of];
  // "Anything left to pay?" and "What is due this week?" are asked of all bills.
  if ((by ?? next.periods[0]) && hasSubject(next)) return [of];
  // What is in Sam's account isn't in the joint one.
  const isOfOwner = of.some(isOfMember) && (before.tell === 'held' || !isFlow(before));
  // "Which shop do we go to most?" isn't asked of one.
  const told = before.of.filter(
    (name) =>
      !name.kinds?.some((kind) => kind === by) &&
      !(isOfOwner && name.kinds?.[0] === 'account') &&
      // "What do I owe?" isn't about Sam any more.
      !(isMine && !next.share && isOfMember(name) && name.text !== ASKER.text),
  );
  const staying = replaceNames(told, of);
  if (refer || !isOwn(before, next)) return [staying];
  return [staying, replaceNames(before.of.filter(isAside), of), of];
}

/** The question before with what is said now in the place of what was: "And in May?", "By month", "Without the gym" */
function layOver(before: Request, next: Request, today: string): Request[] {
  const { about, of, only, refer, isAnother } = next;
  const isNew = isOwn(before, next);
  const isOfMore = refer === 'others' || (refer === 'both' && !next.all && before.of.length < 2);
  // One is paid for no income, and "How much is on it?" is of what was named.
  const isOfNothing =
    next.tell === 'paid'
      ? ['income', 'saving'].includes(before.about.join())
      : refer === 'maybe' && isNew && isEmpty(before) && !hasSubject(next);
  if (isOfMore || isOfNothing) return [];
  // What lies behind the answer are the payments, and behind what is left of a budget or on a loan what was spent.
  const isOfRest = before.about.some((each) => !['payments', 'spending', 'income'].includes(each));
  if (saysNothing(next, today)) {
    // What says nothing else wasn't understood.
    if (!(next.by ?? next.isToSee)) return [];
    const by = next.by ?? 'payment';
    const payments: Request = { ...before, ...NO_ORDER, by, tell: undefined, change: undefined };
    const guess: Request = { ...payments, periods: listShown(before, today), isGuess: true };
    return [isOfRest ? { ...guess, about: ['spending'], rest: undefined } : guess, payments];
  }
  const isOpen = about.length === 0;
  // A laptop's price isn't that of a bike.
  const isOtherPrice = isAnother && of.length > 0;
  return ((isNew ? isAnother : isOpen) ? listAsked(before, next) : [{}]).flatMap((asked) => {
    const request: Request = {
      ...next,
      ...(isOpen && {
        all: next.all ?? before.all,
        limits: next.limits ?? (isOtherPrice ? undefined : before.limits),
        // "And with 200?" after 100 a month is of each month as well.
        ...(before.pace && {
          limits: before.limits,
          pace: next.pace ?? { ...before.pace, limits: next.limits ?? before.pace.limits },
        }),
      }),
      ...asked,
      about: isOpen && !isNew ? before.about : about,
      only: uniq([...(isNew ? [] : before.only), ...only]),
      except: [...before.except, ...next.except],
      ...chooseTimes(before, next, today),
      beside: undefined,
      // "What part of that was Bulk Barrel?"
      whole: next.share === 'any' && refer === 'back' ? before.of : next.whole,
    };
    return [
      // "At Greenleaf" is a part of what was asked before, if there is any.
      ...(of.length > 0 && !isAnother ? [{ ...request, of: [...before.of, ...of], isGuess: true }] : []),
      ...listNames(before, next).flatMap((names) => [
        { ...request, of: names },
        // Another measure may know it: "How much was travel?" after what was saved.
        ...(isOpen && names.length > 0 && (isFlow(before) || !(next.share ?? isComparing(next)))
          ? [{ ...request, of: names, about: [], only, isGuess: true }]
          : []),
      ]),
    ];
  });
}

/** "The next one", "the one before that" */
function moveOn(before: Request, next: Request): Request | undefined {
  const { order, refer } = next;
  const rank = before.order ?? (before.tell === 'when' ? 'next' : undefined);
  if (isOwn(before, next) || isComparing(next) || next.of.length > 0) return undefined;
  if (order !== 'previous' && !(rank && (refer === 'others' || order === 'next'))) return undefined;
  const [period] = before.periods;
  // Without an order, it is the month before, or the last payment but one.
  if (!rank && period?.startDate) return { ...before, periods: [findBefore(period)] };
  const ranked: Partial<Request> = rank ? { order: rank } : { order: 'latest', by: 'payment' };
  return { ...before, ...ranked, tell: undefined, count: undefined, place: (before.place ?? 1) + 1 };
}

/** What a question asks after others: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(told: Request[], next: Request, today: string): Request[] {
  const before = told.at(-1);
  if (!before) return [];
  // "Since when?" after "did it go up?" is asked back.
  if (before.change && next.tell === 'when' && next.order !== 'most' && next.about.length + next.only.length === 0)
    return [];
  const moved = moveOn(before, next);
  if (moved) return [moved];
  // "More than last time?" and "in checking after that" ask for more than the one before.
  if (next.order === 'previous') return [];
  // What is left of what one earns is what was saved.
  const isOfIncome = told.slice(-2).some(({ about }) => about.join() === 'income');
  if (next.rest === 'left' && next.about.length === 0 && isOfIncome) return [{ ...before, about: ['saving'] }];
  return layOver(before, next, today);
}
