import { uniq, uniqBy } from 'es-toolkit';
import type { NameKind } from '../tools/lookUpName.ts';
import { toWords } from '../tools/names.ts';
import type { AskedName } from './findNames.ts';
import { findCurrent, lastDays, parse, RECENT_DAYS, shiftTo, unitOf, whole } from './periods.ts';
import type { Request, Sayings } from './request.ts';

const FLOWS: Sayings['about'][] = ['payments', 'spending', 'income', 'saving'];
const isFlow = ({ about, tell }: Request) => about.every((each) => FLOWS.includes(each)) && tell !== 'held';

/** "Coffee Shops" says more closely what "coffee" was. */
const isMoreExact = (name: string, than: string) => {
  const words = toWords(name);
  return toWords(than).every((word) => words.includes(word));
};

/** Whose money it is, and what it is paid with, stay when something else is bought with it. */
const ROLES: Partial<Record<NameKind, string>> = {
  member: 'member',
  business: 'business',
  account: 'account',
  accountType: 'account',
};
const rolesOf = ({ kinds = [] }: AskedName) => (kinds.length > 0 ? kinds.map((kind) => ROLES[kind]) : [undefined]);

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
export function replaceNames(before: AskedName[], now: AskedName[]) {
  const findCloser = ({ text }: AskedName) => now.find((name) => isMoreExact(name.text, text));
  if (before.some(findCloser)) return before.map((name) => ({ ...name, text: findCloser(name)?.text ?? name.text }));
  const roles = now.flatMap(rolesOf);
  return [...before.filter((name) => !rolesOf(name).some((role) => roles.includes(role))), ...now];
}

const isAside = (name: AskedName) => rolesOf(name).some((role) => role !== undefined);

export const isOfMember = ({ kinds = [] }: AskedName) => kinds.includes('member');

/** What is asked of a thing. One such word takes the place of all that were asked before. */
const ASKED = ['tell', 'rest', 'by', 'order', 'place', 'count', 'change', 'against', 'share'] as const;
export const NO_ORDER = { order: undefined, place: undefined, count: undefined };

const isEmpty = ({ of, periods }: Pick<Request, 'of' | 'periods'>) => of.length + periods.length === 0;

const RANKS: Request['order'][] = ['most', 'least', 'worst', 'best'];

/** Both that were told of last, as one sum or held against each other: "Together?", "Who spent more?" */
function joinLast({ replaced, ...before }: Request, next: Request): Request | undefined {
  const { change, refer, all, tell, order } = next;
  if (
    !isEmpty(next) ||
    !isEmpty(next.than) ||
    next.only.length > 0 ||
    (order && (!RANKS.includes(order) || next.by !== undefined || change !== undefined || before.order !== undefined))
  )
    return undefined;
  // "The difference" between now and the time that was asked for after it.
  const isOfNow = replaced?.periods.length === 0 && before.periods.length > 0;
  if (change && isOfNow) return { ...before, change, periods: [], than: { of: [], periods: before.periods } };
  // "How much is it up?" is about the last one alone.
  const isOfOne = change && change !== 'any' && tell === 'sum' && refer !== 'both';
  if (!replaced || isOfOne || !(change ?? all ?? order ?? refer === 'both')) return undefined;
  const others = {
    of: replaced.of.filter(({ text }) => before.of.every((name) => name.text !== text)),
    periods: replaced.periods.filter((period) => !before.periods.includes(period)),
  };
  if (isEmpty(others)) return undefined;
  if (change) return { ...before, change, than: others };
  const listed = others.of.map((name) => ({ ...name, isListed: true }));
  const both = { ...before, of: [...before.of, ...listed], periods: [...others.periods, ...before.periods] };
  // "Which one is the worst?" Of what is left, that is the least.
  const isLeast = order === 'least' || order === (before.rest ? 'worst' : 'best');
  return order ? { ...both, order: isLeast ? 'least' : 'most', isChoice: true } : both;
}

const SUBJECTS: Request['only'] = ['unreviewed', 'due', 'unpaid', 'bills', 'updated', 'covered'];
/** "Due" says by itself what a question is about. */
export const hasSubject = ({ only }: Pick<Request, 'only'>) => only.some((each) => SUBJECTS.includes(each));

/** What a question says by itself, so that it doesn't go on with the one before. */
const isOwn = ({ about, tell, rest, only }: Request) =>
  about.length > 0 || tell === 'held' || rest !== undefined || hasSubject({ only });

