import { sortBy } from 'es-toolkit';
import type { Attempt } from './answerRequest.ts';
import { ASKED, FLOWS, isOfMember } from './continueRequest.ts';
import { findKinds, type ChatHelpers } from './listRequests.ts';
import { EMPTY, readRequests } from './readRequest.ts';
import type { Request } from './request.ts';
import type { AskedName } from './findNames.ts';
import { unitOf, type Period } from './periods.ts';
import { MONEY_NAMES } from './measures/money/side.ts';

export interface Remark {
  /** What it is about, as if it had been asked for. */
  told: Attempt[];
  /** It speaks of something that isn't known, and so does a question that leans on it. */
  unknown?: 'subject' | 'object';
  periods: Period[];
}

/** "I was sick in November. What did we spend on doctors?" is about that time, and few spend on gifts at Christmas itself. */
export function listTimes(request: Request, remarks: Remark[]) {
  const period = remarks.flatMap((remark) => remark.periods).at(-1);
  return period && request.isPast && request.periods.length === 0
    ? [{ ...request, periods: [period], isGuess: !unitOf(period) }, request]
    : [request];
}

const OF_SPEAKER = /^\W*(?:and |but |so )?(?:i|we)\b/i;

/** Whatever else a remark says doesn't matter. */
export async function readRemark(text: string, helpers: ChatHelpers): Promise<Remark> {
  const found = readRequests(text, helpers.today, true);
  const [said] = 'requests' in found ? found.requests : [];
  if (!said) return { told: [], periods: [] };
  const { about, periods, limits, change } = said;
  // "Groceries feel crazy" has one word that is a name.
  const words = said.of.flatMap((name) => [name, ...name.text.split(' ').map((word) => ({ ...name, text: word }))]);
  const { of } = await findKinds({ ...said, of: words }, helpers);
  // "My wife says" is about nothing that she bought.
  // A laptop that was bought isn't the goal of that name.
  const isKnown = ({ kinds = [] }: AskedName) =>
    about.includes('spending') ? kinds.some((kind) => MONEY_NAMES.includes(kind)) : kinds.length > 0;
  const named = of.filter((name) => isKnown(name) && !isOfMember(name));
  const known = sortBy(named, [({ kinds }) => (kinds?.includes('note') ? 1 : 0)]).filter(
    ({ isListed }, index) => index === 0 || isListed,
  );
  const only = said.only.filter((each) => each === 'bills' || each === 'refunds');
  const request: Request = { ...EMPTY, about, only, of: known, limits, change };
  if (known.length + only.length === 0 && about.every((each) => FLOWS.includes(each)))
    // "We got a bonus. How much was it?" isn't about all that was earned, while "was May weird?" is about that time.
    // "Is that a scam?" is about what was told before it.
    return said.of.length > 0 && !said.refer
      ? { told: [{}], unknown: periods.length > 0 || OF_SPEAKER.test(text) ? 'object' : 'subject', periods }
      : { told: about.length > 0 ? [{ request }] : [], periods };
  return { told: [{ request }], periods };
}

/** Whether a question is about what was said beside it: "We went to Greenleaf. How much did we spend?" */
export const leansOnRemark = ({ refer, of, only, limits, about, ...request }: Request) =>
  of.length === 0 &&
  !(limits ?? request.sumLimits) &&
  (refer
    ? refer !== 'others'
    : only.length === 0 &&
      ASKED.every((field) => field === 'tell' || field === 'by' || request[field] === undefined) &&
      about.every((each) => each === 'spending' || each === 'payments'));
