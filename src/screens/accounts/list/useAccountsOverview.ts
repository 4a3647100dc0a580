import { useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { AccountFilters } from '@common/generated/graphql';
import { getDateRanges, getRangeStartDate } from '@common/lib/accounts/dateRanges';
import { useAccountChanges } from '../netWorth/useAccountChanges';
import { useAccountGroups } from '../shared/useAccountGroups';

/** What the Accounts screen shows: the groups, and the history of the chosen type over the chosen period. */
export function useAccountsOverview(filters: AccountFilters, shouldUseMockData: boolean) {
  const [dateRange, setDateRange] = useState(() => getDateRanges()[0]);
  const [chosenType, setAccountType] = useState<string | null>(null);

  const groups = useAccountGroups({ filters, shouldUseMockData });
  // The chosen group may have been filtered away, or its last account deleted.
  const accountType = groups.sortedGroupedAccounts.some(({ type }) => type === chosenType) ? chosenType : null;

  const changes = useAccountChanges({
    snapshotStartDate: getRangeStartDate(dateRange.duration),
    accountFilters: { ...filters, accountType: accountType ?? undefined },
    shouldUseMockData,
  });

  // While another period loads, the old line may stay. Another type's line would show a wrong balance.
  const [chartedType, setChartedType] = useState(accountType);
  if (changes.areSnapshotsCurrent && chartedType !== accountType) setChartedType(accountType);

  /** Each query keeps its own failure, so this never rejects. */
  const refetch = useStableCallback(() =>
    Promise.allSettled([groups.refetch(), changes.refetchAggregateSnapshots(), changes.refetchBalanceAtDate()]),
  );

  return {
    groups: groups.sortedGroupedAccounts,
    isLoading: groups.isLoadingInitialData,
    error: groups.isDataAvailable ? undefined : groups.error,
    dateRange,
    setDateRange,
    accountType,
    setAccountType,
    snapshots: changes.aggregateSnapshots,
    isLoadingSnapshots: changes.isLoadingAggregateSnapshots || chartedType !== accountType,
    haveSnapshotsFailed: !changes.areSnapshotsCurrent && !!changes.aggregateSnapshotsError,
    startAmounts: changes.arePreviousAmountsCurrent ? changes.previousAmountsByAccountType : undefined,
    refetch,
  };
}
