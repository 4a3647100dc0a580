import { upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import type { Answer } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { listSides } from './joinTold.ts';
import { isAmong, listParts, type Part, type Request } from './request.ts';
import { compose, listAmounts, tellFigure } from './sentences.ts';

/** "How much?", "Where?" and "Who?" are asked of what was told last. */
const OF_ONE: Part[] = [
  ...(['about payments', 'about spending', 'refer back', 'refer maybe', 'tell sum', 'tell when', 'tell paid'] as const),
  ...(['by payment', 'by merchant', 'by member', 'by account', 'by category', 'by anything'] as const),
];
const isOfLast = (request: Request, today: string, answered = OF_ONE, isOfPayment = false) =>
  request.of.length === 0 &&
  !request.all &&
  // "What did you spend?" asks for all of it.
  (isOfPayment || !request.about.includes('spending')) &&
  listParts(request, today).every((part) => isAmong(part, answered));

/** What only asks for more is of the one thing that was told: "the rate?", "When is it due next?", but not "Without that?" */
export const leansOnOne = ({ refer, isAnother, order, against, of, except, only, periods }: Request) =>
  !isAnother &&
  !against &&
  refer !== 'others' &&
  (!order || only.includes('due')) &&
  of.length + except.length === 0 &&
  (refer !== undefined || only.length + periods.length === 0);

/** "Which is the biggest?", "the second", "list them" and "break it down" are asked of all that was told. */
const OF_SEVERAL: Part[] = [
  ...(['order most', 'order least', 'place', 'count'] as const),
  ...(['refer back', 'refer maybe', 'by anything', 'by payment'] as const),
];
export const leansOnSeveral = (request: Request, today: string) => isOfLast(request, today, OF_SEVERAL);

function pickTold({ answer, request, ...before }: Attempt, next: Request): Attempt | undefined {
  const { order, place, count } = next;
  const picked = answer?.pick?.({ order, place, count });
  return (
    picked && {
      ...before,
      request: request && { ...request, order, place, count },
      answer: { ...answer, ...picked, one: picked.one ?? answer?.one, pick: answer?.pick },
    }
  );
}

/** What is known already: more of the one payment that was told, or the sum that an answer came to. */
export function tellMore(told: Attempt[], requests: Request[], today: string): Attempt | undefined {
  const before = told.at(-1);
  const { detail, isPaid, figure, note, pick } = before?.answer ?? {};
  const ofSeveral = requests.find((request) => leansOnSeveral(request, today));
  const picked = before && ofSeveral && pickTold(before, ofSeveral);
  if (picked) return picked;
  const isAlone = listSides(told.flatMap(({ request }) => request ?? [])).length < 2;
  const asked = requests.find(
    (request) =>
      isOfLast(request, today, OF_ONE, before?.request?.order === 'latest') ||
      (isAlone && !before?.request?.place && request.refer === 'both'),
  );
  const { about = [], tell } = asked ?? {};
  // What one pays is no balance, and when one pays it again is another day.
  const isOther = about.length > 0 && (figure?.isLevel ?? before?.request?.rest ?? tell === 'when');
  if (!asked || isOther) return undefined;
  // "By how much?" after "Is it up?" asks for the difference.
  const isOfSum =
    tell === 'sum' &&
    before?.request?.tell !== 'average' &&
    (pick ?? !detail) &&
    !figure?.unit &&
    (asked.refer ?? !before?.request?.change);
  const verdict = tell === 'paid' ? (isPaid ? 'Yes: ' : 'No: ') : '';
  const content =
    (asked.refer !== 'both' && detail && verdict + detail) ||
    (isOfSum && figure && compose('', [tellFigure(figure), note]).content);
  return content ? { ...before, answer: { ...before?.answer, content } } : undefined;
}

const MAX_PARTS = 10;

/** "On what?" and "why?" are told by what a figure is made of, and "what else?" by what it didn't name of that. */
function tellParts({ subject = '', parts: all = [], figure, content }: Answer, asked: Request[], count = MAX_PARTS) {
  const [named = ''] = asked.some(({ refer }) => refer === 'others') ? content.split('\n') : [];
  const parts = all.filter(({ name }) => !named.includes(toMarkdown(name)));
  const shown = parts.slice(0, count);
  const when = [figure?.when, shown.length < parts.length && 'mostly'].filter(Boolean).join(' ');
  return shown.length > 0
    ? compose(subject, [`${when && `${upperFirst(when)}: `}${listAmounts(shown, ({ amount }) => amount)}.`])
    : undefined;
}

/** Whether a question says something that an answer may hold already. */
const isNew = ({ refer, of, periods, about, only, rest, tell, against, change, by }: Request) =>
  refer !== 'others' &&
  (of.length + periods.length + about.length + only.length > 0 || Boolean(rest ?? tell ?? against ?? (!by && change)));

/** What repeats the last answer was no answer to what was asked next: "On what?", "Show me", "What else?" */
export const tellOnce = (answer: Answer, request: Request, last: Attempt | undefined, asked: Request[]) =>
  !last?.answer?.content.includes(answer.content) || asked.some((next) => isNew(next) || request.by === 'payment')
    ? answer
    : tellParts(answer, asked, request.count);
