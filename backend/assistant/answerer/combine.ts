import { lowerFirst, maxBy, minBy, sumBy, uniq, upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { formatDollars, tableBlock, text } from '../blocks/blocks.ts';
import { difference } from '../tools/readMoney.ts';
import { toWeekdays } from '../tools/transactionFilters.ts';
import type { Answer, Figure } from '../types.ts';
import { listAlternatives, toAlone } from './alternatives.ts';
import { describeDays } from './ask.ts';
import { answerRequest, findHolder, type Attempt, type Helpers } from './answerRequest.ts';
import { UNITS } from './calendarWords.ts';
import { joinNames } from './findNames.ts';
import { tellSeries } from './overTime.ts';
import {
  countWeekdays,
  describePeriod,
  lastMonths,
  listSpans,
  nameSpan,
  parse,
  unitOf,
  whole,
  type Unit,
} from './periods.ts';
import { listDays, splitRivals, type Request } from './request.ts';
import { bold, compose, formatDay, tellFigure, tellGap } from './sentences.ts';

const MAX_SPANS = 31;
const SHOWN_PARTS = 3;
const MAX_ROWS = 12;

/** "By month", "on average" and "How has it changed?" ask for the same of one month after the other. */
function findUnit(request: Request) {
  const { about, of, periods, than, by, tell, change, order, against, share } = request;
  if (against || than.of.length + than.periods.length > 0) return undefined;
  const isFollowed =
    (change === 'any' || change === 'state') &&
    about.length + of.length > 0 &&
    !order &&
    tell !== 'sum' &&
    periods.every((period) => unitOf(period) !== 'month') &&
    periods.length < 2 &&
    !periods[0]?.ends &&
    splitRivals(request).rivals.length === 0;
  return (
    UNITS.find((each) => each === by) ?? (((tell === 'average' && !share) || isFollowed) && !by ? 'month' : undefined)
  );
}

const RANKED: Request['by'][] = ['member', 'business', 'merchant', 'account'];

/** The same as one look may tell it: "Who spends more?" is by member, and "How has it changed?" by month. */
function simplify(request: Request): Request | undefined {
  const { change, by, order, than, periods } = request;
  if (!change || order || than.of.length + than.periods.length > 0 || periods.length > 1) return undefined;
  if (RANKED.includes(by) && (change === 'more' || change === 'less'))
    return { ...request, change: undefined, order: change === 'less' ? 'least' : 'most' };
  const unit = findUnit(request);
  return unit && !by ? { ...request, by: unit } : undefined;
}

function listByTime(request: Request, unit: Unit, today: string) {
  const { periods, order, tell, count, change } = request;
  // "Our biggest expense every month" and "3 days" ask for something else.
  if (periods.length > 1 || (order ? tell === 'average' : count !== undefined)) return [];
  const spans = listSpans(periods[0] ?? lastMonths(today, 12), unit, today, change !== undefined).slice(-MAX_SPANS);
  // A limit or a rate stays what is asked for.
  const left = tell === 'average' || tell === 'when' || tell === 'count' ? undefined : tell;
  const alone = { ...toAlone(request), by: undefined, tell: left, place: undefined, count: undefined };
  return spans.map((span) => ({ ...alone, limits: undefined, periods: [span] }));
}

/** "More than usual" holds a month against those of the year before it. */
function listUsual(request: Request, today: string) {
  const [month = whole(parse(today), 'month'), ...others] = request.periods;
  if (unitOf(month) !== 'month' || others.length > 0) return [];
  const before = listSpans({ ...lastMonths(month.startDate ?? today, 12) }, 'month', month.startDate ?? today).slice(
    0,
    12,
  );
  return [month, ...before].map((span) => ({ ...toAlone(request), against: undefined, periods: [span] }));
}

/** What has to be asked one after the other where one look doesn't tell it. */
function takeApart(request: Request, helpers: Helpers) {
  const unit = findUnit(request);
  if (request.against) return listUsual(request, helpers.today);
  return unit ? listByTime(request, unit, helpers.today) : listAlternatives(request, helpers.today);
}

/** The first of these requests that is about several things, each of which some measure knows. */
export async function findCombined(requests: Request[], helpers: Helpers) {
  for (const request of requests) {
    const each = takeApart(request, helpers);
    // One month is like the others.
    const asked = findUnit(request) || request.against ? each.slice(-1) : each;
    const held = await Promise.all(asked.map((one) => findHolder([one], helpers)));
    if (held.length > 0 && held.every(Boolean)) return request;
  }
  return undefined;
}

/** "What share of our income goes to housing?", "What part of our debt is the car loan?" */
async function tellShare(request: Request, helpers: Helpers): Promise<Attempt> {
  const { share, whole: named } = request;
  const [days] = listDays(request);
  const isOfDays = days && named.length === 0;
  // What was bought is a part of what was spent.
  const by = request.by === 'payment' ? undefined : request.by;
  const tell = request.tell === 'average' ? undefined : request.tell;
  const alone = { ...request, by, tell, share: undefined, whole: [] };
  // "Our savings rate" is what was saved of the income.
  const isOfSaving = request.about.includes('saving') && named.length === 0 && !days;
  if (by) return {};
  const side = isOfSaving ? ['income' as const] : share === 'any' || !share ? request.about : [share];
  const only = request.only.filter((each) => each !== days);
  const all = await answerRequest(
    { ...alone, about: side, of: isOfDays || isOfSaving ? request.of : named, only },
    helpers,
  );
  const sum = all.answer?.figure;
  if (!sum || sum.amount <= 0) return { doubt: all.doubt };
  if (request.of.length === 0 && !days && !isOfSaving) return {};
  const subject = all.answer?.subject ?? '';
  const isName = all.names?.some((name) => subject.startsWith(name));
  const ofWhat = toMarkdown(isName ? subject : lowerFirst(subject).replace(': ', ' for '));
  // "Restaurants as a share of food" are a part of it by themselves, and what housing takes of an income is spent.
  for (const about of isOfSaving ? [request.about] : share === 'any' ? [side] : [side, []]) {
    const ask = (of: Request['of']) => answerRequest({ ...alone, about, of }, helpers);
    const both = await ask([...request.of, ...named]);
    const { answer, names = [] } = both.answer ? both : await ask(request.of);
    const part = answer?.figure;
    if (!part || answer.isNothing || part.amount > sum.amount || part.unit !== sum.unit) continue;
    const own = names.filter((name) => !all.names?.includes(name));
    const what = isOfSaving ? 'saved' : isOfDays ? `on ${describeDays(days)}` : `for ${joinNames(own.map(toMarkdown))}`;
    const figure: Figure = {
      amount: Number(((100 * part.amount) / sum.amount).toFixed(1)),
      unit: 'percent',
      say: (amount, rest = '') => `${bold(amount, 'percent')}${rest} of ${ofWhat} is ${what}`,
      when: part.when,
    };
    const rest = request.tell === 'average' ? ' on average' : '';
    const told = `${figure.say(figure.amount, rest)}: ${bold(part.amount, part.unit)}.`;
    const sentences = [told, tellFigure(sum), answer.note];
    return { request, names, answer: { ...compose(answer.subject ?? '', sentences), figure } };
  }
  return {};
}

type Told = Answer & { figure: Figure; names: string[]; request: Request };

/** The answer to each of these, as long as all tell an amount of one kind. */
async function tellEach(requests: Request[], helpers: Helpers): Promise<{ told: Told[] } | Attempt> {
  const told: Told[] = [];
  for (const request of requests) {
    const { answer, doubt, names = [] } = await (request.share ? tellShare : answerRequest)(request, helpers);
    if (!answer?.figure) return doubt ? { request, doubt } : {};
    told.push({ ...answer, figure: answer.figure, names, request });
  }
  return told.length > 1 && told.every(({ figure }) => figure.unit === told[0]?.figure.unit) ? { told } : {};
}

/** "How much cash do I withdraw a month?", "In which month did most go to savings?" */
async function followEach(request: Request, told: Told[], unit: Unit, today: string) {
  // Where nothing was found, there are no words for a sum.
  const first = told.find(({ isNothing }) => !isNothing);
  if (!first) return told[0];
  const all = told.map(({ figure, request: { periods } }) => {
    const { startDate = '', endDate = '' } = periods[0] ?? {};
    return { startDate, endDate, amount: figure.amount, isWhole: endDate < today };
  });
  // What has begun lately has no average with the time before.
  const begin = first.figure.isLevel
    ? 0
    : Math.max(
        all.findIndex(({ amount }) => amount !== 0),
        0,
      );
  const spans = all.slice(begin);
  const period = { startDate: spans[0]?.startDate, endDate: spans.at(-1)?.endDate };
  return tellSeries(request, { subject: first.subject ?? '', unit, spans, figure: first.figure, period }, today);
}

type Change = Pick<Told, 'figure' | 'parts'>;

/** One time held against another, with what made the difference. */
function tellChange({ change, by, order, count, ...request }: Request, one: Told, other: Change) {
  const isOfParts = by !== undefined || order !== undefined;
  const asked = change === 'more' ? 1 : change === 'less' ? -1 : 0;
  // After a "no", what went the other way would only confuse.
  const isSo = difference(one.figure.amount, other.figure.amount) * asked > 0;
  const wanted = isOfParts || isSo ? asked : 0;
  const [now, before] = [one, other].map(({ parts = [] }) => {
    const sums = new Map<string, number>();
    for (const { name, amount } of parts) sums.set(name, (sums.get(name) ?? 0) + amount);
    return sums;
  });
  const rows = uniq([...(now?.keys() ?? []), ...(before?.keys() ?? [])])
    .map((name) => ({ name, amounts: [now?.get(name) ?? 0, before?.get(name) ?? 0] as const }))
    .map(({ name, amounts }) => ({ name, amounts, gap: difference(...amounts) }))
    .filter(({ gap }) => (wanted ? gap * wanted > 0 : gap !== 0))
    .sort((a, b) => Math.abs(b.gap) - Math.abs(a.gap));
  const sign = (gap: number) => `${gap > 0 ? '+' : ''}${formatDollars(gap)}`;
  const list = rows.slice(0, count ?? SHOWN_PARTS).map(({ name, gap }) => `${toMarkdown(name)} (${sign(gap)})`);
  const went = wanted > 0 ? 'went up' : wanted < 0 ? 'went down' : 'changed';
  const most = list.length > 0 ? `What ${went} most: ${joinNames(list)}.` : isOfParts && `Nothing ${went}.`;
  const [verdict, gap] = tellGap(one.figure, other.figure, { change, ...request });
  const table = tableBlock(
    [by ? upperFirst(by) : '', 'Change', 'Now', 'Before'],
    rows
      .slice(0, MAX_ROWS)
      .map((row) => [text(row.name), text(sign(row.gap)), ...row.amounts.map((each) => text(formatDollars(each)))]),
  );
  // "Where" asks for the parts, "how much" for the whole.
  const sentences = isOfParts ? [most, gap] : [verdict, gap, most];
  return compose(one.subject ?? '', [...sentences, one.note], one.figure.unit ? [] : table);
}

/** "Is that more than usual?" */
function tellUsual(request: Request, [now, ...others]: Told[], today: string) {
  const known = others.filter(({ recordsBegin, isNothing }) => !recordsBegin && !isNothing);
  const [first, last] = [known[0]?.request.periods[0], known.at(-1)?.request.periods[0]];
  if (!now || !first || !last) return undefined;
  const average = (amounts: number[]) => Math.round((sumBy(amounts, (amount) => amount) * 100) / known.length) / 100;
  const parts = Map.groupBy(
    known.flatMap((each) => each.parts ?? []),
    ({ name }) => name,
  );
  const when = `in an average month ${describePeriod({ startDate: first.startDate, endDate: last.endDate }, today)}`;
  return tellChange(request, now, {
    figure: { ...now.figure, amount: average(known.map(({ figure }) => figure.amount)), when },
    parts: [...parts].map(([name, each]) => ({ name, amount: average(each.map(({ amount }) => amount)) })),
  });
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
  if (!one || !other || !most || !least) return undefined;
  if (told.every(({ isNothing }) => isNothing))
    return {
      ...one,
      ...compose(
        one.subject ?? '',
        told.map(({ figure }) => tellFigure(figure)),
      ),
    };
  if (isSameOf(told) && request.except.length === 0) {
    const begin = other.recordsBegin;
    const when = other.figure.when || describePeriod(other.request.periods[0] ?? {}, today);
    if (!begin) return tellChange(request, one, { ...other, figure: { ...other.figure, when } });
    const noPast = `Your records begin on ${formatDay(begin)}, so there is no earlier time to compare this with.`;
    return compose(one.subject ?? '', [tellFigure(one.figure), noPast]);
  }
  // "Which went up more this year?" asks by how much each has grown, and not how much there is.
  const isOfGrowth = request.change && request.periods.length > 0 && one.names.join() !== other.names.join();
  if (one.figure.isLevel && isOfGrowth) return undefined;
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
  // There are more weekdays than days at the end of a week.
  const ofOneDay = told.flatMap(({ figure, request: { only, periods } }) =>
    listDays({ only }).map((on) => {
      const count = countWeekdays(periods[0] ?? {}, toWeekdays(on), today);
      return { on, amount: count > 0 ? figure.amount / count : NaN };
    }),
  );
  const dearest = ofOneDay.some(({ amount }) => isNaN(amount))
    ? undefined
    : maxBy(ofOneDay, ({ amount }) => amount)?.on;
  const perDay = (dearest === 'weekends' || dearest === 'weekdays') && `A single day comes to more on ${dearest}.`;
  const notes = uniq(told.flatMap(({ note }) => note ?? []));
  return {
    ...compose(one.subject ?? '', [...told.map(({ figure }) => tellFigure(figure)), result, perDay, ...notes]),
    one: name,
  };
}

/** Answers of several, held against each other or told month by month, whatever they are about. */
export async function combine(request: Request, helpers: Helpers): Promise<Attempt> {
  const { share, change, than, sumLimits, against } = request;
  // What a change is a share of, isn't said.
  // "How much more is there to pay?" compares nothing.
  if (change === 'more' && request.only.includes('unpaid') && than.periods.length === 0) return {};
  const isOpen = share && change && than.periods.length === 0 && !request.about.includes('saving');
  if (sumLimits || isOpen) return {};
  const simple = simplify(request);
  const known = simple ? await answerRequest(simple, helpers) : {};
  if (known.answer) return { ...known, request };
  const unit = findUnit(request);
  const each = takeApart(request, helpers);
  if (each.length === 0 && share) return { ...(await tellShare(request, helpers)), request };
  const found = await tellEach(each, helpers);
  if (!('told' in found)) return { ...found, request };
  const { told } = found;
  const { today } = helpers;
  // Where one of them had nothing lately, both are told for a year.
  const isUneven = uniq(told.map(({ figure }) => figure.when)).length > 1;
  if (isUneven && [request, ...told.map((one) => one.request)].every(({ periods }) => periods.length === 0))
    return combine({ ...request, periods: [lastMonths(today, 12)] }, helpers);
  const answer = against
    ? tellUsual(request, told, today)
    : unit
      ? await followEach(request, told, unit, today)
      : tellSides(request, told, today);
  return answer ? { request, answer } : {};
}
