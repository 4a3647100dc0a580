import { isEqual, maxBy, minBy, partition, sortBy, sumBy, uniq, upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { formatDollars, tableBlock, text } from '../blocks/blocks.ts';
import { difference, sumDollars } from '../tools/readMoney.ts';
import { toWeekdays } from '../tools/transactionFilters.ts';
import type { Answer, Figure } from '../types.ts';
import { describeDays } from './ask.ts';
import { joinNames } from './findNames.ts';
import { isOfEach } from './listEach.ts';
import { countWeekdays, describePeriod, nameSpan, unitOf } from './periods.ts';
import { listDays, type Request } from './request.ts';
import {
  bold,
  compose,
  directionOf,
  formatDay,
  formatGap,
  isOfLeast,
  judgeGap,
  tellCauses,
  tellFigure,
  tellGap,
} from './sentences.ts';

const MAX_ROWS = 12;

/** The answer to one of several requests that are held against each other. */
export type Told = Answer & { figure: Figure; names: string[]; request: Request };

type Side = Pick<Told, 'figure' | 'parts' | 'note'>;

/** What both are made of, with what it came to in each. */
function listGaps(one: Side, other: Side) {
  const parts = [one, other].flatMap((side) => (side.parts ?? []).map((part) => ({ ...part, isNow: side === one })));
  return [...Map.groupBy(parts, ({ name }) => name)].map(([name, all]) => {
    const [now = 0, before = 0] = partition(all, ({ isNow }) => isNow).map((each) =>
      sumDollars(each, ({ amount }) => amount),
    );
    return { name, cell: all[0]?.cell, amounts: [now, before], amount: difference(now, before) };
  });
}

/** One time held against another, with what made the difference. */
function tellChange({ change, by, order, count, about, ...request }: Request, one: Told, other: Side) {
  const isOfParts = (by !== undefined && by !== 'payment') || order !== undefined;
  if (isOfParts && !one.parts?.length && !other.parts?.length) return undefined;
  const asked = directionOf(change, one.figure);
  const gap = difference(one.figure.amount, other.figure.amount);
  // "Why?" is told by what made it so, and "What changed most?" by either.
  const isWhy = asked !== 0 || (isOfParts && change && !order);
  const wanted = (isOfParts && asked) || (isWhy ? Math.sign(gap) : 0);
  const gaps = listGaps(one, other).filter(({ amount }) => (wanted ? amount * wanted > 0 : amount !== 0));
  const rows = sortBy(gaps, [({ amount }) => -Math.abs(amount)]);
  const most = tellCauses(rows, wanted, { count, isSaved: about.includes('saving') });
  const nothing = isOfParts && gap !== 0 && `Nothing ${wanted > 0 ? 'went up' : 'went down'}.`;
  const [verdict, distance] = tellGap(one.figure, other.figure, { change, ...request });
  const first = rows[0]?.cell;
  const heading = first?.type === 'entity' ? first.entityType : (by?.replace('anything', 'where') ?? '');
  const table = tableBlock(
    [upperFirst(heading), 'Change', 'Now', 'Before'],
    rows
      .slice(0, MAX_ROWS)
      .map((row) => [
        row.cell ?? text(row.name),
        ...[formatGap(row.amount), ...row.amounts.map(formatDollars)].map(text),
      ]),
  );
  // "Where" asks for the parts, "how much" for the whole.
  const ofParts = verdict && (rows.length > 0 ? 'Yes.' : 'No.');
  const sentences = isOfParts ? [ofParts, most || nothing, distance] : [verdict, distance, most];
  return compose(one.subject ?? '', [...sentences, one.note ?? other.note], one.figure.unit ? [] : table);
}

/** "Is that more than usual?" */
export function tellUsual(request: Request, [now, ...others]: Told[], today: string) {
  const known = others.filter(({ recordsBegin, isNothing }) => !recordsBegin && !isNothing);
  const [first, last] = [known[0]?.request.periods[0], known.at(-1)?.request.periods[0]];
  if (!now || !first || !last) return undefined;
  const average = (amounts: number[]) => Math.round((sumBy(amounts, (amount) => amount) * 100) / known.length) / 100;
  const parts = Map.groupBy(
    known.flatMap((each) => each.parts ?? []),
    ({ name }) => name,
  );
  const when = `in an average ${unitOf(first)} ${describePeriod({ startDate: first.startDate, endDate: last.endDate }, today)}`;
  return tellChange(request, now, {
    figure: { ...now.figure, amount: average(known.map(({ figure }) => figure.amount)), when },
    parts: [...parts].map(([name, each]) => ({ name, amount: average(each.map(({ amount }) => amount)) })),
  });
}

/** What tells one of them from the others: its names, its days or its time. */
function nameOf({ names, request }: Told, told: Told[], today: string) {
  const own = names.filter((name) => told.some((each) => !each.names.includes(name)));
  const [days] = listDays(request);
  const [period] = request.periods;
  return joinNames(own) || (days ? describeDays(days) : period ? nameSpan(period, today) : '');
}

/** There are more weekdays than days at the end of a week, so a single day is told as well. */
function tellOfOneDay(told: Told[], today: string) {
  const ofOne = told.flatMap(({ figure, request: { only, periods } }) =>
    listDays({ only }).map((on) => ({
      on,
      amount: figure.amount / countWeekdays(periods[0] ?? {}, toWeekdays(on), today),
    })),
  );
  const most = maxBy(ofOne, ({ amount }) => amount)?.on;
  const isOfKinds = most === 'weekends' || most === 'weekdays';
  return isOfKinds && ofOne.every(({ amount }) => isFinite(amount)) && `A single day comes to more on ${most}.`;
}

/** Several answers held against each other: two times, two names, or what is left of one without the other. */
export function tellSides(request: Request, told: Told[], today: string) {
  const [one, other] = told;
  const most = maxBy(told, ({ figure }) => figure.amount);
  const least = minBy(told, ({ figure }) => figure.amount);
  if (!one || !other || !most || !least) return undefined;
  const subject = one.subject ?? '';
  const each = told.map(({ figure }) => tellFigure(figure));
  const { except, change, periods, order, by } = request;
  const { unit } = one.figure;
  // A shop may be where some of the groceries come from, so these don't add up.
  if (isOfEach(request)) return compose(subject, each);
  const distance = difference(one.figure.amount, other.figure.amount);
  if (except.length > 0) return compose(subject, [...each, `That leaves ${bold(distance, unit)}.`]);
  const isOfTimes = told.every(({ request: { of, only } }) => isEqual([of, only], [one.request.of, one.request.only]));
  if (told.length === 2 && isOfTimes) {
    const begin = other.recordsBegin;
    const noPast = `Your records begin on ${formatDay(begin ?? '')}, so there is no earlier time to compare this with.`;
    const when = other.figure.when || describePeriod(other.request.periods[0] ?? {}, today);
    return begin
      ? compose(subject, [tellFigure(one.figure), noPast])
      : tellChange(request, one, { ...other, figure: { ...other.figure, when } });
  }
  // "Which went up more this year?" asks by how much each has grown, and not how much there is.
  if (one.figure.isLevel && change && periods.length > 0 && !isOfTimes) return undefined;
  const isLeast = directionOf(change, one.figure) < 0 || isOfLeast(order, one.figure);
  const [first, last] = isLeast ? [least, most] : [most, least];
  const chosen = nameOf(first, told, today);
  // What one has is a part of what all have.
  if (!chosen) return undefined;
  const gap = bold(difference(most.figure.amount, least.figure.amount), unit === 'percent' ? 'points' : unit);
  const [rank, more] = isLeast ? ['least', 'less'] : ['most', 'more'];
  const result =
    most.figure.amount === least.figure.amount
      ? 'That is the same.'
      : told.length > 2
        ? `The ${rank} is for ${toMarkdown(chosen)}.`
        : `That is ${gap} ${more} for ${toMarkdown(chosen)}.`;
  const causes = by === 'anything' && tellCauses(listGaps(first, last), isLeast ? -1 : 1, { isOfNames: true });
  const verdict = told.length === 2 && judgeGap(distance, request, one.figure);
  const notes = uniq(told.flatMap(({ note }) => note ?? []));
  return { ...compose(subject, [verdict, ...each, result, causes, tellOfOneDay(told, today), ...notes]), one: chosen };
}
