import { uniq, uniqBy } from 'es-toolkit';
import { toWords } from '../tools/names.ts';
import type { AskedName } from './findNames.ts';
import type { NameIndex } from './nameIndex.ts';
import { shiftTo } from './periods.ts';
import type { Request, Sayings } from './request.ts';

const FLOWS: Sayings['about'][] = ['payments', 'spending', 'income', 'saving'];
const isFlow = ({ about, tell }: Request) => about.every((each) => FLOWS.includes(each)) && tell !== 'held';

/** "Coffee Shops" says more closely what "coffee" was. */
const isMoreExact = (name: string, than: string) => {
  const words = toWords(name);
  return toWords(than).every((word) => words.includes(word));
};

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
export function replaceNames(before: AskedName[], now: AskedName[], names: NameIndex) {
  const findCloser = ({ text }: AskedName) => now.find((name) => isMoreExact(name.text, text));
  if (before.some(findCloser)) return before.map((name) => ({ ...name, text: findCloser(name)?.text ?? name.text }));
  const isReplaced = (name: AskedName) => now.some(({ text }) => names.isMember(text) === names.isMember(name.text));
  return [...before.filter((name) => !isReplaced(name)), ...now];
}

/** What is asked of a thing. One such word takes the place of all that were asked before. */
const ASKED = ['tell', 'rest', 'by', 'order', 'place', 'count', 'change', 'against', 'share'] as const;
export const NO_ORDER = { order: undefined, place: undefined, count: undefined };

const isEmpty = ({ of, periods }: Pick<Request, 'of' | 'periods'>) => of.length + periods.length === 0;

/** Both that were told of last, as one sum or held against each other: "Together?", "Who spent more?" */
function joinLast({ replaced, ...before }: Request, next: Request): Request | undefined {
  const isOfBoth = next.refer === 'both' || next.all !== undefined;
  // "How much is it up?" is about the last one alone.
  const isOfOne = next.change && next.change !== 'any' && next.tell === 'sum' && next.refer !== 'both';
  // "The difference" between now and the time that was asked for after it.
  const isOfNow = next.change && isEmpty(next) && replaced?.periods.length === 0 && before.periods.length > 0;
  if (isOfNow) return { ...before, change: next.change, periods: [], than: { of: [], periods: before.periods } };
  if (
    !replaced ||
    isOfOne ||
    next.only.length > 0 ||
    !isEmpty(next) ||
    !isEmpty(next.than) ||
    next.order ||
    !(isOfBoth || next.change)
  )
    return undefined;
  const others = {
    of: replaced.of.filter(({ text }) => before.of.every((name) => name.text !== text)),
    periods: replaced.periods.filter((period) => !before.periods.includes(period)),
  };
  if (isEmpty(others)) return undefined;
  if (next.change) return { ...before, change: next.change, than: others };
  const listed = others.of.map((name) => ({ ...name, isListed: true }));
  return { ...before, of: [...before.of, ...listed], periods: [...others.periods, ...before.periods] };
}

