import { DateTime, type DurationLike } from 'luxon';

import { isoDateToAbbreviatedMonthDayAndYear } from '../dates';
import { getChosenValues, type FilterOption } from '../filterOptions';
import type { Maybe } from '../guards';

export interface BenchmarkOption {
  /** The id of the benchmark's security. */
  value: string;
  label: string;
}

export interface InvestmentFilters {
  accounts?: FilterOption[];
  /** Null is an explicit "None"; while it is absent the investments screen stores its default. */
  selectedBenchmark?: BenchmarkOption | null;
  /** A position in `DATE_RANGE_SHORTCUTS`. */
  dateRangeShortcut: number;
}

interface InvestmentDateRangeShortcut {
  title: string;
  longTitle: string;
  chartDisplayInterval: 'days' | 'weeks';
  getStart: (today: DateTime<true>) => DateTime<true>;
}

const ago = (duration: DurationLike) => (today: DateTime<true>) => today.minus(duration);

const THREE_MONTHS: InvestmentDateRangeShortcut = {
  title: '3M',
  longTitle: '3 months',
  chartDisplayInterval: 'days',
  getStart: ago({ months: 3 }),
};

// The holdings list finds a period's change figures by position, so the order is fixed.
export const DATE_RANGE_SHORTCUTS: InvestmentDateRangeShortcut[] = [
  { title: '1W', longTitle: '1 week', chartDisplayInterval: 'days', getStart: ago({ weeks: 1 }) },
  { title: '1M', longTitle: '1 month', chartDisplayInterval: 'days', getStart: ago({ months: 1 }) },
  THREE_MONTHS,
  { title: '6M', longTitle: '6 months', chartDisplayInterval: 'days', getStart: ago({ months: 6 }) },
  { title: 'YTD', longTitle: 'Year to date', chartDisplayInterval: 'days', getStart: (today) => today.startOf('year') },
  { title: '1Y', longTitle: '1 year', chartDisplayInterval: 'weeks', getStart: ago({ years: 1 }) },
];

export const INITIAL_FILTER_FORM_VALUES: InvestmentFilters = {
  accounts: [],
  dateRangeShortcut: DATE_RANGE_SHORTCUTS.indexOf(THREE_MONTHS),
};

export function getDateRangeForShortcut({ getStart }: InvestmentDateRangeShortcut) {
  const today = DateTime.now();
  return { startDate: getStart(today).toISODate(), endDate: today.toISODate() };
}

/** Names the time of a change in price: "1 year", or "Since Dec 24, 2026" where no price is known from before that. */
export function describeDateRange(index: number | undefined, pricedSince: Maybe<string>) {
  const shortcut = DATE_RANGE_SHORTCUTS[index ?? -1];
  return shortcut && pricedSince && pricedSince > getDateRangeForShortcut(shortcut).startDate
    ? `Since ${isoDateToAbbreviatedMonthDayAndYear(pricedSince)}`
    : shortcut?.longTitle;
}

export function convertFilterFormValuesToQueryInput({
  accounts,
  selectedBenchmark,
  dateRangeShortcut,
}: InvestmentFilters) {
  return {
    accountIds: getChosenValues(accounts),
    securityIds: selectedBenchmark?.value ? [selectedBenchmark.value] : [],
    ...getDateRangeForShortcut(DATE_RANGE_SHORTCUTS[dateRangeShortcut] ?? THREE_MONTHS),
  };
}
