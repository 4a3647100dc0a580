import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { difference, type Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import {
  cutAlike,
  describePeriod,
  findCurrent,
  findEarlier,
  lastDays,
  RECENT_DAYS,
  toComparedWeek,
  unitOf,
  type Period,
} from '../../periods.ts';
import { tellOfNoPast } from '../../records.ts';
import { bold, compose } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { addUpMoney } from './addUpMoney.ts';
import { chooseDimension, listRows, SHOWN_ROWS, tellOfNothing, toSide, toSpan } from './sums.ts';

export const toComparison = ({ startDate, endDate }: Period) => ({
  comparedStartDate: startDate,
  comparedEndDate: endDate,
});

/** The two periods that a question compares: the later one, and the one that it is held against. */
export function toPair({ has, periods, today }: Reading, fallback: Period) {
  const [only] = periods;
  // "More than last month" is about this one.
  // A season or a holiday has no counterpart now.
  const since =
    only?.since && ['year', 'quarter', 'month', 'week'].includes(unitOf(only.since) ?? '') ? only.since : undefined;
  const past = since ?? (has('compare') && only?.endDate && only.endDate < today ? only : undefined);
  const isHeldAgainst = periods.length === 1 && past;
  const asked = isHeldAgainst ? [findCurrent(past, today) ?? only, past] : periods;
  const [first = fallback, second] = asked.map((period) => period && toComparedWeek(period, today));
  const [now, named] = second && (second.startDate ?? '') > (first.startDate ?? '') ? [second, first] : [first, second];
  const before = named ? cutAlike(named, now, today) : findEarlier(now, today);
  return before && { now, before };
}

export async function compareMoney(reading: Reading, by: Dimension | undefined) {
  const { has, names, today, runTool } = reading;
  const pair = toPair(reading, lastDays(today, RECENT_DAYS));
  if (!pair) return undefined;
  const { kind, tell, title } = toSide(reading);
  const wanted = has('less') ? 'less' : has('more') ? 'more' : undefined;
  const isWhole = names.matches.length === 0 || has('why');
  const dimension = by ?? (isWhole ? chooseDimension(reading) : undefined);
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...names.filters,
    ...toSpan(pair.now),
    ...toComparison(pair.before),
    kind,
    by: dimension,
    changes: wanted,
  });
  if (data.total.count === 0 && !data.before?.count) return tellOfNothing(reading, pair.now);
  const noPast = tellOfNoPast(pair.before, data.recordsBegin);
  if (noPast) return addUpMoney({ ...reading, periods: [pair.now] }, by, noPast);
  const before = data.before?.[kind] ?? 0;
  const change = difference(data.total[kind], before);
  const isAlike =
    change === 0 ? 'exactly as much as' : `${bold(Math.abs(change))} ${change > 0 ? 'more' : 'less'} than`;
  const top = data.rows.slice(0, SHOWN_ROWS);
  const changeOf = (row: (typeof top)[number]) => {
    const dollars = difference(row[kind], row.before?.[kind] ?? 0);
    return `${dollars > 0 ? '+' : ''}${formatDollars(dollars)}`;
  };
  const direction = wanted === 'more' ? 'went up' : wanted === 'less' ? 'went down' : 'changed';
  const whole = `${tell(bold(data.total[kind]))} ${describePeriod(pair.now, today)}, ${isAlike} ${describePeriod(pair.before, today)} (${formatDollars(before)}).`;
  const parts =
    top.length > 0 ? `What ${direction} most: ${listRows(top, changeOf)}.` : dimension && `Nothing ${direction}.`;
  // "Where" asks for the parts, "how much" for the whole.
  return compose(title, by ? [parts, whole] : [whole, parts], blocks);
}