/** What comes next isn't of the time that was asked for before, and "when were we last there?" leaves it open. */
const isAhead = (before: Request, { order, tell, isPast }: Request) =>
  order === 'next' || (tell === 'when' && ((!isPast && !before.isPast) || order === 'latest' || order === 'first'));

function choosePeriods(before: Request, next: Request, today: string) {
  const [last] = before.periods;
  const [now] = next.periods;
  if (next.beside === 'now') return isFlow(before) && last ? [findCurrent(last, today) ?? last] : [];
  const shown = last ?? (isFlow(before) ? lastDays(today, RECENT_DAYS) : undefined);
  if (next.beside && shown) return [shiftTo(shown, next.beside)];
  // "And last year?" after Christmas is about that day.
  if (now && last && unitOf(last) === 'day' && unitOf(now) === 'year') return [shiftTo(last, 'year before')];
  // What is planned is of this month, and so is what was spent of it.
  if (!now && !last && before.about.includes('budget') && isFlow(next)) return [whole(parse(today), 'month')];
  const areSame = (isFlow(before) && isFlow(next)) || [before, next].every(({ about }) => about.includes('budget'));
  const isOfThen = next.refer !== undefined && !next.about.includes('balances');
  if (now || isAhead(before, next) || !(areSame || isOfThen || !isOwn(next))) return next.periods;
  // Of two periods that were compared, the first is what it was about.
  return before.change ? before.periods.slice(0, 1) : before.periods;
}

/** All that has been told since the chat came to speak of something. */
function listTold({ replaced, of, periods }: Request, next: Request): Request['replaced'] {
  const earlier = next.about.length > 0 ? undefined : replaced;
  return {
    of: [...(earlier?.of ?? []), ...of],
    periods: uniqBy([...(earlier?.periods ?? []), ...periods], ({ startDate }) => startDate),
  };
}

function chooseBy(before: Request, next: Request, isAsked: boolean) {
  // "The most expensive" of those over $40 is a payment.
  if (next.order && before.limits && !(next.by ?? before.by)) return 'payment';
  if (isAsked) return next.by;
  // "And Sam?" after what each of both spent is about one.
  return next.of.some(({ kinds = [] }) => kinds.some((kind) => kind === before.by)) ? undefined : before.by;
}

/** The question before with what is said now in the place of what was: "And in May?", "By month", "Without the gym" */
function goOn(before: Request, next: Request, kept: Partial<Request>): Request[] {
  const { of, except, than } = next;
  const isAsked =
    ASKED.some((field) => next[field] !== undefined && next[field] !== 'sum') ||
    next.all !== undefined ||
    !isEmpty(than) ||
    // "How much this year?" no longer asks for the last time.
    (next.tell === 'sum' && next.periods.length > 0);
  // "And a year ago?" after a comparison is another time to compare with.
  if (before.than.periods.length > 0 && next.periods.length > 0 && !isAsked && of.length === 0)
    return [{ ...before, than: { ...before.than, periods: next.periods } }];
  // "Just the top 3" are three of the same.
  const isOfOrder =
    (next.count ?? next.order ?? next.place) !== undefined &&
    !(next.tell ?? next.change ?? next.share) &&
    // "The highest one" of what was told by month is a month.
    (!next.by || (next.by === 'payment' && next.refer !== undefined && before.by !== undefined));
  const request: Request = {
    ...before,
    // What one owns are balances.
    about: before.tell === 'held' && isEmpty(before) && before.about.length === 0 ? ['balances'] : before.about,
    ...(isAsked ? { ...Object.fromEntries(ASKED.map((field) => [field, next[field]])), than } : {}),
    ...kept,
    isGuess: undefined,
    all: next.all ?? before.all,
    tell: next.tell ?? (isAsked ? undefined : before.tell),
    order: next.order ?? (next.place || !isAsked || next.tell === 'when' ? before.order : undefined),
    by: chooseBy(before, next, isAsked && !isOfOrder),
    of: replaceNames(before.of, of),
    except:
      next.isAnother || except.length === 0
        ? [...before.except, ...except.map((name) => ({ ...name, isListed: true }))]
        : except,
    // "More than on weekdays?"
    only: next.only.length > 0 ? [...(next.change ? before.only : []), ...next.only] : before.only,
    // "What about one for 600?"
    limits:
      next.limits ??
      (next.count && before.about.includes('means') ? { min: next.count, max: next.count } : before.limits),
  };
  // "At Greenleaf" is a part of what was asked before, if there is any.
  const isPart = of.length > 0 && before.of.length > 0 && !next.isAnother && !of.every(isOfMember);
  // "How much was travel?" after what was saved is still about that time.
  const others = of.length > 0 && isFlow(before) && before.about.length > 0 ? [{ ...request, about: [] }] : [];
  return [...(isPart ? [{ ...request, of: [...before.of, ...of], isPart, isGuess: true }] : []), request, ...others];
}

