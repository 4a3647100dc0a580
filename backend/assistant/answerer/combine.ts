import { maxBy, minBy } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { difference } from '../tools/readMoney.ts';
import type { Answer } from '../types.ts';
import { answerRequest, findHolder, type Attempt, type Helpers } from './answerRequest.ts';
import { replaceNames } from './continueRequest.ts';
import { joinNames } from './findNames.ts';
import type { NameIndex } from './nameIndex.ts';
import { nameSpan, toPair, type Period } from './periods.ts';
import type { Request } from './request.ts';
import { bold, compose } from './sentences.ts';

const ALONE = { change: undefined, order: undefined, than: { of: [], periods: [] }, except: [] };

/** "Coffee, tea or cake?" is one request for each of them, and so are "May or June" and "the house minus the mortgage". */
function listAlternatives(request: Request, names: NameIndex, today: string): Request[] {
  const { about, of, except, than, periods, change, by, order } = request;
  const alone = { ...request, ...ALONE };
  if (except.length > 0) {
    // "Without the mortgage" leaves out a part, and never takes off something else.
    const isMinus = except.every(({ lead }) => lead === 'minus');
    return isMinus ? [alone, { ...alone, about: about.includes('income') ? ['spending'] : [], of: except }] : [];
  }
  if (than.of.length > 0 || (change && of.length > 1 && of.slice(1).every(({ isListed }) => isListed))) {
    const [first] = of;
    // "Who?" is answered by either name.
    const isAsked = first && (by === 'member') === names.isMember(first.text);
    const each = { ...alone, by: isAsked ? undefined : by };
    const isEach = than.of.length === 0;
    if (!first) return [];
    return isEach
      ? of.map((name) => ({ ...each, of: [name] }))
      : [each, { ...each, of: replaceNames(of, than.of, names) }];
  }
  if (!change && than.periods.length === 0 && !(order && periods.length > 1)) return [];
  const pair = periods.length + than.periods.length > 2 ? undefined : toPair({ ...request, today });
  const all: Period[] = pair ? [pair.now, pair.before] : [...periods, ...than.periods];
  return all.map((period) => ({ ...alone, periods: [period] }));
}

/** The first of these requests that is about several things, each of which some measure knows. */
export async function findCombined(requests: Request[], helpers: Helpers & { names: NameIndex }) {
  for (const request of requests) {
    const alternatives = listAlternatives(request, helpers.names, helpers.today);
    const held = await Promise.all(alternatives.map(async (each) => findHolder([each], helpers)));
    if (held.length > 0 && held.every(Boolean)) return request;
  }
  return undefined;
}

/** Holds answers against each other, where no measure does so by itself: each is told, and then how they differ. */
export async function combine(request: Request, helpers: Helpers & { names: NameIndex }): Promise<Attempt> {
  if (request.sumLimits) return {};
  const told: (Answer & { amount: number; names: string[]; when?: string })[] = [];
  for (const alternative of listAlternatives(request, helpers.names, helpers.today)) {
    const { answer, doubt, names = [] } = await answerRequest(alternative, helpers);
    if (answer?.amount === undefined) return doubt ? { request, doubt } : {};
    const [period] = alternative.periods;
    const when = period && nameSpan(period, helpers.today);
    told.push({ ...answer, amount: answer.amount, names, when });
  }
  const [one, other] = told;
  const most = maxBy(told, ({ amount }) => amount);
  const least = minBy(told, ({ amount }) => amount);
  if (!one || !other || !most || !least || told.some(({ unit }) => unit !== one.unit)) return {};
  const own = most.names.filter((name) => told.some(({ names }) => !names.includes(name)));
  const name = own.length > 0 ? joinNames(own) : (most.when ?? '');
  const gap = bold(difference(most.amount, least.amount), one.unit);
  const result =
    request.except.length > 0
      ? `That leaves ${bold(difference(one.amount, other.amount), one.unit)}.`
      : most.amount === least.amount
        ? 'That is the same.'
        : `${told.length > 2 ? 'The most is' : `That is ${gap} more`} for ${toMarkdown(name)}.`;
  return { request, answer: { ...compose(one.subject ?? '', [...told.map(({ lead }) => lead), result]), one: name } };
}
