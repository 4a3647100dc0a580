/*
 * Draws the running totals of two periods as two lines, the earlier one in gray and the current
 * one in orange. The points arrive already merged by day, and the selected range serves here only
 * to look up the two legends.
 */
import { isEqual } from 'es-toolkit';
import { memo } from 'react';
import { SpendingDashboardLine } from '@/components/charts/lines/SpendingDashboardLine';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { useTheme } from '@/theme/useTheme';
import type { SpendingPoint } from './runningTotals';
import { TIME_RANGE_LABELS, type CashFlowTimeRange } from './timeRanges';

export const GRAPH_HEIGHT_PT = 188;

/**
 * The previous period comes first here and in `lineOptions` below; change the order of both
 * together, or legends and colours no longer match their keys.
 */
const KEYS = ['previousBalance', 'balance'];
const formatDay = (day: string) => `Day ${day}`;

interface Props {
  mergedData: readonly SpendingPoint[];
  selectedTimeRange: CashFlowTimeRange;
}

/** Compares by content: a reload that changes nothing doesn't draw the chart again. */
export const SpendingDashboardGraph = memo(function SpendingDashboardGraph({ mergedData, selectedTimeRange }: Props) {
  const { color, uiTheme } = useTheme();
  const { previousPeriodLegend, currentPeriodLegend } = TIME_RANGE_LABELS[selectedTimeRange];
  // Only the light theme gives the previous line an edge colour, because its line is the paler
  // gray6 there.
  return (
    <SpendingDashboardLine
      height={GRAPH_HEIGHT_PT}
      data={mergedData}
      yDataKeys={KEYS}
      lineOptions={[
        uiTheme === 'dark'
          ? { legendName: previousPeriodLegend, lineColor: color.gray9 }
          : { legendName: previousPeriodLegend, lineColor: color.gray6, edgeColor: color.gray9 },
        { legendName: currentPeriodLegend, lineColor: color.orange9 },
      ]}
      formatXAxis={formatDay}
      formatYAxis={formatCurrencyThousandsDecimal}
    />
  );
}, isEqual);
