import { groupBy, sortBy } from 'es-toolkit';
import { DateTime } from 'luxon';
import { TIMEFRAME_DAY, TIMEFRAME_YEAR, type TIMEFRAME_OPTIONS } from '@common/constants/timeframes';
import type { Timeframe } from '@common/generated/graphql';
import { formatDateForTimeframe, formatISODate, parseISODate, toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

/** The periods of a cash-flow chart. */
export type CashFlowTimeframe = (typeof TIMEFRAME_OPTIONS)[number]['value'];

interface AggregatesPeriod<Summary> {
  /** The first day of the period, under the name of its timeframe. */
  groupBy?: Maybe<Partial<Record<CashFlowTimeframe, Maybe<string>>>>;
  summary?: Maybe<Summary>;
}

export interface AggregatesData<Summary> {
  byYear?: readonly AggregatesPeriod<Summary>[];
  byMonth?: readonly AggregatesPeriod<Summary>[];
  byQuarter?: readonly AggregatesPeriod<Summary>[];
}

type Sums<Key extends string> = Partial<Record<Key, Maybe<number>>>;
type CashFlowSums = Sums<'sumIncome' | 'sumExpense' | 'savings' | 'savingsRate'>;
type FilteredSums = Sums<'sum' | 'count' | 'avg'>;

/** Spending counts positive. */
export interface CashFlowTimeframeRow {
  startDate: string;
  income: { amount: number };
  expense: { amount: number };
  savings: { amount: number };
  savingsRate: { amount: number };
}

/** One period of a category, a group or a merchant. */
export interface FilteredTimeframeRow {
  startDate: string;
  sum: number;
  count: number;
  avg: number;
}

const LIST_KEYS = { year: 'byYear', month: 'byMonth', quarter: 'byQuarter' } as const;

/** -0 would read as "-$0". */
const negate = (amount: number) => 0 - amount;

function formatCashFlowRow(
  timeframe: CashFlowTimeframe,
  { groupBy: period, summary }: AggregatesPeriod<CashFlowSums>,
): CashFlowTimeframeRow {
  return {
    startDate: period?.[timeframe] ?? '',
    income: { amount: summary?.sumIncome ?? 0 },
    expense: { amount: negate(summary?.sumExpense ?? 0) },
    savings: { amount: summary?.savings ?? 0 },
    savingsRate: { amount: summary?.savingsRate ?? 0 },
  };
}

/** With `isNegated`, spending counts positive. The average keeps its sign. */
export function formatFilteredChartDataPoint(
  timeframe: CashFlowTimeframe,
  { groupBy: period, summary }: AggregatesPeriod<FilteredSums>,
  isNegated: boolean,
): FilteredTimeframeRow {
  const startDate = period?.[timeframe];
  if (!startDate) throw new Error('Missing start date');
  const sum = summary?.sum ?? 0;
  return { startDate, sum: isNegated ? negate(sum) : sum, count: summary?.count ?? 0, avg: summary?.avg ?? 0 };
}

/** The periods of one timeframe as chart rows, oldest first. */
export function aggregatesDataAdapter(
  data: Maybe<AggregatesData<CashFlowSums>>,
  timeframe: CashFlowTimeframe,
): CashFlowTimeframeRow[];
export function aggregatesDataAdapter<Summary, Row>(
  data: Maybe<AggregatesData<Summary>>,
  timeframe: CashFlowTimeframe,
  formatter: (timeframe: CashFlowTimeframe, period: AggregatesPeriod<Summary>) => Row,
): Row[];
export function aggregatesDataAdapter(
  data: Maybe<AggregatesData<CashFlowSums>>,
  timeframe: CashFlowTimeframe,
  formatter: (timeframe: CashFlowTimeframe, period: AggregatesPeriod<CashFlowSums>) => unknown = formatCashFlowRow,
) {
  if (!data) return [];
  if (!Object.hasOwn(LIST_KEYS, timeframe)) throw new Error(`${timeframe} is not a valid timeframe.`);
  const periods = data[LIST_KEYS[timeframe]] ?? [];
  return sortBy(periods, [(period) => period.groupBy?.[timeframe] ?? '']).map((period) => formatter(timeframe, period));
}

/** The first day of the current period. */
export const getDefaultDateForTimeframe = (timeframe: Timeframe) => toISODate(DateTime.now().startOf(timeframe));

export const getEndOfTimeframe = (timeframe: Timeframe, startDate: string) =>
  toISODate(parseISODate(startDate).endOf(timeframe));

/** The largest amount of one type, and at least 0. */
export const maxAmountByType = <Type extends string>(
  rows: readonly Record<Type, { amount: number }>[],
  type: Type,
): number => Math.max(0, ...rows.map((row) => row[type].amount));

function getSectionGroupKey(startDate: string, timeframe: Timeframe) {
  if (timeframe === TIMEFRAME_YEAR) return '';
  return formatISODate(startDate, timeframe === TIMEFRAME_DAY ? 'yyyy-MM' : 'yyyy');
}

const getSectionLabel = (key: string, timeframe: Timeframe) =>
  timeframe === TIMEFRAME_DAY ? formatISODate(key, 'MMM yyyy') : key;

/**
 * The bars of a scrolling chart, newest first, in a section for each calendar year. Days have one for each month, and
 * years share one.
 */
export function timeframesToChartSections<Row extends { startDate: string }>(
  rows: readonly Row[],
  timeframe: Timeframe,
) {
  const bars = sortBy(rows, ['startDate'])
    .reverse()
    .map((row) => ({
      ...row,
      key: row.startDate,
      label: formatDateForTimeframe(row.startDate, timeframe, 'short'),
    }));
  const groups = groupBy(bars, ({ startDate }) => getSectionGroupKey(startDate, timeframe));
  return Object.keys(groups)
    .sort()
    .reverse()
    .map((key) => ({ key, label: getSectionLabel(key, timeframe), data: groups[key] ?? [] }));
}
