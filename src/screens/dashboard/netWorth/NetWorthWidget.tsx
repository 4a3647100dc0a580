/*
 * Draws a carousel whose first page is a chart under the current balance, followed by a page for
 * each account group. A drag on the chart sends its balance through a ref straight to the title,
 * so the widget and its chart aren't rendered again for it. The header's measured height goes into
 * the carousel's height, which keeps the chart's room the same. The chosen range belongs to the
 * parent: the menu only reports another choice.
 */
import { useCallback, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import {
  getDateRanges,
  getNetWorthBalancesForPerformanceChart,
  type DateRange,
  type SnapshotPoint,
} from '@common/lib/accounts/dateRanges';
import { CardChoiceButton } from '../card/CardChoiceButton';
import { Carousel } from '../card/Carousel';
import { DashboardCardHeader } from '../card/DashboardCardHeader';
import { FigureTitle } from '../card/FigureTitle';
import { getAccountsDashboardWidgetTitle } from '../widgetHelpers';
import { AccountsTypeCard, type AccountSide } from './AccountsTypeCard';
import { NetWorthWidgetChart } from './NetWorthWidgetChart';

/**
 * Holds for a header of HEADER_HEIGHT. A taller one adds its excess: 70 gives 296 - 50 + 70 = 316.
 */
export const NET_WORTH_WIDGET_HEIGHT = 296;
/** With its title on one line. */
const HEADER_HEIGHT = 50;

const RANGE_MENU_TITLE = 'Select date range';

/**
 * Called with undefined, it ends the scrubbing and brings back the usual title.
 */
type ScrubbedBalance = (balance: number | undefined) => void;

/** Holds the balance under the finger itself, so that a drag draws nothing but this line again. */
function Title({ text, ref }: { text: string; ref: Ref<ScrubbedBalance> }) {
  const [scrubbed, setScrubbed] = useState<number>();
  // The ref holds the state setter itself, so a call from the parent renders this line alone.
  // React keeps the setter the same, hence the empty dependency list.
  useImperativeHandle(ref, () => setScrubbed, []);
  return <FigureTitle>{scrubbed === undefined ? text : formatCurrency(scrubbed)}</FigureTitle>;
}

interface Props {
  isLoading?: boolean;
  snapshots: readonly SnapshotPoint[];
  accountGroups: readonly AccountSide[];
  selectedDateRange: DateRange;
  onChangedDateRange: (range: DateRange) => void;
  onPressAccount: () => void;
  headerAccessory?: ReactNode;
}

/** The net worth over time, followed by a page of assets and one of liabilities. */
export function NetWorthWidget(props: Props) {
  const { isLoading = false, snapshots, selectedDateRange, onChangedDateRange } = props;
  const [, currentNetWorth] = getNetWorthBalancesForPerformanceChart(snapshots, 'balance');

  // On a narrow screen, a large amount takes a second line. Its room stays, so that nothing moves under a finger on the chart.
  const [headerHeight, setHeaderHeight] = useState(HEADER_HEIGHT);
  // The height can only grow: 50, then 70, then 50 leaves 70. It also goes back into the header's
  // minHeight, so the next layout reports the same number and React has nothing more to update.
  const handleLayout = ({ nativeEvent }: LayoutChangeEvent) =>
    setHeaderHeight((tallest) => Math.max(tallest, nativeEvent.layout.height));

  const showBalance = useRef<ScrubbedBalance>(null);
  // The ref is read at the time of the call, so the callback can stay the same for as long as the
  // widget is mounted. While no title is mounted, the call does nothing.
  const handleScrub = useCallback((_date: unknown, balance: number) => showBalance.current?.(balance), []);
  const handleScrubEnd = useCallback(() => showBalance.current?.(undefined), []);

  // Ranges are matched by their display text, as the list is asked for anew on each render and the
  // selected one may be another object. The ticked entry has no onPress, so choosing it again
  // reports nothing.
  const rangeActions = getDateRanges().map((range) =>
    range.display === selectedDateRange.display
      ? { title: range.longDisplay, state: 'on' as const }
      : { title: range.longDisplay, state: 'off' as const, onPress: () => onChangedDateRange(range) },
  );

  return (
    <Carousel style={{ height: NET_WORTH_WIDGET_HEIGHT - HEADER_HEIGHT + headerHeight }}>
      <View>
        <View onLayout={handleLayout} style={{ minHeight: headerHeight }}>
          <DashboardCardHeader
            showHeaderBorder={false}
            style={styles.header}
            title={<Title ref={showBalance} text={getAccountsDashboardWidgetTitle({ currentNetWorth, isLoading })} />}
            headerAccessory={props.headerAccessory}
            button={
              <ContextMenu title={RANGE_MENU_TITLE} actions={rangeActions}>
                <CardChoiceButton label={RANGE_MENU_TITLE} value={selectedDateRange.display} />
              </ContextMenu>
            }
          />
        </View>
        <NetWorthWidgetChart
          isAsset
          aggregateSnapshots={snapshots}
          isLoading={isLoading}
          selectedDateRange={selectedDateRange}
          onScrub={handleScrub}
          onScrubEnd={handleScrubEnd}
        />
      </View>
      {props.accountGroups.map((group) => (
        <AccountsTypeCard key={group.type} group={group} onPressType={props.onPressAccount} />
      ))}
    </Carousel>
  );
}

const styles = StyleSheet.create({
  header: { paddingTop: 16, paddingBottom: 2 },
});
