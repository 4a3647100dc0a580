import { shiftDay } from '../../../../frame/dates.ts';
import { startOfMonth } from '../../../../frame/months.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { difference, type Money, type MoneyRow } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import {
  describePeriod,
  lastMonths,
  parse,
  startWithWholeMonth,
  toPair,
  unitOf,
  whole,
  type Period,
} from '../../periods.ts';
import { tellOfNoPast } from '../../records.ts';
import { bold, compose, tellGap } from '../../sentences.ts';
import type { Ask } from '../../ask.ts';
import { listDays } from '../../request.ts';
import { addUp, chooseDimension, toDimension } from './addUp.ts';
import { countDays, isWithinMonth, tellByTime } from './time.ts';
import { listRows, SHOWN_ROWS, tellOfNothing, toSpan, toWords, type MoneyAsk } from './side.ts';

const toComparison = ({ startDate, endDate }: Period) => ({
  comparedStartDate: startDate,
  comparedEndDate: endDate,
});

/** "What grew from October to November?" holds the last against the first, where both are months or the like. */
function toEnds({ periods, than }: Ask) {
  const [before, now] = periods[0]?.ends ?? [];
  const unit = before && unitOf(before);
  const isAlike = unit && unit !== 'day' && now && unit === unitOf(now);
  return isAlike && periods.length === 1 && than.periods.length === 0 ? { now, before } : undefined;
}

async function comparePeriods(ask: MoneyAsk) {
  const { kind, matches, filters, change, count, today, runTool } = ask;
  const ends = toEnds(ask) ?? toPair(ask);
  if (!ends) return undefined;
  // "Did we spend more in May than in June?" holds the earlier one against the later.
  const isTurned = ask.isYesOrNo && ask.periods.length > 0 && ask.than.periods[0]?.startDate === ends.now.startDate;
  const pair = isTurned ? { now: ends.before, before: ends.now } : ends;
  const { tell: say, title } = toWords(ask);
  const wanted = change === 'more' || change === 'less' ? change : undefined;
  const asked = toDimension(ask) ?? (ask.order ? chooseDimension(ask) : undefined);
  const by = asked ?? (matches.length === 0 && kind !== 'saved' ? chooseDimension(ask) : undefined);
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...filters,
    ...toSpan(pair.now),
    ...toComparison(pair.before),
    kind,
    by,
    changes: wanted,
  });
  if (data.total.count === 0 && !data.before?.count) return tellOfNothing(ask, pair.now);
  const noPast = tellOfNoPast(pair.before, data.recordsBegin);
  if (noPast) return addUp({ ...ask, periods: [pair.now] }, noPast);
  const toFigure = (total: Money | undefined, period: Period) => ({
    amount: total?.[kind] ?? 0,
    say,
    when: describePeriod(period, today),
  });
  const [verdict, whole] = tellGap(toFigure(data.total, pair.now), toFigure(data.before, pair.before), ask);
  const changeOf = (row: (typeof data.rows)[number]) => {
    const dollars = difference(row[kind], row.before?.[kind] ?? 0);
    return `${dollars > 0 ? '+' : ''}${formatDollars(dollars)}`;
  };
  const direction = wanted === 'more' ? 'went up' : wanted === 'less' ? 'went down' : 'changed';
  const top = data.rows.slice(0, count ?? SHOWN_ROWS);
  const parts =
    top.length > 0 ? `What ${direction} most: ${listRows(top, changeOf)}.` : asked && `Nothing ${direction}.`;
  // "Where" asks for the parts, "how much" for the whole.
  return compose(title, asked ? [parts, whole] : [verdict, whole, parts], blocks);
}

const MONTHS = 12;

