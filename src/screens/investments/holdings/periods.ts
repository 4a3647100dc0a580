import type { Mobile_GetInvestmentsHoldingsListQuery } from '@common/generated/graphql';
import { DATE_RANGE_SHORTCUTS, getDateRangeForShortcut } from '@common/lib/investments/filters';

export type ListedAggregate =
  Mobile_GetInvestmentsHoldingsListQuery['portfolio']['aggregateHoldings']['edges'][number]['node'];

/** The fields that hold an aggregate's price changes, in the order of `DATE_RANGE_SHORTCUTS`. */
const PERIOD_NAMES = ['oneWeek', 'oneMonth', 'threeMonths', 'sixMonths', 'yearToDate', 'oneYear'] as const;

/** The first day of each period under its name, and the last day of them all. */
export function getPeriodVariables() {
  const ranges = DATE_RANGE_SHORTCUTS.map(getDateRangeForShortcut);
  return {
    ...Object.fromEntries(PERIOD_NAMES.map((name, index) => [name, ranges[index]?.startDate])),
    endDate: ranges[0]?.endDate,
  };
}

export function getPriceChange(aggregate: ListedAggregate, dateRangeShortcut: number | undefined) {
  const name = PERIOD_NAMES[dateRangeShortcut ?? -1];
  return name && aggregate[name];
}
