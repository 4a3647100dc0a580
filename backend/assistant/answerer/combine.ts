import { dropWhile, range } from 'es-toolkit';
import { isBeforeRecords } from '../../coverage/rule.ts';
import { shiftDay } from '../../frame/dates.ts';
import { answerRequest, type Attempt, type Helpers } from './answerRequest.ts';
import { tellSides, tellUsual, type Told } from './compare.ts';
import { findUnit, listByTime, listSides, listUsual } from './listEach.ts';
import { tellSeries } from './overTime.ts';
import { shift, usualMonth, type Unit } from './periods.ts';
import { findGap } from './records.ts';
import { hasDirection, RANKS, type Request } from './request.ts';
import { tellShare, tellTimes } from './share.ts';

const RANKED: Request['by'][] = ['member', 'business', 'merchant', 'account'];

/** The same as one look may tell it: "Who spends more?" is by member, and "How has it changed?" by month. */
function simplify(request: Request, unit: Unit | undefined): Request | undefined {
  const { change, by } = request;
  if (!change) return undefined;
  if (RANKED.includes(by) && hasDirection(request)) return { ...request, change: undefined, order: RANKS[change] };
  return unit && !by ? { ...request, by: unit } : undefined;
}

/** The answer to each of these, as long as all tell an amount of one kind. */
async function tellEach(requests: Request[], helpers: Helpers): Promise<{ told?: Told[]; doubt?: Attempt['doubt'] }> {
  const told: Told[] = [];
  const rivals = requests.flatMap(({ of }) => of.map(({ text }) => text));
  for (const request of requests) {
    // Beside others, -9% is a savings rate like any. Who spent twice what came in has none.
    const attempt = request.share ? tellShare(request, helpers, -1) : answerRequest({ ...request, rivals }, helpers);
    const { answer, doubt, names = [] } = await attempt;
    if (!answer?.figure) return { doubt };
    told.push({ ...answer, figure: answer.figure, names, request });
  }
  const kinds = new Set(told.map(({ figure }) => `${figure.unit} ${figure.isLevel}`));
  if (told.length > 1 && kinds.size === 1) return { told };
  // "Is daycare more than the mortgage?" is about what one pays, and not about what is owed.
  if (kinds.size < 2 || requests.some(({ about }) => about.length > 0)) return {};
  return tellEach(
    requests.map((each) => ({ ...each, about: ['payments'] })),
    helpers,
  );
}

/** "Has the internet gone up?" asks for the last time that it has changed, and what it was before. */
async function lookBack({ periods, than, by }: Request, told: Told[], helpers: Helpers) {
  const [now, before] = told;
  const [last] = before?.request.periods ?? [];
  if (!now || !before || !last || told.length > 2 || now.figure.amount !== before.figure.amount) return told;
  // "Why is it lower?" may ask for what hasn't come yet.
  const whole = by ? (last.beside ?? []) : [];
  const isOfAnyTime = periods.length + than.periods.length === 0;
  const months = isOfAnyTime ? range(1, 12).map((count) => shift(last, 'month', -count)) : [];
  for (const period of [...whole, ...months]) {
    const { told: [, then] = [] } = await tellEach([now.request, { ...before.request, periods: [period] }], helpers);
    if (!then || findGap(now.records, then.records)) break;
    if (then.figure.amount !== now.figure.amount) return [now, then];
  }
  return told;
}

/** "How much cash do I withdraw a month?", "In which month did most go to savings?" */
function followEach(request: Request, told: Told[], unit: Unit, today: string) {
  // Where nothing was found, there are no words for a sum.
  const first = told.find(({ isNothing }) => !isNothing);
  if (!first || told.every(({ figure }) => figure.amount === 0)) return told.at(-1);
  // What one has, or has left, isn't so much a week, though it may grow by that.
  const isHeld = first.figure.isLevel ?? request.about.includes('budget');
  if (isHeld && request.tell === 'average' && !request.change) return undefined;
  const all = told.map(({ figure, records, request: { periods } }) => {
    const { startDate = '', endDate = '' } = periods[0] ?? {};
    const isRecorded = !records || !isBeforeRecords(records.time, records.begin);
    return { startDate, endDate, amount: figure.amount, isWhole: isRecorded && endDate < today };
  });
  // What has begun lately has no average with the time before.
  const spans = dropWhile(all, ({ amount }) => amount === 0);
  const period = { startDate: spans[0]?.startDate, endDate: spans.at(-1)?.endDate };
  return tellSeries(request, { subject: first.subject ?? '', unit, spans, figure: first.figure, period }, today);
}

/** Figures of several names, times or parts, held against each other, whatever they are about. */
export async function combine(asked: Request, helpers: Helpers): Promise<Attempt> {
  const { today } = helpers;
  const { share, against, only, times, periods } = asked;
  if (times) return tellTimes(asked, helpers);
  if (only.includes('coming')) return {};
  // "Lately" is held against other months as this one.
  const isLately = periods[0]?.startDate === shiftDay(today, { months: -1, days: 1 });
  const request = isLately ? { ...asked, periods: [usualMonth(today)] } : asked;
  const unit = findUnit(request);
  const simple = simplify(request, unit);
  const known = simple ? await answerRequest(simple, helpers) : {};
  if (known.answer) return { ...known, request };
  const each = against
    ? listUsual(request, today)
    : unit
      ? listByTime(request, unit, today)
      : listSides(request, today);
  if (each.length === 0 && share) return { ...(await tellShare(request, helpers)), request };
  const { told: found, doubt } = await tellEach(each, helpers);
  // Where one of the months has no savings rate, dollars can be told of all.
  if (!found && share && asked.about.includes('saving')) {
    const inDollars = { ...asked, share: undefined };
    const saved = await answerRequest(inDollars, helpers);
    return saved.answer ? { request: inDollars, ...saved } : combine(inDollars, helpers);
  }
  if (!found) return { request, doubt };
  const told = await lookBack(request, found, helpers);
  const answer = against
    ? tellUsual(request, told, today)
    : unit
      ? await followEach(request, told, unit, today)
      : tellSides(request, told, today);
  return answer ? { request, answer: { ...answer, isNothing: told.every((side) => side.isNothing) } } : {};
}
