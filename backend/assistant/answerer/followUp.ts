import { toWords } from '../tools/names.ts';
import { toUnit } from './calendarWords.ts';
import type { NameIndex } from './nameIndex.ts';
import { parse, type Item, type Question } from './parse.ts';
import { shiftBack } from './periods.ts';
import { isAbout } from './subject.ts';
import { subjects } from './subjects/subjects.ts';

/** "Coffee Shops" says more closely what "coffee" was. */
const isMoreExact = (name: string, than: string) => {
  const words = toWords(name);
  return toWords(than).every((word) => words.includes(word));
};

/** "When?" after "Did we pay the water bill?" asks for a day that is over. */
const lookBack = (item: Item, { isPast }: Question): Item =>
  isPast && item.kind === 'meaning' && item.meaning === 'when' ? { ...item, meaning: 'whenWas' } : item;

/** "The month before" as the period that it means. */
function countBack(item: Item, before: Item[]): Item {
  if (item.kind !== 'meaning' || item.meaning !== 'earlier') return item;
  const last = before.findLast(({ kind }) => kind === 'period');
  const unit = toUnit(item.text.toLowerCase().split(' ').at(-2));
  return last?.kind === 'period' && unit ? { ...item, kind: 'period', period: shiftBack(last.period, unit) } : item;
}

const isOf = (item: Item, meanings: RegExp) => item.kind === 'meaning' && meanings.test(item.meaning);

/** "How much is left?" after a question about groceries. */
const isOfRest = ({ items }: Question) =>
  items.some((item) => isOf(item, /^remaining$/)) &&
  items.every((item) => isOf(item, /^(?:remaining|howMuch|have|spending)$/));

/** "Which was higher?" */
const isBareComparison = ({ items }: Question) =>
  items.length > 0 && items.every((item) => isOf(item, /^(?:more|less|difference|compare)$/));

const isMonthly = (item: Item) => item.kind === 'meaning' && ['byMonth', 'average'].includes(item.meaning);

/** Lays what is new over what was asked before. */
function merge(before: Question, next: Question, hasOwnSubject: boolean, names: NameIndex): Question {
  const replaced = isBareComparison(next) && before.replacedPeriod ? [before.replacedPeriod] : [];
  const isHeldAgainst = next.refersBack && next.items.some((item) => isOf(item, /^(?:more|less|compare)$/));
  const items = next.items
    .map((item) => lookBack(countBack(item, before.items), before))
    // "Is that more than groceries?" names the other side.
    .map((item) => (item.kind === 'name' && isHeldAgainst ? { ...item, isListed: true } : item));
  const has = (kind: Item['kind']) => items.some((item) => item.kind === kind);
  const isSplit = (item: Item) => item.kind === 'meaning' && /^by[A-Z]|^where$/.test(item.meaning);
  const isCompared = items.some((item) => item.kind === 'meaning' && item.meaning === 'compare');
  // "Without Bulk Barrel" leaves what it was about.
  const named = items.filter((item) => item.kind === 'name' && !item.isExcepted);
  const isReplaced = (item: Item) => {
    if (item.kind === 'meaning') return (isSplit(item) && items.some(isSplit)) || (isCompared && isMonthly(item));
    if (item.kind === 'period') return has('period') && !isCompared;
    if (item.kind !== 'name') return has(item.kind);
    // "And Sam?" after a question about groceries asks for his part.
    const alike = named.filter(({ text }) => names.isMember(text) === names.isMember(item.text));
    if (alike.length === 0) return false;
    const closer = before.items.filter(
      (each) => each.kind === 'name' && alike.some((name) => isMoreExact(name.text, each.text)),
    );
    // "Is that more than groceries?" adds to what was said.
    return (closer.length === 0 && (!next.refersBack || Boolean(next.isLeftOpen))) || closer.includes(item);
  };
  // Of two periods that were compared, the first is what it was about.
  const firstPeriod = before.items.find(({ kind }) => kind === 'period');
  const isKept = (item: Item) => !hasOwnSubject || item === firstPeriod || (next.refersBack && item.kind === 'name');
  // What comes next lies beyond the period that was told of.
  const isAhead = hasOwnSubject && items.some((item) => isOf(item, /^(?:next|when|upcoming)$/));
  const kept = before.items.filter((item) => !isReplaced(item) && isKept(item) && !(isAhead && item.kind === 'period'));
  // Words of two questions are never neighbours.
  const shift = 1 + Math.max(0, ...before.items.map(({ to }) => to));
  return {
    items: [...replaced, ...kept, ...items.map((item) => ({ ...item, from: item.from + shift, to: item.to + shift }))],
    isFollowUp: true,
    isPast: next.isPast,
    replacedPeriod: has('period') && !isCompared && !hasOwnSubject ? firstPeriod : undefined,
  };
}

