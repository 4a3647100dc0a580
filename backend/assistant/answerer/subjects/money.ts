import { shiftDay } from '../../../frame/dates.ts';
import { endOfMonth, startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import type { NameKind } from '../../tools/lookUpName.ts';
import { difference, type Dimension, type MoneyRow } from '../../tools/readMoney.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { describeNames, joinNames } from '../findNames.ts';
import {
  describePeriod,
  findCurrent,
  cutAlike,
  findEarlier,
  joinPeriods,
  lastDays,
  lastMonths,
  RECENT_DAYS,
  startWithWholeMonth,
  type Period,
} from '../periods.ts';
import { bold, compose } from '../sentences.ts';
import type { Reading, Subject } from '../subject.ts';
import type { Meaning } from '../vocabulary.ts';

export const MONEY_NAMES: NameKind[] = ['category', 'group', 'merchant', 'tag', 'account', 'member', 'business'];

const DIMENSIONS: Partial<Record<Meaning, Dimension>> = {
  byCategory: 'category',
  byGroup: 'group',
  byMerchant: 'merchant',
  byTag: 'tag',
  byMember: 'member',
  byBusiness: 'business',
  where: 'category',
};

const SHOWN_ROWS = 3;

/** Spending or income, whichever was asked about, with the words for it. */
function toSide({ has, names }: Reading) {
  const isIncome = has('income');
  const title = isIncome ? 'Income' : 'Spending';
  const members = names.matches.filter(({ kind }) => kind === 'member');
  const others = names.matches.filter(({ kind }) => kind !== 'member');
  const phrase = describeNames(others, isIncome ? { category: 'from', group: 'from', merchant: 'from' } : {});
  return {
    kind: isIncome ? ('income' as const) : ('spending' as const),
    title: names.title ? `${title}: ${names.title}` : title,
    moved: isIncome ? 'came from' : 'went to',
    phrase: phrase + describeNames(members),
    /** The sentence about a sum. It never begins with a name, which might read as a block's key. */
    tell: (sum: string) =>
      members.length > 0
        ? `${title}${describeNames(members)}${phrase} came to ${sum}`
        : `You ${isIncome ? 'earned' : 'spent'} ${sum}${phrase}`,
  };
}

export const toSpan = (period: Period) => ({ startDate: period.startDate, endDate: period.endDate });

const toComparison = ({ startDate, endDate }: Period) => ({ comparedStartDate: startDate, comparedEndDate: endDate });

const listRows = (rows: MoneyRow[], amountOf: (row: MoneyRow) => string) =>
  joinNames(rows.map((row) => `${toMarkdown(row.name)} (${amountOf(row)})`));

/** The two periods that a question compares: the later one, and the one that it is held against. */
function toPair({ has, periods, today }: Reading, fallback: Period) {
  const [only] = periods;
  // "More than last month" is about this one.
  const isHeldAgainst = periods.length === 1 && has('compare') && only?.endDate && only.endDate < today;
  const [first = fallback, second] = isHeldAgainst ? [findCurrent(only, today), only] : periods;
  const [now, named] = second && (second.startDate ?? '') > (first.startDate ?? '') ? [second, first] : [first, second];
  const before = named ? cutAlike(named, now, today) : findEarlier(now, today);
  return before && { now, before };
}

async function compareMoney(reading: Reading, by: Dimension | undefined) {
  const { has, names, today, runTool } = reading;
  const pair = toPair(reading, lastDays(today, RECENT_DAYS));
  if (!pair) return undefined;
  const { kind, tell, title } = toSide(reading);
  const wanted = has('less') ? 'less' : has('more') ? 'more' : undefined;
  const dimension = by ?? (names.matches.length > 0 ? undefined : 'category');
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...names.filters,
    ...toSpan(pair.now),
    ...toComparison(pair.before),
    kind,
    by: dimension,
    changes: wanted,
  });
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

/** Month by month, with the average of those that are over. */
async function followMoney(reading: Reading) {
  const { names, periods, today, runTool } = reading;
  const { kind, tell, title } = toSide(reading);
  const [asked] = periods;
  // Beside this month, the twelve before it.
  const isThisMonth = asked && isWithinMonth(asked) && (asked.endDate ?? today) >= today;
  const year = { startDate: shiftDay(startOfMonth(today), { months: -12 }), endDate: today };
  const period = asked && !isThisMonth ? startWithWholeMonth(asked) : year;
  const { data, blocks } = await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), kind, by: 'month' });
  const isOver = ({ id }: MoneyRow) => id.slice(0, 7) < today.slice(0, 7);
  const [whole, current] = [data.rows.filter(isOver), data.rows.find((row) => !isOver(row))];
  const [first, last] = [whole[0], whole.at(-1)];
  if (data.total.count === 0 || !first || !last) return tellOfNothing(reading, period);
  const monthOf = ({ id }: MoneyRow) => describePeriod({ startDate: id, endDate: endOfMonth(id) }, today);
  const cents = whole.reduce((sum, row) => sum + Math.round(row[kind] * 100), 0);
  const span = { startDate: first.id, endDate: endOfMonth(last.id) };
  return compose(
    title,
    [
      `${tell(`${bold(Math.round(cents / whole.length) / 100)} a month on average`)} ${describePeriod(span, today)}.`,
      whole.length > 1 &&
        `It was ${formatDollars(first[kind])} ${monthOf(first)} and ${formatDollars(last[kind])} ${monthOf(last)}.`,
      current && `This month it is ${formatDollars(current[kind])} so far.`,
    ],
    blocks,
  );
}

function tellOfNothing(reading: Reading, period: Period) {
  const { kind, phrase, title } = toSide(reading);
  return compose(title, [`I found no ${kind}${phrase} ${describePeriod(period, reading.today)}.`]);
}

