import { isEqual, sortBy, sumBy, takeWhile, uniq, uniqBy, upperFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import { formatDollars, tableBlock, text } from '../blocks/blocks.ts';
import { difference } from '../tools/readMoney.ts';
import { toWeekdays } from '../tools/transactionFilters.ts';
import type { Answer, Figure } from '../types.ts';
import { describeDays } from './ask.ts';
import { joinNames } from './findNames.ts';
import { countWeekdays, describePeriod, nameSpan, unitOf } from './periods.ts';
import { findGap } from './records.ts';
import { listDays, type Request } from './request.ts';
import {
  bold,
  compose,
  directionOf,
  formatGap,
  isOfLeast,
  judgeGap,
  listCauses,
  tellCauses,
  tellFigure,
  tellGap,
} from './sentences.ts';

const MAX_ROWS = 12;
const DIFFERENCE = { lead: 'Most of the difference' };

/** The answer to one of several requests that are held against each other. */
export type Told = Answer & { figure: Figure; names: string[]; request: Request };

type Side = Pick<Told, 'figure' | 'parts' | 'note'>;

/** What both are made of, with what it came to in each. */
function listGaps(one: Side, other: Side) {
  const sides = [one.parts ?? [], other.parts ?? []];
  return uniqBy(sides.flat(), ({ name }) => name).map(({ name, cell = text(name) }) => {
    const [now = 0, before = 0] = sides.map((parts) => sumBy(parts, (part) => (part.name === name ? part.amount : 0)));
    return { name, cell, now, before, amount: difference(now, before) };
  });
}

/** One time held against another, with what made the difference. */
function tellChange(request: Request, one: Told, other: Side) {
  const { change, by, order, place, count, about } = request;
  const gaps = listGaps(one, other);
  // "Where" asks for the parts, "how much" for the whole.
  const isOfParts = (by !== undefined && by !== 'payment') || (order !== undefined && !place);
  if (isOfParts && gaps.length === 0) return undefined;
  const gap = difference(one.figure.amount, other.figure.amount);
  const asked = directionOf(change, one.figure);
  // "Why?" is told by what made it so, and "What changed most?" by either.
  const ofParts = asked || (change && !order ? gap : 0);
  const direction = isOfParts ? ofParts : asked && gap;
  const rows = listCauses(gaps, direction);
  const most = tellCauses(rows, direction, { count, ...(about.includes('saving') && DIFFERENCE) });
  const [verdict, distance] = tellGap(one.figure, other.figure, request);
  const sentences = isOfParts
    ? [verdict && (most ? 'Yes.' : 'No.'), most || 'Nothing did.', distance]
    : [verdict, distance, most];
  const first = rows[0]?.cell;
  const table = tableBlock(
    [first?.type === 'entity' ? upperFirst(first.entityType) : 'What', 'Change', 'Now', 'Before'],
    rows
      .slice(0, MAX_ROWS)
      .map(({ cell, amount, now, before }) => [
        cell,
        ...[formatGap(amount), formatDollars(now), formatDollars(before)].map(text),
      ]),
  );
  return compose(one.subject ?? '', [...sentences, one.note ?? other.note], table);
}

/** "Is that more than usual?" */
export function tellUsual(request: Request, [now, ...others]: Told[], today: string) {
  if (!now) return undefined;
  const recorded = takeWhile(others, ({ records }) => !findGap(now.records, records));
  const known = recorded.filter(({ isNothing }) => !isNothing);
  const periods = known.flatMap((each) => each.request.periods);
  const [last] = periods;
  if (!last) {
    const gap = findGap(now.records, others[recorded.length]?.records);
    return gap
      ? compose(now.subject ?? '', [tellFigure(now.figure), `${gap}, so I can't tell what is usual.`])
      : undefined;
  }
  const when = describePeriod({ startDate: periods.at(-1)?.startDate, endDate: last.endDate }, today);
  return tellChange(request, now, {
    figure: {
      ...now.figure,
      amount: sumBy(known, ({ figure }) => figure.amount / known.length),
      when: known.length > 1 ? `in an average ${unitOf(last)} ${when}` : when,
    },
    parts: known.flatMap(({ parts = [] }) => parts.map((part) => ({ ...part, amount: part.amount / known.length }))),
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
  const [atEnd, before] = (['weekends', 'weekdays'] as const).map((days) => {
    const side = told.find(({ request }) => request.only.includes(days));
    return side && side.figure.amount / countWeekdays(side.request.periods[0] ?? {}, toWeekdays(days), today);
  });
  if (!atEnd || !before) return undefined;
  return `A single day comes to more on ${atEnd > before ? 'weekends' : 'weekdays'}.`;
}

/** Several answers held against each other: two times, two names, or what is left of one without the other. */
export function tellSides(request: Request, told: Told[], today: string) {
  const [one, other] = told;
  if (!one || !other) return undefined;
  const { except, change, order, by } = request;
  const { subject = '', figure } = one;
  const each = told.map((side) => tellFigure(side.figure));
  const distance = difference(figure.amount, other.figure.amount);
  if (except.length > 0) return compose(subject, [...each, `That leaves ${bold(distance, figure.unit)}.`]);
  const isOfTimes = told.every(({ request: { of, only } }) => isEqual([of, only], [one.request.of, one.request.only]));
  const unknown = isOfTimes ? told.map(({ records }) => findGap(one.records, records)).find((gap) => gap) : undefined;
  const [period = {}] = other.request.periods;
  if (unknown) {
    const [whole = period] = period.beside ?? [];
    return told.length > 2
      ? compose(subject, [...each, `${unknown}, so I can't compare them.`])
      : compose(subject, [tellFigure(figure), `${unknown}, so I can't compare that with ${nameSpan(whole, today)}.`]);
  }
  // What hasn't come yet is neither more nor less.
  if (one.isNothing && request.isYesOrNo && !request.isChoice) return one;
  if (told.length === 2 && isOfTimes) {
    const when = other.figure.when || describePeriod(period, today);
    return tellChange(request, one, { ...other, figure: { ...other.figure, when } });
  }
  // "Which went up more this year?" asks by how much each has grown, and not how much there is.
  if (figure.isLevel && change && request.periods.length > 0) return undefined;
  const isLeast = directionOf(change, figure) < 0 || isOfLeast(order, figure);
  const ranked = sortBy(told, [({ figure: { amount } }) => (isLeast ? amount : -amount)]);
  const [first = one, last = other] = [ranked[0], ranked.at(-1)];
  const chosen = nameOf(first, told, today);
  // What one has is a part of what all have.
  if (!chosen) return undefined;
  const gap = Math.abs(difference(first.figure.amount, last.figure.amount));
  const [rank, more] = isLeast ? ['least', 'less'] : ['most', 'more'];
  const lead =
    told.length > 2
      ? `The ${rank} is`
      : `That is ${bold(gap, figure.unit === 'percent' ? 'points' : figure.unit)} ${more}`;
  const result = gap === 0 ? 'That is the same.' : `${lead} for ${toMarkdown(chosen)}.`;
  const causes = by === 'anything' && tellCauses(listGaps(first, last), 0, DIFFERENCE);
  const verdict = told.length === 2 && judgeGap(distance, request, figure);
  const notes = uniq(told.flatMap(({ note }) => note ?? []));
  // "Doctors and the pharmacy" asks for both, and for no difference.
  const isHeld = [change, order, request.isChoice, request.than.of[0]].some(Boolean);
  return {
    ...compose(subject, [verdict, ...each, isHeld && result, causes, tellOfOneDay(told, today), ...notes]),
    one: chosen,
  };
}
