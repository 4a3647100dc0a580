import { groupBy, mean, range } from 'es-toolkit';
import type { Maybe } from '@common/lib/guards';
import { getTodayISODate } from '@common/lib/dates';
import { roundToCents } from '@common/rules/money';
import type { Period } from './timeRanges';

/** One day's expenses, which are below 0 where money went out. */
interface DailyExpenses {
  groupBy?: Maybe<{ day?: Maybe<string> }>;
  summary: { sumExpense?: Maybe<number> };
}

export interface SpendingPoint {
  /** From 1. */
  day: number;
  /** What was spent up to that day. Absent on days still to come. */
  balance?: number;
  previousBalance?: number;
}

const DAY_MS = 24 * 60 * 60 * 1000;

/** In UTC, as which a day alone is read, every day has 24 hours. */
const getLength = ({ startDate, endDate }: Period) => (Date.parse(endDate) - Date.parse(startDate)) / DAY_MS + 1;

/** What was spent from the first day up to each of `length` days. */
function getRunningTotals(days: readonly DailyExpenses[], startDate: string, length: number) {
  const cents = new Array<number>(length).fill(0);
  for (const { groupBy: period, summary } of days) {
    if (!period?.day) continue;
    const index = getLength({ startDate, endDate: period.day }) - 1;
    if (index >= 0 && index < length) cents[index] = (cents[index] ?? 0) - roundToCents(summary.sumExpense ?? 0);
  }
  let total = 0;
  return cents.map((spent) => (total += spent) / 100);
}

/** The running total of a typical month, from all months in which there was any transaction. */
function getAverageTotals(days: readonly DailyExpenses[], length: number) {
  const months = Object.entries(groupBy(days, ({ groupBy: period }) => `${period?.day?.slice(0, 7)}-01`));
  if (months.length === 0) return [];
  const totals = months.map(([startDate, daysOfMonth]) => getRunningTotals(daysOfMonth, startDate, length));
  return range(length).map((index) => roundToCents(mean(totals.map((total) => total[index] ?? 0))) / 100);
}

/** Today, or a later day on which there is a transaction: they can be entered ahead, or by a member further east. */
export const findLatestDay = (days: readonly DailyExpenses[]) =>
  days.reduce(
    (latest, { groupBy: period }) => (period?.day && period.day > latest ? period.day : latest),
    getTodayISODate(),
  );

interface ComparedDays {
  current: readonly DailyExpenses[];
  previous: readonly DailyExpenses[];
  periods: { current: Period; previous: Period };
  /** `previous` holds many months, to be drawn as one. */
  isAverage: boolean;
}

/** The running totals of the two periods, day by day. */
export function mergeSpending({ current, previous, periods, isAverage }: ComparedDays): SpendingPoint[] {
  const currentLength = getLength(periods.current);
  const previousLength = isAverage ? currentLength : getLength(periods.previous);
  const balances = getRunningTotals(current, periods.current.startDate, currentLength);
  const previousBalances = isAverage
    ? getAverageTotals(previous, currentLength)
    : getRunningTotals(previous, periods.previous.startDate, previousLength);

  const reached = getLength({ startDate: periods.current.startDate, endDate: findLatestDay(current) });

  return range(Math.max(currentLength, previousLength)).map((index) => ({
    day: index + 1,
    balance: index < reached ? balances[index] : undefined,
    previousBalance: previousBalances[index],
  }));
}
