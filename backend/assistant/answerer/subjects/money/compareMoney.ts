import { sortBy } from 'es-toolkit';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { difference, type Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describeNames, type Names } from '../../findNames.ts';
import {
  alignYear,
  cutAlike,
  describePeriod,
  findCurrent,
  findEarlier,
  lastDays,
  RECENT_DAYS,
  shiftBack,
  toComparedWeek,
  unitOf,
  type Period,
} from '../../periods.ts';
import { tellOfNoPast } from '../../records.ts';
import { bold, compose } from '../../sentences.ts';
import type { Reading } from '../../subject.ts';
import { addUpMoney } from './addUpMoney.ts';
import {
  chooseDimension,
  INCOME_LEADS,
  listRows,
  SHOWN_ROWS,
  tellOfNothing,
  tellOfShared,
  toSide,
  toSpan,
} from './sums.ts';

export const toComparison = ({ startDate, endDate }: Period) => ({
  comparedStartDate: startDate,
  comparedEndDate: endDate,
});

/** The two periods that a question compares: the later one, and the one that it is held against. */
export function toPair({ has, periods, today }: Reading, fallback: Period) {
  const [only] = periods;
  // A season or a holiday has no counterpart now.
  const since =
    only?.since && ['year', 'quarter', 'month', 'week'].includes(unitOf(only.since) ?? '') ? only.since : undefined;
  const past = since ?? (has('compare') && only?.endDate && only.endDate < today ? only : undefined);
  // "More than last month" is about this one.
  const isHeldAgainst = periods.length === 1 && past;
  const asked = isHeldAgainst ? [findCurrent(past, today) ?? only, past] : periods;
  const [first = fallback, second] = asked.map((period) => period && toComparedWeek(period, today));
  const [now, named] = second && (second.startDate ?? '') > (first.startDate ?? '') ? [second, first] : [first, second];
  // In December, "last summer" and "this summer" by themselves are the same.
  if (named && named.startDate === now.startDate) return { now, before: shiftBack(now, 'year') };
  const before = named ? cutAlike(alignYear(named, now), now, today) : findEarlier(now, today);
  return before && { now, before };
}

/** "Did I spend more on coffee than on tea?", "Did Sam or Alex spend more?" Only two of a kind can be held against each other. */
export async function compareNames(reading: Reading) {
  const { names, periods, today, runTool } = reading;
  const [key, ...otherKeys] = (Object.keys(names.filters) as (keyof Names['filters'])[]).filter(
    (each) => (names.filters[each]?.length ?? 0) > 1,
  );
  const compared = names.matches.filter(({ id }) => key && names.filters[key]?.includes(id));
  const [one, other, ...more] = compared;
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  if (!one || !other || !key || more.length > 0 || otherKeys.length > 0) return undefined;
  const { kind, title } = toSide(reading);
  const leads = kind === 'income' ? INCOME_LEADS : {};
  const sums = [];
  for (const match of [one, other]) {
    const { data } = await useTool(runTool, sumMoney, { ...names.filters, [key]: [match.id], ...toSpan(period), kind });
    sums.push({ sum: data.total[kind], phrase: describeNames([match], leads) });
  }
  const [most, least] = sortBy(sums, [({ sum }) => -sum]);
  if (!most || !least) return undefined;
  const verb = kind === 'income' ? 'earned' : 'spent';
  // A salary may reach a joint account.
  const shared = await tellOfShared(reading, period, kind);
  const rest = names.matches.filter((match) => !compared.includes(match));
  const when = `${describeNames(rest, leads)} ${describePeriod(period, today)}`.trimStart();
  if (most.sum === least.sum) {
    return compose(title, [
      `Exactly as much was ${verb}${most.phrase} as${least.phrase} ${when}: ${bold(most.sum)}.`,
      shared,
    ]);
  }
  return compose(title, [
    `More was ${verb}${most.phrase} (${bold(most.sum)}) than${least.phrase} (${bold(least.sum)}) ${when}. The difference is ${formatDollars(difference(most.sum, least.sum))}.`,
    shared,
  ]);
}

export async function compareMoney(reading: Reading, by: Dimension | undefined) {
  const { has, names, count, today, runTool } = reading;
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
  const top = data.rows.slice(0, count ?? SHOWN_ROWS);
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
