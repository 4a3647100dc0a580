import { maxBy, minBy, sumBy, uniq, upperFirst } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import { toMarkdown } from '../../notifications/markdown.ts';
import { chartBlock } from '../blocks/blocks.ts';
import { difference } from '../tools/readMoney.ts';
import type { Answer } from '../types.ts';
import { listAlternatives, toAlone } from './alternatives.ts';
import { describeDays } from './ask.ts';
import { answerRequest, findHolder, type Attempt, type Helpers } from './answerRequest.ts';
import { UNITS } from './calendarWords.ts';
import { joinNames } from './findNames.ts';
import { pickThings } from './measures/things.ts';
import type { NameIndex } from './nameIndex.ts';
import { listWhole, nameSpan, type Unit } from './periods.ts';
import { listDays, type Request } from './request.ts';
import { bold, compose } from './sentences.ts';

const MAX_SPANS = 31;

/** The first of these requests that is about several things, each of which some measure knows. */
export async function findCombined(requests: Request[], helpers: Helpers & { names: NameIndex }) {
  for (const request of requests) {
    const alternatives = listAlternatives(request, helpers);
    const held = await Promise.all(alternatives.map(async (each) => findHolder([each], helpers)));
    if (held.length > 0 && held.every(Boolean)) return request;
  }
  return undefined;
}

type Told = Answer & { amount: number; names: string[]; when?: string };

/** The answer to each of these, as long as all tell an amount of one kind. */
async function tellEach(alternatives: Request[], helpers: Helpers): Promise<{ told: Told[] } | Attempt> {
  const told: Told[] = [];
  for (const alternative of alternatives) {
    const { answer, doubt, names = [] } = await answerRequest(alternative, helpers);
    if (answer?.amount === undefined) return doubt ? { request: alternative, doubt } : {};
    const [period] = alternative.periods;
    const [days] = listDays(alternative);
    const when = days ? describeDays(days) : period && nameSpan(period, helpers.today);
    told.push({ ...answer, amount: answer.amount, names, when });
  }
  return told.length > 1 && told.every(({ unit }) => unit === told[0]?.unit) ? { told } : {};
}

/** "How much cash do I withdraw a month?", "In which month did most go to savings?" */
async function combineByTime(request: Request, unit: Unit, helpers: Helpers): Promise<Attempt> {
  const { today } = helpers;
  // "Our biggest expense every month" and "3 days" ask for something else.
  if (request.order ? request.tell === 'average' : request.count !== undefined) return {};
  const period = request.periods[0] ?? { startDate: shiftDay(today, { days: -365 }), endDate: today };
  const alone = { ...toAlone(request), by: undefined, tell: undefined, place: undefined, count: undefined };
  const spans = listWhole(period, unit, today).slice(-MAX_SPANS);
  const found = await tellEach(
    spans.map((span) => ({ ...alone, limits: undefined, periods: [span] })),
    helpers,
  );
  if (!('told' in found)) return found;
  const { told } = found;
  const [first] = told;
  const subject = first?.subject ?? '';
  const names = (first?.names ?? []).filter((name) => !subject.includes(name));
  const of = ` for ${toMarkdown([subject, ...names].join(': '))}`;
  const average = Math.round(sumBy(told, ({ amount }) => amount * 100) / told.length) / 100;
  const things = told.map(({ when = '', amount }) => ({ name: when, amount }));
  const isPicked = request.order ?? request.limits ?? (request.tell === 'count' ? 'count' : undefined);
  const sentences = isPicked
    ? [pickThings(request, things, unit, of).sentence]
    : [
        `On average that is ${bold(average, first?.unit)} a ${unit}${of}, from ${told[0]?.when} to ${told.at(-1)?.when}.`,
      ];
  const points = things.map(({ name, amount }) => ({ label: name, values: [amount] }));
  const blocks = first?.unit ? [] : chartBlock('bar', upperFirst(unit), [subject], points);
  return { request, answer: compose(subject, sentences, blocks) };
}

/** Holds answers against each other, where no measure does so by itself: each is told, and then how they differ. */
export async function combine(request: Request, helpers: Helpers & { names: NameIndex }): Promise<Attempt> {
  if (request.sumLimits) return {};
  const unit =
    UNITS.find((each) => each === request.by) ?? (request.tell === 'average' && !request.by ? 'month' : undefined);
  if (unit && !request.change && request.than.of.length + request.than.periods.length === 0)
    return combineByTime(request, unit, helpers);
  const found = await tellEach(listAlternatives(request, helpers), helpers);
  if (!('told' in found)) return { ...found, request };
  const { told } = found;
  const [one, other] = told;
  const most = maxBy(told, ({ amount }) => amount);
  const least = minBy(told, ({ amount }) => amount);
  if (!one || !other || !most || !least || told.every(({ isNothing }) => isNothing)) return {};
  const isLeast = request.change === 'less' || request.order === 'least';
  const chosen = isLeast ? least : most;
  const own = chosen.names.filter((name) => told.some(({ names }) => !names.includes(name)));
  const name = own.length > 0 ? joinNames(own) : (chosen.when ?? '');
  const gap = bold(difference(most.amount, least.amount), one.unit === 'percent' ? 'points' : one.unit);
  const result =
    request.except.length > 0
      ? `That leaves ${bold(difference(one.amount, other.amount), one.unit)}.`
      : most.amount === least.amount
        ? 'That is the same.'
        : told.length > 2
          ? `The ${isLeast ? 'least' : 'most'} is for ${toMarkdown(name)}.`
          : `That is ${gap} ${isLeast ? 'less' : 'more'} for ${toMarkdown(name)}.`;
  const notes = uniq(told.flatMap(({ note }) => note ?? []));
  return {
    request,
    answer: { ...compose(one.subject ?? '', [...told.map(({ lead }) => lead), result, ...notes]), one: name },
  };
}
