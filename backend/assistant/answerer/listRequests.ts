import { sortBy } from 'es-toolkit';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import type { RunTool } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { chooseTimes, continueRequest, isOfMember, NO_ORDER, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { fillPronouns, findOne } from './fillPronouns.ts';
import { joinTold } from './joinTold.ts';
import { cutAlike, parse, shiftTo, whole } from './periods.ts';
import { readRequests } from './readRequest.ts';
import { listParts, type Request } from './request.ts';
import { leansOnOne } from './tellMore.ts';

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
  if (!one || !request) return undefined;
  // “Down Payment” isn't a payment, while June is a time.
  const read = [...(await readSentence(one, helpers)), ...(await readSentence(`“${one}”`, helpers))];
  const named = read.find(({ of, periods }) => of.length + periods.length > 0);
  const alone = { ...request, ...NO_ORDER, isOfOne: true, tell: undefined, by: undefined };
  return named?.periods.length === 0
    ? { ...alone, of: replaceNames(request.of, named.of) }
    : named && { ...alone, periods: named.periods };
}

/** "How much is in there?" asks alone what it is about, and only the time may be that of before. */
async function readFilled(sentence: string, told: Attempt[], helpers: ChatHelpers) {
  const last = told.at(-1);
  const before = last?.request;
  if (!before) return [];
  const requests: Request[] = [];
  for (const text of fillPronouns(sentence, told)) requests.push(...(await readSentence(text, helpers)));
  return requests.map((next) => ({
    ...next,
    of: replaceNames(before.of.filter(isOfMember), next.of, next.isMine),
    // "Has it gone up?" is asked of the same, and not of all that has its name.
    about: next.change && next.about.length === 0 ? before.about : next.about,
    ...chooseTimes(before, next, helpers.today),
    isGuess: !next.limits && !next.sumLimits,
    isOfOne: last && findOne(last) !== undefined,
  }));
}

/** "This time last year" lies beside this month, as long as no other one was told. */
function placeBeside({ beside, ...request }: Request, today: string): Request {
  if (!beside || beside === 'now') return { beside, ...request };
  const now = whole(parse(today), 'month');
  const then = [cutAlike(shiftTo(now, beside), now, today)];
  return request.change
    ? { ...request, periods: [now], than: { of: [], periods: then } }
    : { ...request, periods: then };
}

/** What a sentence may ask for: as a continuation of what was told, and by itself. */
export async function listRequests(sentence: string, told: Attempt[], asked: Request[], helpers: ChatHelpers) {
  const { today } = helpers;
  const last = told.at(-1);
  const before = told.flatMap(({ request }) => request ?? []);
  // After a name, "the most expensive trip" is one of those, and no travel, and a profit is that of what was told.
  const isOfLast = ({ about }: Request) => about.some((each) => last?.request?.about.includes(each));
  const readings = sortBy(asked, [({ of }) => of.length, (next) => !isOfLast(next)]);
  const one = last && (await nameOne(last, helpers));
  // What was bought is asked of the month that was told.
  const isTime = one && one.periods !== last.request?.periods;
  const continued = readings.flatMap((next) => {
    // "By how much?" after "who has more?" is asked of both, and "how much is that a week?" of more than one payment.
    const isOfAll =
      next.against ?? (next.tell === 'average' ? last?.answer?.detail : next.tell === 'sum' && last?.request?.change);
    const isOfOne = one && !isOfAll && (leansOnOne(next, today) || (isTime && !next.isAnother && !next.order));
    const requests = continueRequest(isOfOne ? [...before.slice(0, -1), one] : before, next, today);
    return requests.map((request) => ({ ...request, isOfOne }));
  });
  const isWhole = (request: Request) =>
    request.of.length > 0 ||
    request.about.some((each) => each !== 'payments') ||
    (!last && listParts(request, today).length > 0);
  const joined = readings.flatMap((next) => joinTold(before, next, today));
  // Who asks for several isn't told of one.
  if (joined.length > 0 && joined.every(({ change }) => !change)) return joined;
  return [
    ...joined,
    ...(await readFilled(sentence, told, helpers)),
    ...continued,
    ...asked
      .filter((request) => !(last ? request.refer : request.refer === 'back') && isWhole(request))
      .map((request) => placeBeside(request, today)),
    // What the last answer can't take goes on from the one before it, unless it asks whether that was much.
    ...readings.flatMap((next) => (next.against ? [] : continueRequest(before.slice(-2, -1), next, today))),
  ].map(({ refer: _, ...request }) => request);
}