/** What a question asks after another one: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(before: Request, asked: Request, names: NameIndex): Request[] {
  const joined = joinLast(before, asked);
  if (joined) return [joined];
  const isRanked =
    asked.isChoice && !asked.order && isEmpty(asked.than) && (asked.change === 'more' || asked.change === 'less');
  const next: Request = isRanked
    ? { ...asked, change: undefined, order: asked.change === 'more' ? 'most' : 'least' }
    : asked;
  const { of, except, than, refer, beside } = next;
  const [last] = before.periods;
  // Which one was the largest stood in an answer that named none.
  const isOfOne = before.order === 'most' || before.order === 'least';
  if (refer && of.length === 0 && isOfOne && !(next.order ?? next.place)) return [];
  // "In percent" is that of the part. Of several names, it isn't said which one this is a share of.
  if (of.length === 0 && next.share && before.isPart)
    return [{ ...before, share: next.share, of: before.of.slice(-1), whole: before.of.slice(0, -1) }];
  // Neither is it said what a change is a share of.
  if (of.length === 0 && next.share && (before.of.length > 1 || before.change)) return [];
  const periods = beside && last ? [shiftTo(last, beside)] : next.periods;
  const isAhead = next.order === 'next' || (next.tell === 'when' && !next.isPast && !before.isPast);
  const isOwn = next.about.length > 0 || next.tell === 'held' || next.rest !== undefined;
  const isOfNow = next.about.includes('balances');
  const isOfBudget = next.about.includes('budget') && before.about.includes('budget');
  const keepsPeriod =
    !isAhead && (isOfBudget || (refer !== undefined && !isOfNow) || !isOwn || (isFlow(before) && isFlow(next)));
  const kept = {
    // Of two periods that were compared, the first is what it was about.
    periods: periods.length > 0 || !keepsPeriod ? periods : before.change ? before.periods.slice(0, 1) : before.periods,
    replaced: {
      of: [...(next.about.length > 0 ? [] : (before.replaced?.of ?? [])), ...before.of],
      periods: uniqBy(
        [...(next.about.length > 0 ? [] : (before.replaced?.periods ?? [])), ...before.periods],
        ({ startDate }) => startDate,
      ),
    },
    isPast: next.isPast || (before.isPast && !isAhead),
  };
  const isOfSum =
    next.tell === 'sum' &&
    next.all &&
    (before.tell === 'when' || before.order === 'first' || before.order === 'latest');
  const isAsked = isOfSum || ASKED.some((field) => next[field] !== undefined && next[field] !== 'sum');
  // "Just the top 3" are three of the same.
  const isOfOrder =
    (next.count ?? next.order ?? next.place) !== undefined && !(next.by ?? next.tell ?? next.change ?? next.share);
  const hasThan = !isEmpty(than);
  const fragment = {
    ...before,
    ...(isAsked || hasThan ? Object.fromEntries(ASKED.map((field) => [field, next[field]])) : {}),
    ...kept,
    all: next.all ?? before.all,
    tell: next.tell ?? (isAsked || hasThan ? undefined : before.tell),
    order: next.order ?? (next.place || !isAsked ? before.order : undefined),
    by: isOfOrder ? before.by : isAsked || hasThan ? next.by : before.by,
    than: isAsked || hasThan ? than : before.than,
    of: replaceNames(before.of, of, names),
    except:
      next.isAnother || except.length === 0
        ? [...before.except, ...except.map((name) => ({ ...name, isListed: true }))]
        : except,
    // "More than on weekdays?"
    only: next.only.length > 0 ? [...(next.change ? before.only : []), ...next.only] : before.only,
    limits: next.limits ?? before.limits,
  };
  // "And a year ago?" after a comparison is another time to compare with.
  if (!isOwn && before.than.periods.length > 0 && periods.length > 0 && !isAsked && !hasThan && of.length === 0)
    return [{ ...before, than: { ...before.than, periods } }];
  if (
    !isOwn &&
    of.length > 0 &&
    of.every(({ text }) => !names.isMember(text)) &&
    !next.isAnother &&
    before.of.length > 0
  )
    return [{ ...fragment, of: [...before.of, ...of], isPart: true }, fragment];
  if (!isOwn) return [fragment];
  // "What did we buy?" may be about what was told before, or about everything.
  const isSaidBefore = next.periods.length === 0 && of.every(({ text }) => names.isMember(text));
  // What was planned for groceries can be spent on them.
  const isOfSame = next.about.every((each) => before.about.includes(each)) || before.about.includes('budget');
  const keepsNames =
    refer !== undefined || (isSaidBefore && (next.rest || isOfSame || (isFlow(before) && isFlow(next))));
  // "Which are paid?" after bills is about those.
  const isOfBills = before.only.includes('bills') && next.about.every((each) => each === 'payments') && of.length === 0;
  const anew = { ...next, ...kept, only: isOfBills ? uniq([...before.only, ...next.only]) : next.only };
  // "It" has to stand for something, and "monthly payment?" after a loan is about that.
  const isOfPayments = next.about.length > 0 && next.about.every((each) => each === 'payments') && before.of.length > 0;
  if ((refer === 'back' || (isOfPayments && of.length === 0)) && !(isFlow(before) && isFlow(next))) {
    return of.length + before.of.length > 0
      ? [{ ...anew, of: replaceNames(before.of, of, names), refer: undefined }]
      : [];
  }
  if (!keepsNames) return [anew];
  // "What did we pay for them?" is never about everything.
  const named = { ...anew, of: replaceNames(before.of, of, names), refer: undefined };
  return refer && before.of.length > 0 ? [named] : [named, anew];
}
