import { UNITS } from './calendarWords.ts';
import { chooseTimes, isFlow, isOfMember, isOwn } from './continueRequest.ts';
import type { Request } from './request.ts';

/** These stand for what was said before. "Is there a fee?" and "that charge from Ember Pizza" don't. */
const POINTING = new RegExp(
  [
    String.raw`\b(?:it|they|them|then|else|both|together|combined|ones?|others?|rest|put(?:ting)? in)\b`,
    String.raw`(?<!\b(?:is|are|was|were) )\bthere\b`,
    String.raw`\b(?:this|that|those|these)(?=\W*$)|\b(?:does|is|was) this\b`,
    String.raw`(?:^\W*|\b(?:about|after|afford|and|at|before|by|cover|do|does|did|for|from|how['’]?s|include|in|is|are|of|on|pay|than|to|was|were|what['’]?s|with) )(?:that|those|these)\b(?! \w+ (?:at|from)\b)`,
  ].join('|'),
  'i',
);
const MORE = /\b(?:more|less)\b(?!.*\b(?:or|than|versus|vs)\b)/i;
/** One pays for everything, and buys what isn't said. */
const PAYING = /\b(?:buy|bought|pay|paid)\b/i;
const OF_ALL = /\b(?:all|any(?:thing|where)?|every\w*|my|our|total|how much \w+ do (?:i|we) have)\b/i;
const OF_THINGS: Request['tell'][] = ['held', 'rate', 'limit', 'available', 'used', 'minimum'];

function isWholeRequest(text: string, next: Request, before: Request | undefined) {
  const { about, of, only, periods, than, all, limits, tell, by, order, refer } = next;
  const hasThing = of.some((name) => !isOfMember(name)) || Boolean(limits?.min && limits.max);
  // "Where did we spend more?" asks for the parts.
  if ((refer && (refer !== 'maybe' || !hasThing)) || (!by && MORE.test(text))) return false;
  const own = about.filter((each) => each !== 'payments' && !(each === 'spending' && PAYING.test(text)));
  const isOther = !before || isOwn(before, { ...next, about: own });
  const isSaid = next.isSentence ?? next.isToSee;
  if (next.isAnother) return isOther && isSaid;
  const isOfSpan = UNITS.some((unit) => unit === by);
  const isList = by && (isOfSpan ? order && periods.length > 0 : (isSaid ?? order));
  const hasMeasure = own.length + only.length > 0 || OF_THINGS.includes(tell) || isList;
  const hasTime = periods.length + than.periods.length > 0 || all || (isSaid && isOfSpan);
  return hasThing ? (isSaid ?? (hasTime || hasMeasure)) : hasMeasure && (isOther || hasTime || OF_ALL.test(text));
}

/**
 * Whether a question says all that it asks, so that it is read alone: it refers to nothing, and names a thing, a time, or
 * something else than the last answer was about.
 */
export const isWhole = (text: string, read: Request[], before: Request | undefined) =>
  read.length > 0 && !POINTING.test(text) && read.every((next) => isWholeRequest(text, next, before));

/** "What did we earn?" after "What did we spend in October?" is asked of that time. */
export const keepTime = (before: Request | undefined, next: Request, today: string): Request =>
  before && next.isPast && !next.all && next.of.length + next.periods.length === 0 && isFlow(before) && isFlow(next)
    ? { ...next, ...chooseTimes(before, next, today) }
    : next;
