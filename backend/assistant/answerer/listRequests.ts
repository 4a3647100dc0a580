import { sortBy } from 'es-toolkit';
import { useTool } from '../tools/defineTool.ts';
import { lookUpName } from '../tools/lookUpName.ts';
import type { RunTool } from '../types.ts';
import type { Attempt } from './answerRequest.ts';
import { beginAnew, chooseTimes, continueRequest, isComparing, NO_ORDER, replaceNames } from './continueRequest.ts';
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
  if (!named) return undefined;
  const { tell, order, of } = request;
  const alone = { ...request, ...NO_ORDER, isOfOne: true, tell: order ? undefined : tell, by: undefined };
  return { ...alone, ...(named.periods.length > 0 ? { periods: named.periods } : { of: replaceNames(of, named.of) }) };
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
    ...chooseTimes(before, next, helpers.today),
    except: [...(next.of.length > 0 ? before.except : []), ...next.except],
    isGuess: !next.limits && !next.sumLimits,
  }));
}

/** What a sentence may ask for: as a continuation of what was told, and by itself. */
export async function listRequests(sentence: string, told: Attempt[], asked: Request[], helpers: ChatHelpers) {
  const { today } = helpers;
  const last = told.at(-1);
  const before = told.flatMap(({ request }) => request ?? []);
  const anew = last?.request ? beginAnew(last.request, asked, today) : [];
  if (anew.length > 0) return anew;
  // After a name, "the most expensive trip" is one of those, and no travel, and a profit is that of what was told.
  const isOfLast = ({ about }: Request) => about.some((each) => last?.request?.about.includes(each));
  const readings = sortBy(asked, [({ of }) => of.length, (next) => !isOfLast(next)]);
  const joined = readings.flatMap((next) => joinTold(before, next, today));
  // Who asks for several isn't told of one.
  if (joined.length > 0 && joined.every(({ change }) => !change)) return joined;
  const one = last && (await nameOne(last, helpers));
  // A payment that was picked is held against what such a one usually comes to, and has no other times.
  const isCompared = readings.some((next) => next.of.length + next.about.length === 0 && isComparing(next));
  if (isCompared && last?.request?.order && last.answer?.detail) {
    const usual: Request = { ...last.request, ...NO_ORDER, periods: [], by: 'payment', tell: 'average' };
    if (readings.some(({ against }) => against)) return [usual];
    if (last.request.order !== 'latest') return [];
  }
  const continued = readings.flatMap((next) => {
    // "By how much?" after "who has more?" is asked of both, and "how much is that a week?" of all that was named.
    const { change, order, of = [] } = last?.request ?? {};
    const isOfAll = (change && !order) || (next.tell === 'average' && of.length > 0);
    const isOfOne = one && !isOfAll && leansOnOne(next);
    const requests = continueRequest(isOfOne ? [...before.slice(0, -1), one] : before, next, today);
    return requests.map((request) => ({ ...request, isOfOne }));
  });
  const isWhole = ({ refer, ...next }: Request) =>
    !(last ? refer : refer === 'back' || refer === 'others') &&
    next.of.length + (last ? next.about : listParts(next, today)).length > 0;
  return [
    ...joined,
    // "List them" asks for what was told, and not for all that has its name.
    ...(asked.some((next) => leansOnSeveral(next, today)) ? [] : await readFilled(sentence, told, helpers)),
    ...continued,
    ...asked.filter(isWhole),
    // What the last answer can't take goes on from the one before it, unless it compares that.
    ...readings.flatMap((next) => (isComparing(next) ? [] : continueRequest(before.slice(-2, -1), next, today))),
  ].map(({ refer: _, beside, ...request }) => ({ ...request, beside: beside === 'now' ? undefined : beside }));
}
