import type { Attempt } from './answerRequest.ts';
import type { AskedName } from './findNames.ts';
import { isOfMember } from './continueRequest.ts';
import { findKinds, type ChatHelpers } from './listRequests.ts';
import { EMPTY, readRequests } from './readRequest.ts';
import type { Request } from './request.ts';
import { MONEY_NAMES } from './measures/money/side.ts';
import type { NameKind } from '../tools/lookUpName.ts';
import { unitOf, type Period } from './periods.ts';

export interface Remark {
  /** What it is about, as if it had been asked for. */
  told: Attempt[];
  /** It speaks of something that isn't known, and so does a question that leans on it. */
  unknown?: 'subject' | 'object' | 'all';
  periods: Period[];
}

/** "I was sick in November. What did we spend on doctors?" is about that time, and few spend on gifts at Christmas itself. */
export function listTimes(request: Request, remarks: Remark[]) {
  const period = remarks.flatMap((remark) => remark.periods).at(-1);
  return period && (request.isPast ?? request.about.includes('means'))
    ? [{ ...request, periods: [period], isGuess: !unitOf(period) }, request]
    : [request];
}

/** "My wife is at the gym", "The kids are in school" */
const IS_ELSEWHERE = /^(?!\W*(?:i|we)\b).*\b(?:is|are) (?:at|in|on)\b/i;

/** Whatever else a remark says doesn't matter. */
export async function readRemark(text: string, helpers: ChatHelpers): Promise<Remark> {
  const found = readRequests(text, helpers.today, true);
  const [said] = 'requests' in found && !IS_ELSEWHERE.test(text) ? found.requests : [];
  if (!said) return { told: [], periods: [] };
  const { about, periods } = said;
  const { of } = await findKinds(said, helpers);
  // "My wife says" is about nothing that she bought, and a laptop that was bought isn't the goal of that name.
  const isKnown = (kind: NameKind) => !about.includes('spending') || MONEY_NAMES.includes(kind);
  const named = of.filter((name) => name.kinds?.some(isKnown) && !isOfMember(name));
  // "Dinner at Lotus & Lime" is both, and "a coffee on the way to work" only the first.
  const isPlace = ({ lead = '' }: AskedName) => ['at', 'in'].includes(lead);
  const isUnknown = of.some((name) => isPlace(name) && name.kinds?.length === 0);
  const known = isUnknown ? [] : named.slice(0, 1);
  const only = said.only.filter((each) => each === 'refunds');
  const isOfOne = said.by === 'payment' || /\b(?:pa(?:id|yment)|spent)\b/i.test(text);
  const request: Request = { ...EMPTY, ...(isOfOne && { by: 'payment', limits: said.limits }), about, only, of: known };
  if (known.length + only.length === 0)
    // "We got a bonus. How much was it?" isn't about all that was earned, while "was May weird?" is about that time.
    // "Is that a scam?" is about what was told before it.
    return (said.of.length > 0 && !said.refer) || said.refer === 'others'
      ? {
          told: [{}],
          unknown: isUnknown ? 'subject' : 'object',
          periods,
        }
      : { told: about.length > 0 ? [{ request }] : [], periods };
  return { told: [{ request }], periods };
}

/** Whether a question is about what was said beside it: "We went to Greenleaf. How much did we spend?" */
export const leansOnRemark = ({ refer, of, only, limits, tell }: Request) =>
  of.length === 0 &&
  !limits &&
  (refer
    ? refer !== 'others'
    : only.length === 0 &&
      // What one has, and the latest transactions, are of all.
      tell !== 'held' &&
      tell !== 'list');
