import { maxBy, minBy, uniq } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { difference } from '../tools/readMoney.ts';
import type { Answer, Figure } from '../types.ts';
import { listAlternatives, toAlone } from './alternatives.ts';
import { describeDays } from './ask.ts';
import { answerRequest, findHolder, type Attempt, type Helpers } from './answerRequest.ts';
import { UNITS } from './calendarWords.ts';
import { joinNames } from './findNames.ts';
import { tellSeries } from './overTime.ts';
import { lastMonths, listSpans, nameSpan, type Unit } from './periods.ts';
import { listDays, type Request } from './request.ts';
import { bold, compose, tellFigure, tellGap } from './sentences.ts';

/** "By month" and "on average" ask for the same of one month after the other. */
const findUnit = ({ by, tell, than }: Request) =>
  than.of.length + than.periods.length > 0
    ? undefined
    : (UNITS.find((each) => each === by) ?? (tell === 'average' && !by ? 'month' : undefined));

const MAX_SPANS = 31;

function listByTime(request: Request, unit: Unit, today: string) {
  const { periods, order, tell, count, change } = request;
  // "Our biggest expense every month" and "3 days" ask for something else.
  if (periods.length > 1 || (order ? tell === 'average' : count !== undefined)) return [];
  const period = periods[0] ?? lastMonths(today, 12);
  const spans = listSpans(period, unit, today, change !== undefined).slice(-MAX_SPANS);
  const alone = { ...toAlone(request), by: undefined, tell: undefined, place: undefined, count: undefined };
  return spans.map((span) => ({ ...alone, limits: undefined, periods: [span] }));
}

/** What has to be asked one after the other where one look doesn't tell it. */
function takeApart(request: Request, helpers: Helpers) {
  const unit = findUnit(request);
  return unit ? listByTime(request, unit, helpers.today) : listAlternatives(request, helpers.today);
}

/** The first of these requests that is about several things, each of which some measure knows. */
export async function findCombined(requests: Request[], helpers: Helpers) {
  for (const request of requests) {
    const each = takeApart(request, helpers);
    // One month is like the others.
    const held = await Promise.all(
      (findUnit(request) ? each.slice(-1) : each).map((one) => findHolder([one], helpers)),
    );
    if (held.length > 0 && held.every(Boolean)) return request;
  }
  return undefined;
}

type Told = Answer & { figure: Figure; names: string[]; request: Request };

/** The answer to each of these, as long as all tell an amount of one kind. */
async function tellEach(requests: Request[], helpers: Helpers): Promise<{ told: Told[] } | Attempt> {
  const told: Told[] = [];
  for (const request of requests) {
    const { answer, doubt, names = [] } = await answerRequest(request, helpers);
    if (!answer?.figure) return doubt ? { request, doubt } : {};
    told.push({ ...answer, figure: answer.figure, names, request });
  }
  return told.length > 1 && told.every(({ figure }) => figure.unit === told[0]?.figure.unit) ? { told } : {};
}

/** "How much cash do I withdraw a month?", "In which month did most go to savings?" */
async function followEach(request: Request, told: Told[], unit: Unit, today: string) {
  const [first] = told;
  if (!first) return undefined;
  const spans = told.map(({ figure, request: { periods } }) => {
    const { startDate = '', endDate = '' } = periods[0] ?? {};
    return { startDate, endDate, amount: figure.amount, isWhole: endDate < today };
  });
  const period = { startDate: spans[0]?.startDate, endDate: spans.at(-1)?.endDate };
  return tellSeries(request, { subject: first.subject ?? '', unit, spans, figure: first.figure, period }, today);
}

/** Whether only the time is another one. */
const isSameOf = ([one, other, ...more]: Told[]) =>
  more.length === 0 &&
  one?.names.join() === other?.names.join() &&
  listDays(one?.request ?? { only: [] }).join() === listDays(other?.request ?? { only: [] }).join();

function tellSides(request: Request, told: Told[], today: string) {
  const [one, other] = told;
  const most = maxBy(told, ({ figure }) => figure.amount);
  const least = minBy(told, ({ figure }) => figure.amount);
  if (!one || !other || !most || !least || told.every(({ isNothing }) => isNothing)) return undefined;
  const isLeast = request.change === 'less' || request.order === 'least';
  const chosen = isLeast ? least : most;
  const own = chosen.names.filter((name) => told.some(({ names }) => !names.includes(name)));
  const [days] = listDays(chosen.request);
  const [period] = chosen.request.periods;
  const name = joinNames(own) || (days ? describeDays(days) : period ? nameSpan(period, today) : '');
  const unit = one.figure.unit;
  const gap = bold(difference(most.figure.amount, least.figure.amount), unit === 'percent' ? 'points' : unit);
  const result =
    request.except.length > 0
      ? `That leaves ${bold(difference(one.figure.amount, other.figure.amount), unit)}.`
      : most.figure.amount === least.figure.amount
        ? 'That is the same.'
        : told.length > 2
          ? `The ${isLeast ? 'least' : 'most'} is for ${toMarkdown(name)}.`
          : `That is ${gap} ${isLeast ? 'less' : 'more'} for ${toMarkdown(name)}.`;
  const notes = uniq(told.flatMap(({ note }) => note ?? []));
  const sentences =
    isSameOf(told) && request.except.length === 0 && !one.isNothing && !other.isNothing
      ? tellGap(one.figure, other.figure, request)
      : [...told.map(({ figure }) => tellFigure(figure)), result];
  return { ...compose(one.subject ?? '', [...sentences, ...notes]), one: name };
}

/** Answers of several, held against each other or told month by month, whatever they are about. */
export async function combine(request: Request, helpers: Helpers): Promise<Attempt> {
  if (request.sumLimits) return {};
  const found = await tellEach(takeApart(request, helpers), helpers);
  if (!('told' in found)) return { ...found, request };
  const unit = findUnit(request);
  const answer = unit
    ? await followEach(request, found.told, unit, helpers.today)
    : tellSides(request, found.told, helpers.today);
  return answer ? { request, answer } : {};
}
