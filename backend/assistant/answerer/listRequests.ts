import { sortBy } from 'es-toolkit';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import type { RunTool } from '../types.ts';
import { answerRequest } from './answerRequest.ts';
import { continueRequest, hasSubject, NO_ORDER } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { readRequests } from './readRequest.ts';
import { listParts, type Part, type Request } from './request.ts';

export interface ChatHelpers {
  runTool: RunTool;
  today: string;
  /** After other messages, a word or two are about them, or about nothing. */
  isFirst: boolean;
  /** What was meant last is still open, so that "it" stands for nothing that is known. */
  isOpen?: boolean;
}

/** The names with all that they may stand for, which tells what takes the place of what. */
async function findKinds(request: Request, { runTool }: ChatHelpers): Promise<Request> {
  const find = async (names: AskedName[]) =>
    Promise.all(
      names.map(async (name) => {
        const { matches } = (await useTool(runTool, lookUpName, { name: name.text })).data;
        return { ...name, kinds: matches.map(({ kind }) => kind) };
      }),
    );
  const { of, than } = request;
  return { ...request, of: await find(of), than: { ...than, of: await find(than.of) } };
}

/** "It", "that one" */
const isOfIt = ({ refer, of, order, place }: Request) =>
  refer !== undefined && refer !== 'both' && of.length === 0 && !(order ?? place);

const OF_ONE: Part[] = [
  ...(['about payments', 'refer back', 'refer maybe', 'tell sum', 'tell when', 'rest left'] as const),
  ...(['by merchant', 'by member', 'by account', 'by category', 'by anything'] as const),
];

/** "How much?", "Where?" and "Who?" are asked of the one thing that was told, if it was one. */
function isOfOne(request: Request, today: string) {
  const parts = listParts(request, today);
  return request.of.length === 0 && !request.all && parts.length > 0 && parts.every((part) => OF_ONE.includes(part));
}

/** What a question is about that leans on the one thing, time or payment which the answer before it named. */
async function nameOne(before: Request | undefined, read: Request[], helpers: ChatHelpers) {
  const isAside = read.some((next) => isOfIt(next) || isOfOne(next, helpers.today));
  if (!isAside && before?.around) return before.around;
  if (!before || helpers.isOpen) return before;
  const isSingle = before.count === undefined && (before.order !== undefined || before.tell === 'paid');
  if (!read.some((next) => isOfIt(next) || (isSingle && isOfOne(next, helpers.today)))) return before;
  const one = (await answerRequest(before, helpers)).answer?.one;
  if (one === undefined) return before;
  const named = readRequests(one, helpers.today);
  const { of = [], periods = [] } = ('requests' in named && named.requests[0]) || {};
  // "When was that?" asks for the same once more, and of what was named there is only one.
  if (
    periods.length > 0
      ? read.every(({ tell, only, about }) => tell === 'when' && only.length + about.length === 0)
      : before.of.length > 0 && !before.order && !before.by
  )
    return before;
  return {
    ...before,
    ...NO_ORDER,
    tell: undefined,
    of: of.length > 0 ? of : periods.length > 0 ? before.of : [{ text: one }],
    periods: periods.length > 0 ? periods : before.periods,
    around: of.length > 0 && periods.length > 0 ? before : undefined,
  };
}

/** What a sentence may ask for: as a continuation of the request before it, and by itself. */
export async function listRequests(last: Request | undefined, sentence: string, helpers: ChatHelpers) {
  const { today, isFirst } = helpers;
  const read = readRequests(sentence, today);
  if ('unplaced' in read) return [];
  const found = await Promise.all(read.requests.map(async (request) => findKinds(request, helpers)));
  // After a name, "the most expensive trip" is one of those, and no travel.
  const requests = last && last.of.length > 0 ? sortBy(found, [({ of }) => of.length]) : found;
  const one = await nameOne(last, requests, helpers);
  const before = one && (await findKinds(one, helpers));
  const continued = before ? requests.flatMap((next) => continueRequest(before, next, helpers.today)) : [];
  const isTelling = ({ of, about, ...request }: Request) =>
    of.length > 0 ||
    (before
      ? about.some((each) => each !== 'payments') || hasSubject(request)
      : (isFirst ? listParts({ of, about, ...request }, today) : about).length > 0);
  return [
    ...continued,
    ...requests.filter((request) => !(before ? request.refer : request.refer === 'back') && isTelling(request)),
  ].map(({ refer: _, ...request }) => request);
}
