import { toWords } from '../tools/names.ts';
import type { AskedName } from './findNames.ts';
import type { NameIndex } from './nameIndex.ts';
import { shiftBack } from './periods.ts';
import type { Request, Sayings } from './request.ts';

const FLOWS: Sayings['about'][] = ['payments', 'spending', 'income', 'saving'];
const isFlow = ({ about, tell }: Request) => about.every((each) => FLOWS.includes(each)) && tell !== 'held';

/** "Coffee Shops" says more closely what "coffee" was. */
const isMoreExact = (name: string, than: string) => {
  const words = toWords(name);
  return toWords(than).every((word) => words.includes(word));
};

/** What was named, with what is named now in its place: "And Sam?" after a question about groceries asks for his part. */
function replaceNames(before: AskedName[], now: AskedName[], names: NameIndex) {
  const findCloser = ({ text }: AskedName) => now.find((name) => isMoreExact(name.text, text));
  if (before.some(findCloser)) return before.map((name) => ({ ...name, text: findCloser(name)?.text ?? name.text }));
  const isReplaced = (name: AskedName) => now.some(({ text }) => names.isMember(text) === names.isMember(name.text));
  return [...before.filter((name) => !isReplaced(name)), ...now];
}

/** What is asked of a thing. One such word takes the place of all that were asked before. */
const ASKED = ['tell', 'rest', 'by', 'order', 'place', 'count', 'change', 'against', 'share'] as const;

/** "Which was higher?", "Which year was more?" */
const isBare = ({ of, periods, than, tell, order }: Request) =>
  of.length + periods.length + than.of.length + than.periods.length === 0 && !(tell ?? order);

/** "And in May?" */
const isOfPeriod = ({ periods, about, change }: Request) => periods.length > 0 && about.length === 0 && !change;

/** What a question asks after another one: "And in May?", "Where?", "Is that over budget?" */
export function continueRequest(before: Request, next: Request, names: NameIndex): Request[] {
  const { of, except, than, refer, earlier } = next;
  const [last] = before.periods;
  // Which one was the largest stood in the answer, and isn't known here.
  const isOfOne = before.order === 'most' || before.order === 'least';
  if (refer && of.length === 0 && isOfOne && !next.order) return [];
  // Of several names or periods, it isn't said which one this is about.
  const isOpen = next.share ? before.of.length > 1 : isOfPeriod(next) && before.than.periods.length > 0;
  if (of.length === 0 && isOpen) return [];
  const periods = earlier && last ? [shiftBack(last, earlier)] : next.periods;
  // "Which was higher?" chooses between the two that were told of.
  const isChoice = next.change !== undefined && isBare(next) && before.replaced !== undefined;
  const isAhead = next.order === 'next' || (next.tell === 'when' && !next.isPast && !before.isPast);
  const isOwn = next.about.length > 0 || next.tell === 'held' || next.rest !== undefined;
  const keepsPeriod = !isAhead && (refer !== undefined || !isOwn || (isFlow(before) && isFlow(next)));
  const kept = {
    // Of two periods that were compared, the first is what it was about.
    periods: periods.length > 0 || !keepsPeriod ? periods : before.change ? before.periods.slice(0, 1) : before.periods,
    replaced: periods.length > 0 ? last : undefined,
    isPast: next.isPast || before.isPast,
  };
  const isAsked = ASKED.some((field) => next[field] !== undefined && next[field] !== 'sum');
  // "Just the top 3" are three of the same.
  const isOfOrder = (next.count ?? next.order) !== undefined && !(next.by ?? next.tell ?? next.change ?? next.share);
  const hasThan = than.of.length + than.periods.length > 0;
  const fragment = {
    ...before,
    ...(isAsked || hasThan ? Object.fromEntries(ASKED.map((field) => [field, next[field]])) : {}),
    ...kept,
    tell: next.tell ?? (isAsked || hasThan ? undefined : before.tell),
    by: isChoice || isOfOrder ? before.by : isAsked || hasThan ? next.by : before.by,
    than:
      isChoice && before.replaced ? { of: [], periods: [before.replaced] } : isAsked || hasThan ? than : before.than,
    of: replaceNames(before.of, of, names),
    except: except.length > 0 ? except : before.except,
    only: next.only.length > 0 ? next.only : before.only,
    limits: next.limits ?? before.limits,
  };
  if (!isOwn) return [fragment];
  // "What did we buy?" may be about what was told before, or about everything.
  const isSaidBefore = next.periods.length === 0 && of.every(({ text }) => names.isMember(text));
  const keepsNames = refer !== undefined || (isSaidBefore && (next.rest || (isFlow(before) && isFlow(next))));
  const anew = { ...next, ...kept };
  // "It" has to stand for something, and "monthly payment?" after a loan is about that.
  const isOfPayments = next.about.length > 0 && next.about.every((each) => each === 'payments') && before.of.length > 0;
  if ((refer === 'back' || (isOfPayments && of.length === 0)) && !(isFlow(before) && isFlow(next))) {
    return of.length + before.of.length > 0
      ? [{ ...anew, of: replaceNames(before.of, of, names), refer: undefined }]
      : [];
  }
  return keepsNames ? [{ ...anew, of: replaceNames(before.of, of, names), refer: undefined }, anew] : [anew];
}
