import { pick, uniq } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import type { NameKind } from '../tools/lookUpName.ts';
import { UNITS } from './calendarWords.ts';
import type { AskedName } from './findNames.ts';
import { chooseNearest, findBefore, findCurrent, moveAlong, shiftTo, unitOf, usualMonth } from './periods.ts';
import { hasDirection, listParts, RANKS, type Request, type Sayings } from './request.ts';

/** Whose money it is, and what it is paid with, stay when something else is bought with it. */
const roleOf = (kind: NameKind) => /^(?:account|business|member)/.exec(kind)?.[0];
const rolesOf = ({ kinds = [] }: AskedName) => (kinds.length > 0 ? kinds.map(roleOf) : [undefined]);
export const isAside = (name: AskedName) => rolesOf(name).some(Boolean);
export const ASKER: AskedName = { text: 'me', kinds: ['member'] };
export const isOfMember = ({ kinds = [] }: AskedName) => kinds.includes('member');

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
export function replaceNames(before: AskedName[], now: AskedName[], isMine = false) {
  // "What do I owe?" isn't about Sam any more.
  const roles = [...now.flatMap(rolesOf), ...(isMine ? ['member'] : [])];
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
export const isFlow = ({ about, tell }: Request) => about.every((each) => FLOWS.includes(each)) && tell !== 'held';

/** Whether a question names a measure of its own, or has one. One pays for everything. */
const namesOwn = (before: Request, { about }: Request) =>
  about.some((each) => each !== 'payments' && !before.about.includes(each));
const isOwn = (before: Request, next: Request) => namesOwn(before, next) || next.tell === 'held' || hasSubject(next);

/** The time that an answer was about: a sum without any is told of this month. */
export const listShown = (request: Request, today: string) =>
  isFlow(request) &&
  (request.tell ?? 'sum') === 'sum' &&
  !(request.periods[0] ?? request.all ?? request.share ?? request.by ?? request.order)
    ? [usualMonth(today)]
    : request.periods;

/** The time that a question is about, and the one that it is held against. */
export function chooseTimes(before: Request, next: Request, today: string): Partial<Request> {
  const { than, change, beside } = next;
  // "Is it better now?" after July
  if (beside === 'now') return { periods: [], ...(change && { than: { of: [], periods: before.periods } }) };
  const [told] = listShown(before, today);
  const [named = beside && shiftTo(told, beside, today), ...others] = next.periods.map((now) => moveAlong(now, told));
  if (named) {
    const periods = [named, ...others];
    // "And last month?" after "When do we get paid?" asks when that was.
    const isPast = next.isPast ?? ((chooseNearest({ periods, today })?.endDate ?? today) < today || undefined);
    const isHeld = (isFlow(before) || next.isOfThen) && change && isEmpty(than) && next.of.length === 0;
    const now = named.startDate ? findCurrent(named, today) : usualMonth(today);
    const [shown = isFlow(before) ? now : { startDate: today, endDate: today }] = before.periods;
    // "More than the month before?", and "And a year ago?" after a comparison, are held against what was told.
    if ((isHeld && beside) || (before.than.periods.length > 0 && ASKED.every((field) => next[field] === undefined)))
      return { periods: [shown], than: { of: [], periods } };
    // "Was it less in May?" is about May.
    return { periods, isPast, ...(isHeld && next.isYesOrNo && !named.since && { than: { of: [], periods: [shown] } }) };
  }
  const then = before.periods[0]?.day ?? before.periods[0]?.endDate ?? today;
  // What there was at a time has changed since.
  if (change && then < today && !before.change && !isFlow(before))
    return { periods: [{ startDate: shiftDay(then, { days: 1 }), endDate: today }] };
  // What is still to come, or left of a month that is over, isn't of the time before, and the latest is of any.
  const unit = unitOf(before.periods[0] ?? {});
  const [held] = than.periods.map(unitOf);
  // A budget is that of a month, also against last year.
  if (held && before.about.includes('budget')) return { periods: [before.periods[0] ?? usualMonth(today)] };
  const span = next.by ?? (next.tell === 'average' ? 'month' : undefined);
  const isOfAnyTime =
    (!next.isPast && (next.tell === 'when' || next.tell === 'often' || next.rest || next.only.includes('due'))) ||
    (next.tell === 'when' && next.order === 'most' && !(isFlow(before) || (before.change && isEmpty(before.than)))) ||
    // One month has no average, and no best one.
    (unit && UNITS.indexOf(unit) <= UNITS.findIndex((each) => each === span)) ||
    // "More than last month?" after a year is asked of this month.
    (unit && held && held !== 'year' && held !== unit);
  const isOfThen = !isOwn(before, next) || (isFlow(before) && isFlow(next));
  return { periods: isOfAnyTime || !isOfThen ? [] : before.periods };
}

/** "Show me" and "what was it?" say nothing new. */
export const saysNothing = (next: Request, today: string) =>
  next.of.length === 0 && !next.all && listParts(next, today).every((part) => part.startsWith('refer '));

/** What has a verb and names its own subject begins anew, and only the time of what is over may be that of before. */
export function beginAnew(before: Request, asked: Request[], today: string): Request[] {
  const isAnew = asked.every(
    ({ isSentence, refer, isAnother, of }) =>
      isSentence && !refer && !isAnother && of.some((name) => rolesOf(name).includes(undefined)),
  );
  return (isAnew ? asked : []).map((next) => ({
    ...next,
    ...(next.isPast && chooseTimes(before, next, today)),
    // "What's Harbor Street Kiosk?" only asks what something was.
    isOfOne: saysNothing({ ...next, of: [] }, today),
  }));
}

/** What is asked now beside what stays of the question before, the likeliest first. */
function listAsked(before: Request, next: Request): Partial<Request>[] {
  const { by, change, of, order, refer, tell, than, periods } = next;
  const asks = ASKED.filter((field) => next[field] !== undefined);
  const asksOnly = (...fields: unknown[]) => asks.every((field) => fields.includes(field));
  const isAverage = before.tell === 'average';
  const all = pick(before, [...ASKED, 'than', 'isYesOrNo', 'isChoice', 'isHow']);
  if (asks.length === 0 && !next.all && isEmpty(than))
    // "And the summer one?" after the latest names it by its time.
    return [refer && periods.length > 0 ? { ...all, ...NO_ORDER } : all];
  // "By how much?", "on what?" and "what was higher?" after a comparison ask for that.
  const isOfParts = asksOnly('by', 'change') && (!by || by === 'anything');
  const isCompared = isComparing(before);
  if (isCompared && isEmpty(next) && isEmpty(than) && (isOfParts || (tell === 'sum' && !next.rest)))
    return [{ ...all, isYesOrNo: next.isYesOrNo, by: by ?? before.by, change: change ?? before.change }];
  // "The highest one" of what was told by month is a month, and "just the top 3" are three of the same.
  if (asks.length > 0 && asksOnly(...PICKED, by === 'payment' && refer && 'by')) {
    if (isCompared && before.periods.length > 1) return [{ ...all, order, isChoice: true }];
    // Of the bills "a month", one is the largest, and of the months one was.
    return [
      {
        by: (isAverage && !next.isPast ? undefined : before.by) ?? 'payment',
        order: order ?? before.order,
        share: before.share,
      },
    ];
  }
  const isOfNow = isEmpty(than) && of.length === 0 && !periods[0]?.since;
  if (isAverage && change) return [isOfNow ? { change: undefined, against: 'usual' } : {}];
  // A rate stays one "on average".
  if (tell === 'average' && /^(?:rate|limit|available|used|minimum)$/.test(before.tell ?? '')) return [all];
  // "How much of that is the car?"
  if (tell === 'sum' && before.tell === 'minimum') return [all];
  if (order || of.length > 1) return [{}];
  // "Where?" is asked once, and so is "did it arrive?"
  const staying = {
    rest: next.rest ?? before.rest,
    share: next.share ?? before.share,
    // "What percent is that?" is asked of a gain as well.
    change: change ?? (next.share && before.change),
    tell: tell ?? (before.tell === 'paid' || before.tell === 'when' ? undefined : before.tell),
    by: by ?? UNITS.find((unit) => unit === before.by),
    // "For 6 months"
    count: next.count ?? (before.order ? undefined : before.count),
  };
  return isComparing(next) ? [staying] : [staying, {}];
}

/** The names that a question may be about, the likeliest first. */
function listNames(before: Request, next: Request) {
  const { about, of, refer, isMine } = next;
  // "Where are we over?" is asked of all budgets, and "anything left to pay?" of all bills. An account has a balance of its
  // own, whoever has others.
  const isAccount = !isFlow(before) && of.some(({ kinds = [] }) => kinds.join() === 'account');
  const isOfAll = isAccount || (next.by && (next.rest === 'over' || hasSubject(next)));
  // What is left once it is paid is asked of what pays it as well.
  const toPay = before.of.map((name) => ({ ...name, lead: 'pay' }));
  if (next.only.includes('afterwards') && of.length > 0) return [[...toPay, ...of], of];
  // "Which shop do we go to most?" isn't asked of one.
  const told = next.order ? before.of.filter(({ kinds = [] }) => !kinds.some((kind) => kind === next.by)) : before.of;
  const staying = isOfAll ? of : replaceNames(told, of, isMine && !next.share);
  if (!isOwn(before, next) || (refer && of.length === 0)) return [staying];
  // One with a measure of its own keeps them among what one earns, spends and saves.
  // "What did we pay?" after a holding is asked of that.
  const isOfCost = before.about.includes('holdings') && isEmpty(next) && isFlow(next) && next.only.length === 0;
  const isOfSame = about.length === 0 || about.includes('withdrawals') || (isFlow(before) && isFlow(next)) || isOfCost;
  return isOfSame ? [staying, replaceNames(before.of.filter(isAside), of, isMine), of] : [of, staying];
}

/** The question before with what is said now in the place of what was: "And in May?", "By month", "Without the gym" */
function layOver(before: Request, next: Request, today: string): Request[] {
  const { about, of, only, refer, isAnother } = next;
  const isPaid = next.tell === 'paid' && refer !== undefined;
  const isOfMore = refer === 'others' || (refer === 'both' && !next.all && before.of.length < 2);
  // "Is it paid?" is asked of something that one pays, and how much more that is a year isn't known.
  const isOfNothing = isPaid
    ? before.of.length === 0 && !hasSubject(before)
    : refer && next.change && next.tell === 'average' && next.by !== 'payment';
  if (isOfMore || isOfNothing) return [];
  // What lies behind the answer are the payments, and behind what is left of a budget or on a loan what was spent.
  const isOfRest =
    before.of.length > 0 && before.about.some((each) => !['payments', 'spending', 'income'].includes(each));
  const isOfParts = isOfRest && next.by === 'anything';
  if (saysNothing(isOfParts ? { ...next, by: undefined } : next, today)) {
    const by = next.by ?? 'payment';
    const payments: Request = { ...before, ...NO_ORDER, by, tell: undefined, change: undefined };
    const guess: Request = { ...payments, periods: listShown(before, today), isGuess: true };
    return [isOfRest ? { ...guess, about: ['spending'], rest: undefined } : guess, payments];
  }
  // What one earns is paid by others.
  const isOpen = about.length === 0 || (isPaid && before.about.join() === 'income');
  const isNew = isOwn(before, next);
  const isOfSame = isNew ? isAnother && isFlow(before) && isFlow(next) : isOpen;
  // "At Greenleaf" is a part of what was asked before, if there is any.
  const isPart = !isNew && of.length > 0 && before.of.length > 0 && !isAnother && !refer;
  return (isOfSame ? listAsked(before, next) : [{}]).flatMap((asked) => {
    const request: Request = {
      ...next,
      ...(isOpen && {
        all: next.all ?? before.all,
        // A laptop's price isn't that of a bike.
        limits: next.limits ?? (before.about.includes('means') && isAnother && of[0] ? undefined : before.limits),
        // "And with 200?" after 100 a month is of each month as well.
        ...(before.pace &&
          !next.pace && {
            limits: before.limits,
            pace: { ...before.pace, limits: next.limits ?? before.pace.limits },
          }),
      }),
      ...asked,
      about: isOpen && !isNew ? before.about : about,
      only: uniq([...(isNew ? [] : before.only), ...only]),
      except: [...before.except, ...next.except],
      ...chooseTimes(before, next, today),
      beside: undefined,
    };
    return [
      ...(isPart ? [{ ...request, of: [...before.of, ...of], isGuess: true }] : []),
      ...listNames(before, next).flatMap((names) => [
        { ...request, of: names },
        // Another measure may know it: "How much was travel?" after what was saved, what is left "per day" of a budget.
        ...(isOpen && (isFlow(before) || !(next.share ?? isComparing(next))) && (names.length > 0 || request.rest)
          ? [{ ...request, of: names, about: [], only, isGuess: true }]
          : []),
      ]),
    ];
  });
}

/** What a question asks after others: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(told: Request[], asked: Request, today: string): Request[] {
  const { change, isChoice } = asked;
  // "Which one is higher?" asks for the most.
  const isRanked =
    isChoice &&
    !asked.isYesOrNo &&
    !asked.order &&
    (asked.by ?? asked.refer) &&
    asked.by !== 'anything' &&
    isEmpty(asked.than) &&
    hasDirection(asked);
  const order = asked.order ?? (isRanked && change ? RANKS[change] : undefined);
  const next: Request = { ...asked, order, change: isRanked ? undefined : change };
  // What is picked is one of several, and not of the one that was told of since.
  const isOfTime = next.periods.length > 0 && !next.isSentence && next.of.length === 0;
  const before =
    ((order ?? next.place ?? isOfTime) && told.findLast((each) => !each.isOfOne || each.order)) || told.at(-1);
  if (!before) return [];
  // "Since when?" after "did it go up?" Of debts, the day on which they end is known.
  const isBare = isEmpty(next) && next.about.length + next.only.length === 0;
  const isOfChange = before.change && next.tell === 'when' && order !== 'most' && isBare;
  if (isOfChange)
    return isFlow(before)
      ? [{ ...before, periods: [], than: { of: [], periods: [] }, by: undefined, tell: 'when' }]
      : [];
  const rank = before.order ?? (before.tell === 'when' && !before.isPast ? 'next' : undefined);
  // "The next one" of the largest is the second, and after the latest it is one that is still to come.
  const isNext = order === 'previous' || (rank && (next.refer === 'others' || (order === 'next' && rank !== 'latest')));
  if (isNext && isEmpty(next) && !isOwn(before, next)) {
    const [period] = before.periods;
    // Without an order, it is the month before, or the last payment but one.
    if (!rank && period?.startDate) return [{ ...before, periods: [findBefore(period)] }];
    const ranked: Partial<Request> = rank ? { order: rank } : { order: 'latest', by: 'payment' };
    return [{ ...before, ...ranked, tell: undefined, count: undefined, place: (before.place ?? 1) + 1 }];
  }
  // What is left of what one earns is what was saved, and that of a limit can still be spent.
  const isOfIncome = isFlow(before) && told.slice(-2).some(({ about }) => about.join() === 'income');
  if (next.rest === 'left' && isEmpty(next) && next.about.length === 0 && (isOfIncome || before.tell === 'limit'))
    return [{ ...before, ...(isOfIncome ? { about: ['saving'] } : { tell: 'available' }) }];
  return layOver(before, next, today);
}
