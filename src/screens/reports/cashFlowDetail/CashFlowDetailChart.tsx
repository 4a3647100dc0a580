/*
 * Draws one bar per period for a single type of cash flow and lets the reader choose a period by
 * pressing its bar. The rows become sections of bars whose keys are start dates, so the same
 * string marks the active bar, labels it for screen readers and goes back to the parent. The
 * vertical domain is worked out from the sums of the bars that the chart passes in.
 */
import { useMemo } from 'react';
import { BarChartSeparator } from '@/components/charts/scrollingBars/BarChartSeparator';
import { getYAxisDomainBounds } from '@/components/charts/scrollingBars/barGeometry';
import { getBarColor } from '@/components/charts/scrollingBars/getBarColor';
import { HorizontalScrollBarChart } from '@/components/charts/scrollingBars/HorizontalScrollBarChart';
import { SingleBar } from '@/components/charts/scrollingBars/SingleBar';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { formatDateForTimeframe } from '@common/lib/dates';
import { timeframesToChartSections, type CashFlowTimeframe, type FilteredTimeframeRow } from '../cashFlowTimeframes';

const GRAPH_HEIGHT_PT = 200;
/**
 * Insets of each bar within its slot, the same for all bars.
 */
const BAR_AREA = { top: 30, left: spacePx.xs, right: spacePx.xs };

interface Props {
  /**
   * Keep the array's identity while the rows are unchanged, since the sections are computed again
   * for a new one.
   */
  timeframes: readonly FilteredTimeframeRow[];
  timeframe: CashFlowTimeframe;
  /**
   * Affects only the colour of the bars. The rows must already hold the sums of the matching type.
   */
  isIncome: boolean;
  /**
   * Has to equal the key of a bar for that bar to be active.
   */
  startDate: string;
  onChangeStartDate: (startDate: string) => void;
}

export function CashFlowDetailChart({ timeframes, timeframe, isIncome, startDate, onChangeStartDate }: Props) {
  const theme = useTheme();
  // The timeframe is needed here as well as the rows, because the grouping into sections depends
  // on it.
  const sections = useMemo(() => timeframesToChartSections(timeframes, timeframe), [timeframes, timeframe]);
  return (
    <HorizontalScrollBarChart
      style={{ height: GRAPH_HEIGHT_PT }}
      sections={sections}
      activeItemKey={startDate}
      onPressItem={({ key }) => onChangeStartDate(key)}
      getItemAccessibilityLabel={({ key, sum }) => `${formatDateForTimeframe(key, timeframe)}, ${formatCurrency(sum)}`}
      dynamicDomain
      onCalculateDomain={(bars) =>
        getYAxisDomainBounds(
          bars.map(({ sum }) => sum),
          1.1,
          0,
          1,
        )
      }
      renderSectionSeparator={({ before, after }) => (
        <BarChartSeparator leftText={after.label} rightText={before.label} />
      )}
      renderBar={({ item: { sum }, isActive, range = [0, 0] }) => (
        <SingleBar
          value={sum}
          range={range}
          backgroundColor={getBarColor({ amount: sum, isActive, isIncome, theme })}
          style={BAR_AREA}
        />
      )}
    />
  );
}
