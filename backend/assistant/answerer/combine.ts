import { shiftDay } from '../../frame/dates.ts';
import { listAlternatives, toAlone } from './alternatives.ts';
import { answerRequest, type Attempt, type Helpers } from './answerRequest.ts';
import { UNITS } from './calendarWords.ts';
import { tellSides, tellUsual, type Told } from './compare.ts';
import { tellSeries } from './overTime.ts';
import { listSpans, parse, shift, unitOf, usualMonth, usualYear, whole, type Unit } from './periods.ts';
import { splitRivals, type Request } from './request.ts';
import { tellShare } from './share.ts';

const MAX_SPANS = 31;

/** "By month", "on average", "How has it changed?" and "than usual" ask for the same of one month after the other. */
function findUnit(request: Request) {
  const { about, of, periods, than, by, tell, change, order, against, share } = request;
  // Christmas is no usual day.
  if (against) return (!periods[0]?.day && unitOf(periods[0] ?? {})) || 'month';
  if (than.of.length + than.periods.length > 0) return undefined;
  const isFollowed =
    // "When did it go up?" is told by the months in which it did.
    (change === 'any' || change === 'state' || (change && tell === 'when')) &&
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
  const { change, by, order, than, periods, against } = request;
  if (!change || order || against || than.of.length + than.periods.length > 0 || periods.length > 1) return undefined;
  if (RANKED.includes(by) && (change === 'more' || change === 'less'))
    return { ...request, change: undefined, order: change === 'less' ? 'least' : 'most' };
  const unit = findUnit(request);
  return unit && !by ? { ...request, by: unit } : undefined;
}

/** The same for one month after the other, or the like. "More than usual" holds this one against the twelve before it. */
function listByTime(request: Request, unit: Unit, today: string) {
  const { periods, order, tell, count, change, against } = request;
  // "Our biggest expense every month" and "3 days" ask for something else.
  if (periods.length > 1 || (order ? tell === 'average' : count !== undefined)) return [];
  const [now = against ? whole(parse(today), unit) : usualYear(today)] = periods;
  if (against && unitOf(now) !== unit) return [];
  const before = {
    startDate: shift(now, unit, -12).startDate,
    endDate: now.startDate && shiftDay(now.startDate, { days: -1 }),
  };
  const spans = against
    ? [now, ...listSpans(before, unit, today)]
    : listSpans(now, unit, today, change !== undefined).slice(-MAX_SPANS);
  const alone: Request = {
    ...toAlone(request),
    except: request.except,
    against: undefined,
    by: against && request.by,
    // A limit or a rate stays what is asked for.
    tell: tell === 'average' || tell === 'when' || tell === 'count' ? undefined : tell,
    place: undefined,
    count: undefined,
    limits: against && request.limits,
  };
  return spans.map((span) => ({ ...alone, periods: [span] }));
}

/** The answer to each of these, as long as all tell an amount of one kind. */
async function tellEach(requests: Request[], helpers: Helpers): Promise<{ told: Told[] } | Attempt> {
  const told: Told[] = [];
  for (const request of requests) {
    const { answer, doubt, names = [] } = await (request.share ? tellShare : answerRequest)(request, helpers);
    if (!answer?.figure) return doubt ? { request, doubt } : {};
    told.push({ ...answer, figure: answer.figure, names, request });
  }
  const kinds = new Set(told.map(({ figure }) => `${figure.unit} ${figure.isLevel}`));
  return told.length > 1 && kinds.size === 1 ? { told } : {};
}

/** "Has the internet gone up?" asks for the last time that it has changed, and what it was before. */
async function lookBack({ periods, than, by }: Request, told: Told[], helpers: Helpers) {
  const [now, before, another] = told;
  const [last] = before?.request.periods ?? [];
  if (!now || !before || !last || another || now.figure.amount !== before.figure.amount) return told;
  // "Why is it lower?" may ask for what hasn't come yet.
  const whole = by ? (last.beside ?? []) : [];
  const isOfAnyTime = periods.length + than.periods.length === 0;
  const months = Array.from({ length: isOfAnyTime ? 11 : 0 }, (_, index) => shift(last, 'month', -index - 1));
  for (const period of [...whole, ...months]) {
    const found = await tellEach([now.request, { ...before.request, periods: [period] }], helpers);
    const [, then] = 'told' in found ? found.told : [];
    if (!then || then.recordsBegin) break;
    if (then.figure.amount !== now.figure.amount) return [now, then];
  }
  return told;
}

/** "How much cash do I withdraw a month?", "In which month did most go to savings?" */
async function followEach(request: Request, told: Told[], unit: Unit, today: string) {
  // Where nothing was found, there are no words for a sum.
  const first = told.find(({ isNothing }) => !isNothing);
  if (!first) return told[0];
  // What one has, or has left, isn't so much a week, though it may grow by that.
  const isHeld = first.figure.isLevel ?? request.about.includes('budget');
  if (isHeld && request.by && request.tell === 'average' && !request.change) return undefined;
  const all = told.map(({ figure, request: { periods } }) => {
    const { startDate = '', endDate = '' } = periods[0] ?? {};
    return { startDate, endDate, amount: figure.amount, isWhole: endDate < today };
  });
  // What has begun lately has no average with the time before.
  const begin = first.figure.isLevel ? 0 : all.findIndex(({ amount }) => amount !== 0);
  const spans = all.slice(Math.max(begin, 0));
  const period = { startDate: spans[0]?.startDate, endDate: spans.at(-1)?.endDate };
  return tellSeries(request, { subject: first.subject ?? '', unit, spans, figure: first.figure, period }, today);
}

/** Answers of several, held against each other or told month by month, whatever they are about. */
export async function combine(asked: Request, helpers: Helpers): Promise<Attempt> {
  const { today } = helpers;
  const { share, change, sumLimits, about, against } = asked;
  // "Lately" is held against other months as this one.
  const isLately = (change ?? against) && asked.periods[0]?.startDate === shiftDay(today, { months: -1, days: 1 });
  const request = isLately ? { ...asked, periods: [usualMonth(today)] } : asked;
  // What a change is a share of isn't said.
  if (sumLimits || request.only.includes('coming') || (share && change && !about.includes('saving'))) return {};
  const simple = simplify(request);
  const known = simple ? await answerRequest(simple, helpers) : {};
  if (known.answer) return { ...known, request };
  const unit = findUnit(request);
  const each = unit ? listByTime(request, unit, today) : listAlternatives(request, today);
  if (each.length === 0 && share) return { ...(await tellShare(request, helpers)), request };
  const found = await tellEach(each, helpers);
  if (!('told' in found)) return { ...found, request };
  const sides = await lookBack(request, found.told, helpers);
  const answer = request.against
    ? tellUsual(request, sides, today)
    : unit
      ? await followEach(request, sides, unit, today)
      : tellSides(request, sides, today);
  return answer ? { request, answer: { ...answer, isNothing: sides.every((side) => side.isNothing) } } : {};
}