/** A question with a subject of its own, about what was named before if it points there or asks for more of the same. */
function beginAnew(before: Request, next: Request, kept: Partial<Request>): Request[] {
  const { about, of, refer } = next;
  const isOfPayments = about.length > 0 && about.every((each) => each === 'payments');
  // "Which are paid?" after bills is about those.
  const isOfBills = before.only.includes('bills') && about.every((each) => each === 'payments') && of.length === 0;
  // "Is more coming?" after an income asks for more of that.
  const isOfIncome = about.length === 0 && next.only.includes('due') && before.about.includes('income');
  const anew: Request = {
    ...next,
    ...kept,
    about: isOfIncome ? ['income'] : about,
    only: isOfBills ? uniq([...before.only, ...next.only]) : next.only,
  };
  // "What do I owe?" isn't about Sam any more.
  const staying = next.isMine ? before.of.filter((name) => !isOfMember(name)) : before.of;
  const named = { ...anew, of: replaceNames(staying, of), refer: undefined };
  const areFlows = isFlow(before) && isFlow(next);
  // "It" has to stand for something, and "monthly payment?" after a loan is about that.
  if (!areFlows && (refer === 'back' || (isOfPayments && of.length === 0 && before.of.length > 0)))
    return named.of.length > 0 ? [named] : [];
  // Nobody is due.
  if (refer && hasSubject(next) && before.of.length > 0 && named.of.every(isOfMember)) return [];
  if (refer) return before.of.length > 0 ? [named] : [named, anew];
  // What the studio spent on software has no part in what it earned.
  const ofSomebody = { ...named, of: replaceNames(staying.filter(isAside), of) };
  // What was planned for groceries can be spent on them.
  const isOfSame =
    areFlows ||
    next.rest !== undefined ||
    about.every((each) => before.about.includes(each)) ||
    before.about.includes('budget');
  // "Where did we overspend?" is about all of it.
  return isOfSame && !(next.rest && next.by) && next.periods.length === 0 && of.every(isOfMember)
    ? [named, ofSomebody, anew]
    : [anew];
}

/** What a question asks after another one: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(before: Request, asked: Request, today: string): Request[] {
  const joined = joinLast(before, asked);
  if (joined) return [joined];
  const isRanked =
    asked.isChoice && !asked.order && isEmpty(asked.than) && (asked.change === 'more' || asked.change === 'less');
  const next: Request = isRanked
    ? { ...asked, change: undefined, order: asked.change === 'more' ? 'most' : 'least' }
    : asked;
  // "The next one" of the largest is the second, and "the one before" the last is the last but one.
  const order = before.tell === 'paid' ? 'latest' : before.order;
  const isNext =
    next.order === 'previous' ||
    (next.order === 'next' && order !== 'latest' && next.about.length + next.only.length === 0);
  // Of the last five, nobody can tell the largest.
  if (before.count && order === 'latest' && next.order && !isNext && isEmpty(next)) return [];
  if (isNext && isEmpty(next) && order && order !== 'next')
    return [{ ...before, tell: undefined, order, place: (before.place ?? 1) + 1, count: undefined }];
  if (next.of.length === 0) {
    // "In percent" is that of the part. Of several names or a change, it isn't said what this is a share of.
    if (next.share && before.isPart)
      return [{ ...before, share: next.share, of: before.of.slice(-1), whole: before.of.slice(0, -1) }];
    if (next.share && (before.of.length > 1 || before.change)) return [];
  }
  const kept = {
    periods: choosePeriods(before, next, today),
    replaced: listTold(before, next),
    isPast: next.isPast || (before.isPast && !isAhead(before, next)),
  };
  return isOwn(next) ? beginAnew(before, next, kept) : goOn(before, next, kept);
}
