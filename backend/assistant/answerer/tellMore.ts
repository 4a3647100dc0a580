import { sortBy, upperFirst } from 'es-toolkit';
import type { Answer } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { isEmpty } from './continueRequest.ts';
import { listSides } from './joinTold.ts';
import { isAmong, listParts, type Part, type Request } from './request.ts';
import { compose, listAmounts, tellFigure } from './sentences.ts';

/** "How much?", "Where?" and "Who?" are asked of what was told last. */
const OF_ONE: Part[] = [
  ...(['about payments', 'about spending', 'refer back', 'refer maybe', 'tell sum', 'tell when'] as const),
  ...(['by payment', 'by merchant', 'by member', 'by account', 'by category', 'by anything'] as const),
];
const isOfLast = (request: Request, today: string, answered = OF_ONE) =>
  request.of.length === 0 &&
  !request.all &&
  // "What did you spend?" asks for all of it.
  (request.refer !== undefined || !request.about.includes('spending')) &&
  listParts(request, today).every((part) => isAmong(part, answered));

/** So is a rate, and all that is said of "it" or "that one", unless it is picked out of several. "When is it due next?" picks nothing. */
export const leansOnOne = (request: Request, today: string) =>
  isOfLast(request, today, [...OF_ONE, 'tell']) ||
  ((request.refer === 'back' || request.refer === 'maybe') &&
    request.of.length === 0 &&
    // "And the summer one?" is another.
    !(request.isAnother && request.periods.length > 0) &&
    (!request.order || (request.order === 'next' && request.only.includes('due'))) &&
    !request.place);

/** "Which is the biggest?" after the last five picks one of those, and so does "the second". */
function pickListed(listed: Answer['listed'] = [], { order, ...next }: Request) {
  const isOfThose = (order ?? next.place) && isEmpty(next) && next.about.length + next.only.length === 0 && !next.count;
  const ranked =
    order === 'most' || order === 'least'
      ? sortBy(listed, [({ amount }) => (order === 'most' ? -amount : amount)])
      : order
        ? []
        : listed;
  return isOfThose ? ranked[(next.place ?? 1) - 1] : undefined;
}

/** What is known already: more of the one payment that was told, or the sum that an answer came to. */
export function tellMore(told: Attempt[], requests: Request[], today: string): Attempt | undefined {
  const before = told.at(-1);
  const { detail, figure, listed, note } = before?.answer ?? {};
  const picked = requests.flatMap((request) => pickListed(listed, request) ?? [])[0];
  if (picked) return { ...before, answer: { ...before?.answer, ...picked, content: picked.detail } };
  const isAlone = listSides(told.flatMap(({ request }) => request ?? [])).length < 2;
  const asked = requests.find(
    (request) => isOfLast(request, today) || (isAlone && request.refer === 'both' && request.tell === 'sum'),
  );
  const { about = [], tell, isPast } = asked ?? {};
  // What one pays is no balance, when one pays it again is another day, and what brings in money costs something else.
  const isOther =
    (about.length > 0 && (figure?.isLevel ?? (tell === 'when' && !isPast))) ||
    (about.includes('spending') && before?.request?.about.includes('income'));
  if (!asked || isOther) return undefined;
  // "By how much?" after "Is it up?" asks for the difference.
  const isOfSum = asked.tell === 'sum' && !asked.by && !figure?.unit && !before?.request?.change;
  const content =
    (asked.refer !== 'both' && detail) || (isOfSum && figure && compose('', [tellFigure(figure), note]).content);
  return content ? { ...before, answer: { ...before?.answer, content } } : undefined;
}

const MAX_PARTS = 10;

/** "On what?" and "why?" are told by what a figure is made of, once the figure itself is known. */
function tellParts({ subject = '', parts = [], figure }: Answer, { count = MAX_PARTS }: Request) {
  const shown = parts.slice(0, count);
  const lead = [figure?.when, shown.length < parts.length && 'mostly'].filter(Boolean).join(' ');
  return parts.length > 1
    ? compose(subject, [`${lead && `${upperFirst(lead)}: `}${listAmounts(shown, ({ amount }) => amount)}.`])
    : undefined;
}

/** Whether a question says something that an answer may hold already. */
const isNew = ({ of, periods, about, only, rest, tell, against, change, by }: Request) =>
  of.length + periods.length + about.length + only.length > 0 || Boolean(rest ?? tell ?? against ?? (!by && change));

/** What repeats the last answer was no answer to what was asked next: "On what?", "Show me" */
export const tellOnce = (answer: Answer, request: Request, last: Attempt | undefined, asked: Request[]) =>
  !last?.answer?.content.includes(answer.content) || request.by === 'payment' || asked.some(isNew)
    ? answer
    : tellParts(answer, request);
