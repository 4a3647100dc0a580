/*
 * Draws the balance header above the snapshots chart and links the two while a finger moves along
 * the line. Snapshots are first prepared for the graph, then cut to the chosen period. Scrubbing
 * doesn't go through React state here: the chart's callbacks call the header's handle directly,
 * and the end of the scrub resets it. The period itself belongs to the parent, which hears of a
 * change through onChangeTimePeriod.
 */
import { useCallback, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { AccountBalanceHeader, type AccountBalanceHeaderHandle } from '../components/AccountBalanceHeader';
import { SnapshotsChart } from '../shared/SnapshotsChart';
import { cn } from '@/theme/classNames';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { ACCOUNTS } from '@common/copy/accounts';
import {
  getSnapshotDataForSnapshotGraph,
  getSnapshotDataForTimePeriod,
  type DateRange,
  type SnapshotPoint,
} from '@common/lib/accounts/dateRanges';

interface Props {
  aggregateSnapshots: readonly SnapshotPoint[];
  isLoading?: boolean;
  isAsset?: boolean;
  timePeriod: DateRange;
  onChangeTimePeriod: (range: DateRange) => void;
  displayBalance: number;
}

/** One account's balance, and its history over the chosen period. */
export function AccountDetailChart({ aggregateSnapshots, isLoading, isAsset = true, timePeriod, ...props }: Props) {
  const theme = useTheme();
  const header = useRef<AccountBalanceHeaderHandle>(null);
  // The order matters: the first call prepares the whole series, with regard to asset or debt, and
  // the second cuts that result down to the period's duration. Memoized so that an unrelated
  // render gives the chart the same array.
  const snapshots = useMemo(() => {
    const { data } = getSnapshotDataForSnapshotGraph(aggregateSnapshots, isAsset);
    return getSnapshotDataForTimePeriod(timePeriod.duration, data).data;
  }, [aggregateSnapshots, isAsset, timePeriod]);

  // Writes to the header through its ref, so a scrub step doesn't render this component again. The
  // empty dependency list is enough because a ref keeps its identity.
  const showScrubbed = useCallback(
    (_date: unknown, balance: number) =>
      header.current?.setBalance(balance, ACCOUNTS.ACCOUNT_DETAIL_GRAPH_TITLE_SELECTED_DATE),
    [],
  );
  const showCurrent = useCallback(() => header.current?.reset(), []);

  // While loading, the header stays mounted but transparent, so it holds its space and nothing
  // jumps when the data comes. As opacity alone would still let a screen reader find it,
  // aria-hidden goes with it.
  return (
    <View>
      <View aria-hidden={isLoading} className={cn(isLoading && 'opacity-0')}>
        <AccountBalanceHeader ref={header} title={ACCOUNTS.ACCOUNT_DETAIL_GRAPH_TITLE} balance={props.displayBalance} />
      </View>
      <SnapshotsChart
        showAllTimePeriods
        snapshots={snapshots}
        isLoading={isLoading}
        isAsset={isAsset}
        lineColor={resolveColor('blue9', theme)}
        lineClassName="lg:px-gutter"
        timePeriod={timePeriod}
        onChangeTimePeriod={props.onChangeTimePeriod}
        onScrub={showScrubbed}
        onScrubEnd={showCurrent}
      />
    </View>
  );
}
