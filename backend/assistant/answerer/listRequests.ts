import { sortBy } from 'es-toolkit';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import type { RunTool } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { continueRequest, isComparing, isOwn, NO_ORDER, replaceNames, saysNothing } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { fillPronouns, findOne } from './fillPronouns.ts';
import { compares, joinTold, leaveOut } from './joinTold.ts';
import { readRequests } from './readRequest.ts';
import type { Request } from './request.ts';
import { leansOnOne, leansOnSeveral } from './tellMore.ts';

export interface ChatHelpers {
  runTool: RunTool;
  today: string;
}

/** The names with all that they may stand for, which tells what takes the place of what. */
export async function findKinds(request: Request, { runTool }: ChatHelpers): Promise<Request> {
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

/** What a sentence may ask for, by its own words. */
export async function readSentence(sentence: string, helpers: ChatHelpers) {
  const found = readRequests(sentence, helpers.today);
  return 'unplaced' in found ? [] : Promise.all(found.requests.map(async (request) => findKinds(request, helpers)));
}

/** The question before, asked of the one thing or time that its answer named. */
async function nameOne(before: Attempt, helpers: ChatHelpers): Promise<Request | undefined> {
  const { request } = before;
  const one = findOne(before);
  if (!one || !request?.order) return undefined;
  // “Down Payment” isn't a payment, while June is a time.
  const [time] = await readSentence(one, helpers);
  const [name] = await readSentence(`“${one}”`, helpers);
  const alone = { ...request, ...NO_ORDER, by: undefined };
  return time && time.periods.length > 0 && time.of.length === 0
    ? { ...alone, periods: time.periods }
    : name && { ...alone, of: replaceNames(request.of, name.of) };
}

/** "How much is in there?" asks alone what it is about, and only the time may be that of before. */
async function readFilled(sentence: string, told: Attempt[], helpers: ChatHelpers) {
  const last = told.at(-1);
  const before = last?.request;
  if (!before) return [];
  const filled = fillPronouns(sentence, told, helpers.today).map(async (text) => readSentence(text, helpers));
  // "Has it gone up?" is asked of the same, and not of all that has its name.
  const requests = (await Promise.all(filled)).flat().filter((next) => !isComparing(next));
  return requests.map((next) => ({
    ...next,
    except: [...(next.of.length > 0 ? before.except : []), ...next.except],
    isGuess: true,
  }));
}

/** "And in May?", and "when is it due?" of the one thing that was told */
async function continueLast(last: Attempt, before: Request[], asked: Request[], helpers: ChatHelpers) {
  const one = await nameOne(last, helpers);
  return asked.flatMap((next) => {
    const requests = continueRequest(
      one && leansOnOne(next) ? [...before.slice(0, -1), one] : before,
      next,
      helpers.today,
    );
    return requests.map((request) => ({ ...request, isContinued: true }));
  });
}

/** Once it is known what a question refers to, that asks for nothing more. */
const settle = ({ refer: _, ...request }: Request): Request => request;

/**
 * What a sentence may ask for after what was told. These are all the ways to go on from that, in the order in which they
 * are tried: each of the first three leaves no other open, and of the others the first that has an answer was meant.
 */
export async function listRequests(sentence: string, told: Attempt[], asked: Request[], helpers: ChatHelpers) {
  const { today } = helpers;
  const last = told.at(-1);
  if (!last) {
    const whole = asked.filter((next) => next.refer !== 'back' && next.refer !== 'others' && !saysNothing(next, today));
    return whole.map(settle);
  }
  const before = told.flatMap(({ request }) => request ?? []);
  // After a name, "the most expensive trip" is one of those, and no travel, and a profit is that of what was told.
  const isOfLast = ({ about }: Request) => about.some((each) => last.request?.about.includes(each));
  const readings = sortBy(asked, [({ of }) => of.length, (next) => !isOfLast(next)]);

  // "List them" asks for what was told, and not for all that has its name.
  const isOfSeveral = asked.some((next) => leansOnSeveral(next, today));
  const filled = isOfSeveral ? [] : await readFilled(sentence, told, helpers);
  const left = [...filled, ...readings]
    .filter(({ refer }) => refer === 'others')
    .flatMap((next) => (last.request ? leaveOut(last.request, next, today) : []));
  if (left.length > 0) return left;
  const joined = readings.flatMap((next) => joinTold(before, next, today));
  if (joined.length > 0) return joined;
  // "Which was more?" after what came in and what is owed isn't asked of the last alone.
  const [first, second] = before.slice(-2);
  const isOfBoth = readings.some((next) => next.change && !next.by && next.about.length === 0 && compares(next));
  if (isOfBoth && first && second && isOwn(first, second)) return [];
  // What one payment was isn't held against a sum.
  if (last.answer?.detail && last.request?.order && readings.some(isComparing)) return [];

  const continued = await continueLast(last, before, readings, helpers);
  // "When did we last go?" names nothing to ask about alone.
  const alone = asked.filter(({ refer, of, about }) => !refer && (of[0] ?? about.some((each) => each !== 'payments')));
  return [...filled, ...continued, ...alone].map(settle);
}
