/*
 * Turns a chosen time range into the two date periods to compare, and holds the words that
 * describe them. The string values of CashFlowTimeRange are also the keys of TIME_RANGE_LABELS, so
 * a new range needs labels there and a case in getComparedPeriods. The resulting periods serve
 * both as query filters and as the bounds for the running totals, which keeps the two in step.
 */
import { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';

export const CashFlowTimeRange = {
  ThisMonthVersusLastMonth: 'this_month_vs_last_month',
  ThisMonthVersusLastYear: 'this_month_vs_last_year',
  ThisMonthVersusAverageMonth: 'this_month_vs_average_month',
  ThisWeekVersusLastWeek: 'this_week_vs_last_week',
  ThisYearVersusLastYear: 'this_year_vs_last_year',
} as const;
export type CashFlowTimeRange = (typeof CashFlowTimeRange)[keyof typeof CashFlowTimeRange];

interface TimeRangeLabels {
  currentPeriodLegend: string;
  previousPeriodLegend: string;
  /** The end of the question to the assistant. */
  comparison: string;
}

export const TIME_RANGE_LABELS: Record<CashFlowTimeRange, TimeRangeLabels> = {
  this_month_vs_last_month: {
    currentPeriodLegend: 'This month',
    previousPeriodLegend: 'Last month',
    comparison: 'this month compared to last month',
  },
  this_month_vs_last_year: {
    currentPeriodLegend: 'This month',
    previousPeriodLegend: 'A year ago',
    comparison: 'this month compared to the same month last year',
  },
  this_month_vs_average_month: {
    currentPeriodLegend: 'This month',
    previousPeriodLegend: 'Average',
    comparison: 'this month compared to an average month',
  },
  this_week_vs_last_week: {
    currentPeriodLegend: 'This week',
    previousPeriodLegend: 'Last week',
    comparison: 'this week compared to last week',
  },
  this_year_vs_last_year: {
    currentPeriodLegend: 'This year',
    previousPeriodLegend: 'Last year',
    comparison: 'this year compared to last year',
  },
};

/**
 * Both days belong to the period: a week from 2026-03-02 to 2026-03-08 counts as 7 days.
 */
export interface Period {
  startDate: string;
  endDate: string;
}

const MONTHS_IN_AVERAGE = 12;

/**
 * Any moment within the unit will do for `first` and `last`, as they are widened to its start and
 * end. With `last` left out the period is a single unit; a later `last` makes it span several.
 */
function getPeriod(unit: 'week' | 'month' | 'year', first: DateTime, last = first): Period {
  return { startDate: toISODate(first.startOf(unit)), endDate: toISODate(last.endOf(unit)) };
}

/** The two periods that a range compares. The average month is that of all the months in `previous`. */
export function getComparedPeriods(
  range: CashFlowTimeRange,
  now = DateTime.now(),
): { current: Period; previous: Period } {
  const thisMonth = getPeriod('month', now);
  // Luxon moves a day that doesn't exist back to the month's last one, so 31 March 2026 gives 28
  // February and the short month isn't skipped.
  const lastMonth = now.minus({ months: 1 });
  switch (range) {
    case CashFlowTimeRange.ThisMonthVersusLastMonth:
      return { current: thisMonth, previous: getPeriod('month', lastMonth) };
    case CashFlowTimeRange.ThisMonthVersusLastYear:
      return { current: thisMonth, previous: getPeriod('month', now.minus({ years: 1 })) };
    case CashFlowTimeRange.ThisMonthVersusAverageMonth:
      // In March 2026 this runs from 1 March 2025 to 28 February 2026. The unfinished current
      // month stays out, as it would pull the average down.
      return { current: thisMonth, previous: getPeriod('month', now.minus({ months: MONTHS_IN_AVERAGE }), lastMonth) };
    case CashFlowTimeRange.ThisWeekVersusLastWeek:
      return { current: getPeriod('week', now), previous: getPeriod('week', now.minus({ weeks: 1 })) };
    case CashFlowTimeRange.ThisYearVersusLastYear:
      // The two years can differ in length, 366 days against 365 around a leap year; mergeSpending
      // makes points for the longer one.
      return { current: getPeriod('year', now), previous: getPeriod('year', now.minus({ years: 1 })) };
  }
}
