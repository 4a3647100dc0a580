import { groupBy, partition } from 'es-toolkit';
import { GoalEventType } from '@common/generated/graphql';
import { getStartOfCurrentMonthISO, isoDateToMonthAbbreviation, parseISODate, toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';

interface MonthEvent {
  type: GoalEventType;
  amount: number;
  date: string;
  includeInBudget?: Maybe<boolean>;
}

/** One month of a goal's contributions. */
export interface ContributionMonth {
  /** Its first day. */
  month: string;
  contributions: number;
  /** A positive amount. */
  withdrawals: number;
  total: number;
}

const NOT_CONTRIBUTED: readonly GoalEventType[] = [GoalEventType.SPENDING, GoalEventType.MIGRATION];

const addMonths = (month: string, months: number) => toISODate(parseISODate(month).plus({ months }));

function summarizeMonth(month: string, amounts: readonly number[]): ContributionMonth {
  const [put, taken] = partition(amounts, (amount) => amount > 0);
  const contributions = sumCurrencyAmounts(put);
  const withdrawals = -sumCurrencyAmounts(taken) + 0;
  return { month, contributions, withdrawals, total: sumCurrencyAmounts([contributions, -withdrawals]) };
}

/** Every month from the first event that counts in the budget to the last, and further ones up to `minimumCount`. */
export function getContributionMonths(events: readonly MonthEvent[], minimumCount: number): ContributionMonth[] {
  const counted = events.filter(({ type, includeInBudget }) => includeInBudget && !NOT_CONTRIBUTED.includes(type));
  const byMonth = groupBy(counted, ({ date }): string => `${date.slice(0, 7)}-01`);
  const monthsWithEvents = Object.keys(byMonth).sort();
  // Without an event, the graph starts with the month to come.
  const first = monthsWithEvents[0] ?? addMonths(getStartOfCurrentMonthISO(), 1);
  const last = monthsWithEvents.at(-1) ?? first;

  const months: ContributionMonth[] = [];
  for (let month = first; month <= last || months.length < minimumCount; month = addMonths(month, 1)) {
    months.push(
      summarizeMonth(
        month,
        (byMonth[month] ?? []).map(({ amount }) => amount),
      ),
    );
  }
  return months;
}

/** As the scrolling chart takes them: newest first. */
export const getContributionBars = (months: readonly ContributionMonth[]) =>
  months.map((month) => ({ ...month, key: month.month, label: isoDateToMonthAbbreviation(month.month) })).reverse();