/** What a sum is made of, by what wasn't asked for already. */
function chooseDimension({ names }: Reading): Dimension {
  const [match] = names.matches;
  return match?.kind === 'category' && names.matches.length === 1 ? 'merchant' : 'category';
}

async function addUpMoney(reading: Reading, by: Dimension | undefined) {
  const { names, periods, count, today, runTool } = reading;
  const { kind, tell, moved, title } = toSide(reading);
  const period = periods[0] ?? lastDays(today, RECENT_DAYS);
  const filters = { ...names.filters, ...toSpan(period), kind };
  const { data, blocks } = await useTool(runTool, sumMoney, { ...filters, by: by ?? chooseDimension(reading) });
  if (data.total.count === 0) return tellOfNothing(reading, period);
  const amountOf = (row: MoneyRow) => formatDollars(row[kind]);
  const top = data.rows.slice(0, count ?? SHOWN_ROWS);
  const isSplit = data.rows.length > 1;
  const isPlace = !by || by === 'category' || by === 'group' || by === 'merchant';
  const lead = isPlace ? `${top.length < data.rows.length ? 'The largest parts' : 'It'} ${moved}` : `By ${by} that is`;
  // One slice tells nothing; the transactions themselves do.
  const shown = isSplit || by ? blocks : (await useTool(runTool, findTransactions, filters)).blocks;
  return compose(
    title,
    [
      `${tell(bold(data.total[kind]))} ${describePeriod(period, today)}.`,
      isSplit && `${lead} ${listRows(top, amountOf)}.`,
    ],
    shown,
  );
}

const isWithinMonth = (period: Period | undefined) => period?.startDate?.slice(0, 7) === period?.endDate?.slice(0, 7);

/** A question about one sum, where two periods that follow each other are one. */
function withOnePeriod(reading: Reading): Reading | undefined {
  const [first, second] = reading.periods;
  if (!first || !second) return reading;
  const joined = joinPeriods(first, second);
  return joined && { ...reading, periods: [joined] };
}

/** Spending or income: its sum, what it is made of, how it has changed. */
export const money: Subject = {
  about: [
    ['spending'],
    ['income'],
    ['where'],
    ['byCategory'],
    ['byGroup'],
    ['byMerchant'],
    ['byTag'],
    ['byMember'],
    ['byBusiness'],
  ],
  also: [
    'howMuch',
    'largest',
    'change',
    'more',
    'less',
    'compare',
    'difference',
    'average',
    'byMonth',
    'period',
    'secondPeriod',
    'count',
  ],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const { has, count } = asked;
    const isCompared = has('more', 'less', 'compare', 'difference', 'change');
    const reading = isCompared ? asked : withOnePeriod(asked);
    if (!reading) return undefined;
    const split = (Object.keys(DIMENSIONS) as Meaning[]).find((meaning) => has(meaning));
    const by = split && DIMENSIONS[split];
    const isMonthly = has('average', 'byMonth');
    // "Three coffees" aren't the top three, and there are no averages by category.
    if (isMonthly ? by : count !== undefined && !by) return undefined;
    const [period] = reading.periods;
    if (isMonthly || (has('change') && !by && !(period && isWithinMonth(period)))) return followMoney(reading);
    return isCompared ? compareMoney(reading, by) : addUpMoney(reading, by);
  },
};

/** "Groceries last month": a name and a period without a verb ask what was spent. */
export const bareName: Subject = { ...money, about: [['name', 'period']], also: [] };

/** Income and spending together, and what was left. */
export const cashFlow: Subject = {
  about: [['cashFlow'], ['income', 'spending']],
  also: ['howMuch', 'more', 'less', 'compare', 'difference', 'change', 'average', 'byMonth', 'period', 'secondPeriod'],
  nameKinds: ['account', 'member', 'business'],
  async answer(asked) {
    const isCompared = asked.has('compare', 'more', 'less');
    const reading = isCompared ? asked : withOnePeriod(asked);
    if (!reading) return undefined;
    const { has, names, periods, today, runTool } = reading;
    const pair = isCompared ? toPair(reading, lastMonths(today, 1)) : undefined;
    const isFollowed = !pair && has('change', 'average', 'byMonth');
    const period = pair?.now ?? periods[0] ?? (isFollowed ? lastMonths(today, 12) : lastDays(today, RECENT_DAYS));
    const now = isFollowed ? startWithWholeMonth(period) : period;
    const { data, blocks } = await useTool(runTool, sumMoney, {
      ...names.filters,
      ...toSpan(now),
      ...(pair && toComparison(pair.before)),
      by: pair ? undefined : 'month',
    });
    const { total, before } = data;
    if (total.count === 0)
      return compose('Cash flow', [`I found no income or spending${names.phrase} ${describePeriod(now, today)}.`]);
    const change = before && difference(total.saved, before.saved);
    return compose(
      'Cash flow',
      [
        total.saved >= 0
          ? `You saved ${bold(total.saved)} ${describePeriod(now, today)}: ${formatDollars(total.income)} came in and ${formatDollars(total.spending)} went out.`
          : `You spent ${bold(-total.saved)} more than you earned ${describePeriod(now, today)}: ${formatDollars(total.income)} came in and ${formatDollars(total.spending)} went out.`,
        total.saved > 0 && `That is ${((100 * total.saved) / total.income).toFixed(1)}% of your income.`,
        change !== undefined &&
          pair &&
          `You saved ${formatDollars(Math.abs(change))} ${change < 0 ? 'less' : 'more'} than ${describePeriod(pair.before, today)}.`,
      ],
      blocks,
    );
  },
};
