import type { Attempt } from './answerRequest.ts';
import { ASKED, FLOWS, isOfMember } from './continueRequest.ts';
import { findKinds, type ChatHelpers } from './listRequests.ts';
import { EMPTY, readRequests } from './readRequest.ts';
import type { Request } from './request.ts';

/** What a remark is about, as if it had been asked for. Whatever else it says doesn't matter. */
export async function readRemark(text: string, helpers: ChatHelpers): Promise<Attempt[]> {
  const found = readRequests(text, helpers.today, true);
  const [said] = 'requests' in found ? found.requests : [];
  if (!said) return [];
  // "Groceries feel crazy" has one word that is a name.
  const words = said.of.flatMap((name) => [name, ...name.text.split(' ').map((word) => ({ ...name, text: word }))]);
  const { of } = await findKinds({ ...said, of: words }, helpers);
  // "My wife says" is about nothing that she bought.
  const known = of.filter((name) => name.kinds?.length && !isOfMember(name)).slice(0, 1);
  const { about, periods, limits } = said;
  const only = said.only.filter((each) => each === 'bills' || each === 'refunds');
  const request: Request = { ...EMPTY, about, only, of: known, periods, limits };
  if (known.length + only.length === 0 && about.every((each) => FLOWS.includes(each)))
    // "We got a bonus. How much was it?" isn't about all that was earned.
    return said.of.length > 0 ? [{}] : about.length > 0 ? [{ request }] : [];
  return [{ request }];
}

/** Whether a question is about what was said beside it: "We went to Greenleaf. How much did we spend?" */
export const leansOnRemark = ({ refer, of, periods, only, limits, about, ...request }: Request) =>
  of.length === 0 &&
  !(limits ?? request.sumLimits) &&
  (refer
    ? refer !== 'others'
    : periods.length + only.length === 0 &&
      ASKED.every((field) => field === 'tell' || field === 'by' || request[field] === undefined) &&
      about.every((each) => each === 'spending' || each === 'payments'));