/** "Is that more than usual?" holds a month against an average one of the year before it. */
async function compareWithUsual(ask: MoneyAsk) {
  const { kind, filters, periods, change, today, runTool } = ask;
  const { tell, title } = toWords(ask);
  const month = periods[0] ?? whole(parse(today), 'month');
  if (unitOf(month) !== 'month' || periods.length > 1) return undefined;
  const start = startOfMonth(month.startDate ?? today);
  const year = { startDate: shiftDay(start, { months: -MONTHS }), endDate: shiftDay(start, { days: -1 }) };
  const search = { ...filters, kind, by: toDimension(ask) ?? chooseDimension(ask) };
  const now = (await useTool(runTool, sumMoney, { ...search, ...toSpan(month) })).data;
  const before = (await useTool(runTool, sumMoney, { ...search, ...toSpan(year) })).data;
  const known = startWithWholeMonth({
    ...year,
    startDate: [year.startDate, before.recordsBegin ?? today].sort().at(-1),
  });
  const months = Math.round(parse(year.endDate).diff(parse(known.startDate ?? today), 'months').months);
  if (now.total.count === 0 && before.total.count === 0) return tellOfNothing(ask, month);
  if (months < 1) return undefined;

  const usual = (dollars: number) => Math.round((dollars * 100) / months) / 100;
  const gap = difference(now.total[kind], usual(before.total[kind]));
  const earlier = new Map(before.rows.map((row) => [row.id, row[kind]]));
  const wanted = change === 'less' ? -1 : 1;
  const changes = now.rows
    .map((row) => ({ ...row, change: difference(row[kind], usual(earlier.get(row.id) ?? 0)) }))
    .filter((row) => row.change * wanted > 0)
    .sort((a, b) => (b.change - a.change) * wanted);
  const parts = listRows(changes.slice(0, SHOWN_ROWS), (row: MoneyRow & { change: number }) =>
    formatDollars(Math.abs(row.change)),
  );
  return compose(title, [
    `${tell(now.total[kind])} ${describePeriod(month, today)}, ${formatDollars(Math.abs(gap))} ${gap < 0 ? 'less' : 'more'} than in an average month ${describePeriod(known, today)} (${formatDollars(usual(before.total[kind]))}).`,
    changes.length > 0 && `${wanted > 0 ? 'More' : 'Less'} than usual: ${parts}.`,
  ]);
}

function countKinds(period: Period, recordsBegin: string | undefined, today: string) {
  const { first, days } = countDays(period, recordsBegin, today);
  const { weekday } = parse(first);
  const weekends = Array.from({ length: days }, (_, index) => (weekday - 1 + index) % 7).filter(
    (day) => day > 4,
  ).length;
  return { weekends, weekdays: days - weekends };
}

/** "Do we spend more on weekends than on weekdays?" There are more of these, so a day of each is compared. */
async function compareDays(ask: MoneyAsk) {
  const { kind, filters, periods, today, runTool } = ask;
  const period = periods[0] ?? lastMonths(today, 12);
  const { title, tell } = toWords({ ...ask, without: '' });
  const read = async (days: 'weekends' | 'weekdays') =>
    (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), kind, days })).data;
  const { total, recordsBegin } = await read('weekends');
  const sums = { weekends: total[kind], weekdays: (await read('weekdays')).total[kind] };
  if (sums.weekends === 0 && sums.weekdays === 0) return tellOfNothing(ask, period);
  const counts = countKinds(period, recordsBegin, today);
  const gap = sums.weekends * counts.weekdays - sums.weekdays * counts.weekends;
  return compose(title, [
    `${tell(sums.weekends)} on weekends and ${bold(sums.weekdays)} on weekdays ${describePeriod(period, today)}.`,
    gap !== 0 && `For each day, that is ${gap > 0 ? 'more' : 'less'} on weekends.`,
  ]);
}

/** Holds a sum against another time, another name or the usual, or tells how it has changed month by month. */
export async function compare(ask: MoneyAsk) {
  const { periods, than, by, change } = ask;
  if (periods.length + than.periods.length > 2) return undefined;
  if (ask.against) return compareWithUsual(ask);
  const days = listDays(ask);
  const areKinds = days.length > 0 && days.every((each) => each === 'weekends' || each === 'weekdays');
  const isOfMore = change === 'more' || change === 'less';
  if (areKinds && than.periods.length === 0 && (isOfMore || days.length > 1)) return compareDays(ask);
  if (days.length > 1) return undefined;
  const hasTwoPeriods = periods.length + than.periods.length > 1;
  // "Who spends more?" holds members against each other.
  if ((by === 'member' || by === 'business') && than.periods.length === 0 && periods.length < 2) return addUp(ask);
  const isFollowed =
    (change === 'any' || change === 'state') &&
    ask.about.length + ask.matches.length > 0 &&
    !by &&
    !ask.order &&
    !hasTwoPeriods &&
    than.periods.length === 0 &&
    !isWithinMonth(periods[0]) &&
    !(ask.tell === 'sum' && toEnds(ask));
  return isFollowed ? tellByTime(ask) : comparePeriods(ask);
}
