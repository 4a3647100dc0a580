import { sortBy } from 'es-toolkit';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import type { RunTool } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { chooseTimes, continueRequest, isComparing, isOfMember, NO_ORDER, replaceNames } from './continueRequest.ts';
import type { AskedName } from './findNames.ts';
import { fillPronouns, findOne } from './fillPronouns.ts';
import { joinTold } from './joinTold.ts';
import { readRequests } from './readRequest.ts';
import { listParts, type Request } from './request.ts';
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
  if (!one || !request) return undefined;
  // “Down Payment” isn't a payment, while June is a time.
  const read = [...(await readSentence(one, helpers)), ...(await readSentence(`“${one}”`, helpers))];
  const named = read.find(({ of, periods }) => of.length + periods.length > 0);
  const alone = {
    ...request,
    ...NO_ORDER,
    isOfOne: true,
    tell: request.order ? undefined : request.tell,
    by: undefined,
  };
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
  // "Has it gone up?" is asked of the same, and not of all that has its name.
  const others = requests.filter((next) => !isComparing(next));
  return others.map((next) => ({
    ...next,
    of: replaceNames(before.of.filter(isOfMember), next.of, next.isMine),
    ...chooseTimes(before, next, helpers.today),
    isGuess: !next.limits && !next.sumLimits,
    isOfOne: last && findOne(last) !== undefined,
  }));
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
  // A payment that was picked is held against what such a one usually comes to, and has no other times.
  const isCompared = readings.some((next) => next.of.length + next.about.length === 0 && isComparing(next));
  if (isCompared && last?.request?.order && last.answer?.detail) {
    const usual: Request = { ...last.request, ...NO_ORDER, periods: [], by: 'payment', tell: 'average' };
    if (readings.some(({ against }) => against)) return [usual];
    if (last.request.order !== 'latest') return [];
  }
  // What was bought is asked of the month that was told.
  const isTime = one && one.periods !== last.request?.periods;
  const continued = readings.flatMap((next) => {
    // "By how much?" after "who has more?" is asked of both, and "how much is that a week?" of all that was named.
    const { of: [named] = [], order, change } = last?.request ?? {};
    const { parts = [], detail } = last?.answer ?? {};
    const isOfSeveral =
      parts.length > 1 && !order ? (next.tell ?? next.by) : next.tell === 'average' && named && detail;
    const isOfAll = next.against ?? (isOfSeveral || (next.tell === 'sum' && change));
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
    // "List them" asks for what was told, and not for all that has its name.
    ...(asked.some((next) => leansOnSeveral(next, today)) ? [] : await readFilled(sentence, told, helpers)),
    ...continued,
    ...asked.filter(
      ({ refer, ...request }) => !(last ? refer : refer === 'back' || refer === 'others') && isWhole(request),
    ),
    // What the last answer can't take goes on from the one before it, unless it compares that.
    ...readings.flatMap((next) => (isComparing(next) ? [] : continueRequest(before.slice(-2, -1), next, today))),
  ].map(({ refer: _, beside, ...request }) => ({ ...request, beside: beside === 'now' ? undefined : beside }));
}
