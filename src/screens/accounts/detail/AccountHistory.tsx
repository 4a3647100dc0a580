/*
 * Holds the chosen period and queries the balances from that period's start onwards. Picking
 * another period in the chart sets the state here, which changes the query's variables and so the
 * data handed down. If there is nothing to chart after an error, the balance still shows, since it
 * comes with the account and not with this query.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AccountBalanceHeader } from '../components/AccountBalanceHeader';
import { Mobile_GetAggregateSnapshotsDocument, type AccountFieldsFragment } from '@common/generated/graphql';
import { getDateRanges, getRangeStartDate, type SnapshotPoint } from '@common/lib/accounts/dateRanges';
import { AccountDetailChart } from './AccountDetailChart';

/**
 * One shared array, so that the chart's memo sees the same input on each render without data.
 */
const NO_SNAPSHOTS: SnapshotPoint[] = [];

/** Fetches an account's balances for the chosen period, and charts them. */
export function AccountHistory({ account }: { account: AccountFieldsFragment }) {
  // The first range in the list is the default. The initializer function runs only on mount, and
  // the state keeps that range object until another is picked.
  const [timePeriod, setTimePeriod] = useState(() => getDateRanges()[0]);
  const { data, isDataAvailable, isLoadingInitialData, error, refetch } = useQuery(
    Mobile_GetAggregateSnapshotsDocument,
    {
      variables: {
        filters: {
          accountFilters: { ids: [account.id] },
          startDate: getRangeStartDate(timePeriod.duration),
          useAdaptiveGranularity: true,
        },
      },
    },
  );
  useReloadOn(['accounts'], refetch);

  // With data at hand, an error is passed over and the chart stays. Only an error with nothing to
  // draw brings the message and its retry button.
  if (error && !isDataAvailable) {
    return (
      <View>
        <AccountBalanceHeader balance={account.displayBalance} />
        <InlineError message="We couldn't load this chart." onRetry={refetch} />
      </View>
    );
  }

  return (
    <AccountDetailChart
      aggregateSnapshots={data?.aggregateSnapshots ?? NO_SNAPSHOTS}
      isLoading={isLoadingInitialData}
      isAsset={account.isAsset}
      displayBalance={account.displayBalance}
      timePeriod={timePeriod}
      onChangeTimePeriod={setTimePeriod}
    />
  );
}