const MAX_FRAGMENT_WORDS = 3;

/** "Without Bulk Barrel" */
const isException = ({ items }: Question) =>
  items.every((item) =>
    item.kind === 'meaning' ? item.meaning === 'except' : item.kind === 'name' && item.isExcepted,
  );

/** "And compared to last month?", "Only over $50": these tell more closely what was asked. */
const isCloser = ({ items, isFollowUp }: Question) =>
  isFollowUp &&
  items.every(
    (item) =>
      item.kind === 'period' ||
      item.kind === 'amount' ||
      (item.kind === 'meaning' && /^(?:compare|more|less|difference|change|why|usual)$/.test(item.meaning)),
  );

/** "Which store?" asks about what was just told; "Where did my money go?" begins anew. */
const isFragment = ({ items }: Question, text: string) =>
  text.trim().split(/\s+/).length <= MAX_FRAGMENT_WORDS &&
  items.every(
    (item) =>
      item.kind === 'amount' ||
      (item.kind === 'meaning' &&
        /^by[A-Z]|^(?:where|why|times|howMany|transactions|largest|smallest)$/.test(item.meaning)),
  );

const OF_MONEY =
  /^(?:spending|transactions|times|how(?:Much|Many|Often)|largest|smallest|whenWas|latest|earliest|mostOften)$/;

/** "What did we buy?", "Where did we go most?", "What did Alex spend?" say nothing of what it is about. */
const isElliptic = ({ items }: Question, names: NameIndex) =>
  items.length > 0 &&
  items.every(
    (item) =>
      item.kind === 'amount' ||
      isOf(item, OF_MONEY) ||
      (isOf(item, /^where$/) && items.some((each) => isOf(each, /^mostOften$/))) ||
      (item.kind === 'name' && names.isMember(item.text)),
  );

/** "In total" is all there is, unless a period is named as well, now or before. What there is now needs none. */
function takeAll({ items, ...question }: Question): Question {
  const isAll = (item: Item) => item.kind === 'meaning' && item.meaning === 'altogether';
  const hasPeriod = items.some((item) => item.kind === 'period' || isOf(item, /^(?:have|balance|owed|netWorth)$/));
  return {
    ...question,
    items: items.flatMap((item) => (!isAll(item) ? item : hasPeriod ? [] : { ...item, kind: 'period', period: {} })),
  };
}

const WHICH_PERIOD = /\b(?:which|what) (?:week|month|quarter|year)\b/i;

/** A question with what the one before it has already said. */
export function readNext(before: Question | undefined, text: string, today: string, names: NameIndex): Question {
  // "Which year was more?" chooses between the two that were told of.
  const asked = parse(before?.replacedPeriod ? text.replace(WHICH_PERIOD, 'which') : text, today);
  const isLeftOpen = before !== undefined && !asked.isFollowUp && !asked.refersBack && isElliptic(asked, names);
  const next = { ...asked, isLeftOpen, refersBack: asked.refersBack || isOfRest(asked) || isLeftOpen };
  const hasSubject = subjects.some((subject) => isAbout(next, subject, today));
  const hasOwnSubject = hasSubject && !isFragment(next, text) && !isCloser(next) && !isException(next);
  const follows = next.isFollowUp || next.refersBack || !hasOwnSubject;
  return { ...takeAll(before && follows ? merge(before, next, hasOwnSubject, names) : next), isLeftOpen };
}
