import { groupBy, mapValues, omit } from 'es-toolkit';
import { useMemo } from 'react';
import { Common_GetAggregateSnapshotsDocument, type AccountFilters } from '@common/generated/graphql';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';
import { sumCurrencyAmounts } from '@common/lib/money';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { GET_DISPLAY_BALANCE_AT_DATE_QUERY } from './documents';

interface Options {
  snapshotStartDate: string;
  /** An `accountType` among them narrows the snapshots only: every type gets its start amount. */
  accountFilters?: AccountFilters;
  shouldUseMockData?: boolean;
  /** Leaves out the snapshots. */
  skip?: boolean;
}

/** The balance history from a day until today, and what each type of account held when it begins. */
export function useAccountChanges({ snapshotStartDate, accountFilters, shouldUseMockData = false, skip }: Options) {
  const filters = getAccountFilters(accountFilters);
  const history = useMockableQuery(Common_GetAggregateSnapshotsDocument, shouldUseMockData, {
    variables: {
      filters: { startDate: snapshotStartDate, endDate: null, useAdaptiveGranularity: true, accountFilters: filters },
    },
    skip,
  });
  const aggregateSnapshots = useMemo(() => history.data?.aggregateSnapshots ?? [], [history.data]);

  // A young household's history begins later than the period does.
  const date = aggregateSnapshots[0]?.date ?? snapshotStartDate;
  const start = useMockableQuery(GET_DISPLAY_BALANCE_AT_DATE_QUERY, shouldUseMockData, {
    variables: { date, filters: omit(filters, ['accountType']) },
  });

  const previousAmountsByAccountType = useMemo(() => {
    const counted = start.data?.accounts.filter(({ includeInNetWorth }) => includeInNetWorth) ?? [];
    return mapValues(
      groupBy(counted, ({ type }) => type.name),
      (accounts) => sumCurrencyAmounts(accounts.map(({ displayBalance }) => displayBalance)),
    );
  }, [start.data]);

  return {
    aggregateSnapshots,
    previousAmountsByAccountType,
    /** False while the snapshots are still those of the previous period or filters. */
    areSnapshotsCurrent: history.isDataAvailable,
    arePreviousAmountsCurrent: start.isDataAvailable && (history.isDataAvailable || !!skip),
    aggregateSnapshotsError: history.error,
    isLoadingAggregateSnapshots: history.isLoadingInitialData,
    isLoadingBalanceAtDate: start.isLoadingInitialData,
    isAggregateSnapshotsNetworkRequestInFlight: history.isNetworkRequestInFlight,
    refetchAggregateSnapshots: history.refetch,
    refetchBalanceAtDate: start.refetch,
  };
}
