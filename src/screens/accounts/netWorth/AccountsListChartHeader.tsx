/*
 * Lets the user pick the net worth or one account group and shows its balance above a chart of its
 * history. The choice and the period belong to the parent, which supplies the matching snapshots.
 * These are converted once for both the balance and the chart. While a finger moves along the
 * chart, the balance is changed through a ref rather than state, and it returns to the current one
 * when the scrubbing ends.
 */
import { useCallback, useMemo, useRef, type ReactElement } from 'react';
import { View } from 'react-native';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { resolveColor } from '@/theme/colors';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { getSnapshotDataForSnapshotGraph, type DateRange, type SnapshotPoint } from '@common/lib/accounts/dateRanges';
import { getDistinctTitle } from '../shared/accountGroups';
import { AccountBalanceHeader, type AccountBalanceHeaderHandle } from '../components/AccountBalanceHeader';
import { SnapshotsChart } from '../shared/SnapshotsChart';
import type { AccountGroupOverview } from '../shared/useAccountGroups';

interface Props {
  aggregateSnapshots: readonly SnapshotPoint[];
  accountGroups: readonly AccountGroupOverview[];
  /** Null for the net worth. */
  selectedAccountType: string | null;
  onChangeSelectedAccountType: (accountType: string | null) => void;
  selectedDateRange: DateRange;
  setSelectedDateRange: (range: DateRange) => void;
  isLoading: boolean;
  trendIndicatorSuffix?: ReactElement;
  /** Shown in place of the balance and its chart. */
  failure?: ReactElement | false;
}

/**
 * Keeps the balance's place in the layout while it loads, so the chart below doesn't jump.
 */
const INVISIBLE = { opacity: 0 };
const CHOICES = { paddingHorizontal: spacePx.gutter };
/** Until the groups arrive there is one choice, which would otherwise fill the row. */
const CHOICE = { flexGrow: 0 };

/** The net worth, or one group's balance, with its history over the chosen period. */
export function AccountsListChartHeader(props: Props) {
  const { aggregateSnapshots, accountGroups, selectedAccountType, isLoading, failure } = props;
  const theme = useTheme();
  const balanceHeader = useRef<AccountBalanceHeaderHandle>(null);

  // The net worth has the value null, which is also what the parent receives when it is chosen.
  // The titles are worked out against all groups, as one may need the others to be told apart.
  const options = [
    { title: 'Net Worth', value: null },
    ...accountGroups.map((group) => ({ title: getDistinctTitle(group, accountGroups), value: group.type })),
  ];
  // The net worth matches no group and is treated as an asset, as is a selected type whose group
  // hasn't arrived yet.
  const isAsset = accountGroups.find(({ type }) => type === selectedAccountType)?.isAsset ?? true;
  // Recomputed only for new snapshots or another kind of balance, so a render for other reasons
  // passes the chart the same data.
  const { data, displayBalance } = useMemo(
    () => getSnapshotDataForSnapshotGraph(aggregateSnapshots, isAsset),
    [aggregateSnapshots, isAsset],
  );

  // Setting the balance through the handle avoids a render of this component, and so of the chart,
  // at each scrubbed point. The optional call covers a header that isn't mounted, as when
  // `failure` takes its place.
  const showScrubbed = useCallback((_date: unknown, balance: number) => balanceHeader.current?.setBalance(balance), []);
  // Undoes showScrubbed. Without it the header would keep the last scrubbed balance.
  const showCurrent = useCallback(() => balanceHeader.current?.reset(), []);

  return (
    <View className="gap-default py-default">
      <SegmentedControl
        scroll
        background="base"
        style={CHOICES}
        optionStyle={CHOICE}
        options={options}
        value={selectedAccountType}
        onChange={props.onChangeSelectedAccountType}
      />
      {failure || (
        <View>
          <View aria-hidden={isLoading} style={isLoading && INVISIBLE}>
            <AccountBalanceHeader ref={balanceHeader} balance={displayBalance} />
          </View>
          <SnapshotsChart
            showAllTimePeriods
            snapshots={data}
            isLoading={isLoading}
            isAsset={isAsset}
            lineColor={resolveColor('blue9', theme)}
            lineClassName="lg:px-gutter"
            timePeriod={props.selectedDateRange}
            onChangeTimePeriod={props.setSelectedDateRange}
            onScrub={showScrubbed}
            onScrubEnd={showCurrent}
            trendIndicatorSuffix={props.trendIndicatorSuffix}
          />
        </View>
      )}
    </View>
  );
}
