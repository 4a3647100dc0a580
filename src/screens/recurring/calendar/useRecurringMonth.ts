import type { DateTime } from 'luxon';
import { useMemo } from 'react';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useSelector } from '@/state/hooks';
import { getRecurringFiltersForQueryInput } from '@/state/recurring/selectors';
import type { RecurringCalendarItemFieldsFragment } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { sortGroupsByStatus, sortItems } from '@common/lib/recurring/lists';
import { GET_AGGREGATED_RECURRING_ITEMS } from '../documents';

export type CalendarItem = RecurringCalendarItemFieldsFragment;

/** All that recurs in the month of a day, narrowed by the stored filters. */
export function useRecurringMonth(day: DateTime, useMock = false) {
  const filters = useSelector(getRecurringFiltersForQueryInput);
  const query = useMockableQuery(GET_AGGREGATED_RECURRING_ITEMS, useMock, {
    variables: {
      startDate: toISODate(day.startOf('month')),
      endDate: toISODate(day.endOf('month')),
      groupBy: 'status',
      filters,
    },
  });

  useReloadOn(['accounts', 'categories', 'recurring', 'transactions'], query.refetch);
  // Another month's figures may stand only until this month's request has ended.
  const hasFailed = !!query.error && !query.isDataAvailable;
  const answer = hasFailed ? undefined : query.data?.aggregatedRecurringItems;
  const groups = useMemo(() => sortGroupsByStatus(answer?.groups ?? []), [answer]);
  const items = useMemo(() => sortItems(groups.flatMap(({ results }) => results)), [groups]);

  return {
    groups,
    items,
    summary: answer?.aggregatedSummary,
    isFiltered: Object.values(filters).some(Boolean),
    hasFailed,
    isLoading: !answer && !hasFailed,
    /** The groups and the summary are still those of the month, or of the filters, before. */
    isOutdated: !query.isDataAvailable && !hasFailed,
    refetch: query.refetch,
  };
}
