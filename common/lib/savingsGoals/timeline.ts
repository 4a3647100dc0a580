import { groupBy, partition } from 'es-toolkit';
import { DateTime } from 'luxon';
import { GoalEventType } from '@common/generated/graphql';
import {
  formatISODate,
  getTodayISODate,
  isoDateToAbbreviatedMonthAndYear,
  isoDateToMonthAbbreviation,
  parseISODate,
  toISODate,
} from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';
import { getProjection, type BudgetMonth, type GoalAllocation } from './timelineProjection';

const MONTHS_PER_PERIOD = { month: 1, bimonthly: 2, biannual: 6, annual: 12 } as const;

/** How long one period of a goal's history is. */
export type TimelineGrouping = 'day' | keyof typeof MONTHS_PER_PERIOD;

export interface TimelineEvent {
  type: GoalEventType;
  amount: number;
  date: string;
}

export interface TimelineGoal {
  type?: Maybe<string>;
  isSinkingFund?: Maybe<boolean>;
  targetAmount?: Maybe<number>;
  targetDate?: Maybe<string>;
  forecastedCompletionDate?: Maybe<string>;
  allocationAmountsByAccount?: Maybe<readonly GoalAllocation[]>;
}

export interface TimelinePoint {
  /** The end of the point's day, in milliseconds. */
  timestamp: number;
  date: string;
  totalSavings: number | null;
  /** What was spent so far, as a positive amount. */
  totalSpending: number | null;
  projection: number | null;
}

/** The last day of the period that holds a day. Periods are counted from the start of the year. */
export function getPeriodEnd(isoDate: string, grouping: TimelineGrouping): string {
  if (grouping === 'day') return isoDate;
  const [year = 0, month = 1] = isoDate.split('-').map(Number);
  const monthCount = MONTHS_PER_PERIOD[grouping];
  const lastMonth = Math.ceil(month / monthCount) * monthCount;
  // Day 0 of a month is the last day of the one before it.
  return new Date(Date.UTC(year, lastMonth, 0)).toISOString().slice(0, 10);
}

export const getEndOfDay = (isoDate: string) => parseISODate(isoDate).endOf('day').toMillis();

/** Fewer and longer periods, the longer the way from the goal's first event to its end. */
export function getTimelineGrouping(
  goal: TimelineGoal,
  events: readonly TimelineEvent[],
  today = getTodayISODate(),
): TimelineGrouping {
  const first = events.reduce((earliest, { date }) => (date < earliest ? date : earliest), today);
  const last = [goal.targetDate, goal.forecastedCompletionDate].reduce<string>(
    (latest, date) => (date && date > latest ? date : latest),
    today,
  );
  const years = parseISODate(last).diff(parseISODate(first), 'years').years;
  if (years <= 0.25) return 'day';
  if (years <= 2) return 'month';
  if (years <= 5) return 'bimonthly';
  return years <= 15 ? 'biannual' : 'annual';
}

/** What had been saved and spent by the end of each period that has events. The running period ends today. */
export function getHistory(
  events: readonly TimelineEvent[],
  { isSinkingFund, grouping, today }: { isSinkingFund: boolean; grouping: TimelineGrouping; today: string },
): TimelinePoint[] {
  const periods = groupBy(events, ({ date }) => {
    const end = getPeriodEnd(date, grouping);
    return end < today ? end : today;
  });

  let totalSavings = 0;
  let totalSpending = 0;
  return Object.keys(periods)
    .sort()
    .map((date) => {
      const [spending, moves] = partition(periods[date] ?? [], ({ type }) => type === GoalEventType.SPENDING);
      const spent = spending.map(({ amount }) => amount);
      totalSavings = sumCurrencyAmounts([
        totalSavings,
        ...moves.map(({ amount }) => amount),
        ...(isSinkingFund ? spent : []),
      ]);
      // A refund takes from what was spent.
      totalSpending = sumCurrencyAmounts([totalSpending, -sumCurrencyAmounts(spent)]);
      return { date, timestamp: getEndOfDay(date), totalSavings, totalSpending, projection: null };
    });
}

/** The update to savings goals carried balances over in one event: what came before it has no history to show. */
function dropMigrated(history: TimelinePoint[], events: readonly TimelineEvent[], migratedAt: Maybe<string>) {
  if (!migratedAt || !events.some(({ type }) => type === GoalEventType.MIGRATION)) return history;
  const updateDay = toISODate(parseISODate(migratedAt));
  return history.filter(({ date }, index) => date > updateDay || index === history.length - 1);
}

export interface TimelineInput {
  goal: TimelineGoal;
  events: readonly TimelineEvent[];
  /** From the current month on. */
  budgetMonths: readonly BudgetMonth[];
  isGrowthRatesEnabled: boolean;
  today?: string;
  migratedAt?: Maybe<string>;
}

/** The goal's history up to today, and from there its way to the target by what is planned. */
export function getTimeline({
  goal,
  events,
  budgetMonths,
  isGrowthRatesEnabled,
  today = getTodayISODate(),
  migratedAt,
}: TimelineInput): TimelinePoint[] {
  const grouping = getTimelineGrouping(goal, events, today);
  const history = getHistory(events, { isSinkingFund: !!goal.isSinkingFund, grouping, today });
  const { totalSavings = 0, totalSpending = 0 } = history.at(-1) ?? {};

  const projection = getProjection({
    budgetMonths,
    allocations: goal.allocationAmountsByAccount ?? [],
    startingBalance: totalSavings ?? 0,
    completionDate: goal.forecastedCompletionDate,
    isGrowthRatesEnabled,
    today,
  }).map(({ date, balance }) => ({
    date,
    timestamp: getEndOfDay(date),
    totalSavings: null,
    totalSpending: null,
    projection: balance,
  }));
  if (history.length === 0 && projection.length === 0) return [];

  const joint = {
    date: today,
    timestamp: getEndOfDay(today),
    totalSavings,
    totalSpending,
    projection: projection.length > 0 ? totalSavings : null,
  };
  const past = history.filter(({ date }) => date < today);
  return [...dropMigrated([...past, joint], events, migratedAt), ...projection];
}

/** The first moments of some periods between two others, for the axis to name: at most `maxCount`, evenly spread. */
export function getPeriodStarts(first: number, last: number, grouping: TimelineGrouping, maxCount: number): number[] {
  const monthCount = grouping === 'day' ? 1 : MONTHS_PER_PERIOD[grouping];
  const starts: number[] = [];
  let start = DateTime.fromMillis(first).startOf('year');
  for (; start.toMillis() <= last; start = start.plus({ months: monthCount })) {
    if (start.toMillis() >= first) starts.push(start.toMillis());
  }
  const stride = Math.ceil(starts.length / maxCount);
  const margin = Math.floor(stride / 2);
  return starts.length > 0 ? starts.filter((_, index) => index % stride === margin) : [first];
}

/** A period's name on an axis: "2026", "Jan–Jun ’26" or "Jan ’26". */
export function formatPeriod(timestamp: number, grouping: TimelineGrouping): string {
  const date = toISODate(DateTime.fromMillis(timestamp));
  if (grouping === 'annual') return formatISODate(date, 'y');
  if (grouping === 'day' || grouping === 'month') return isoDateToAbbreviatedMonthAndYear(date);
  return `${isoDateToMonthAbbreviation(date)}–${isoDateToAbbreviatedMonthAndYear(getPeriodEnd(date, grouping))}`;
}
