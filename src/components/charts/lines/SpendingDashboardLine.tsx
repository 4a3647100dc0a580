import { useMemo } from 'react';
import { View } from 'react-native';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { ChartLegend } from '../legend/ChartLegend';
import { EChart } from '../EChart';
import { getLegendItemsForLines, pairLines } from './lineOptions';
import { getLatestPoint, getSpendingLineOption, type SpendingLines } from './spendingLineOption';

export type SpendingDashboardLineProps = SpendingLines & { height: number };

/** The running total of this period against the previous one's, day by day. */
export function SpendingDashboardLine({
  data,
  yDataKeys,
  lineOptions,
  formatXAxis,
  formatYAxis,
  height,
}: SpendingDashboardLineProps) {
  const theme = useTheme();
  const option = useMemo(
    () => getSpendingLineOption({ data, yDataKeys, lineOptions, formatXAxis, formatYAxis }, theme),
    [data, yDataKeys, lineOptions, formatXAxis, formatYAxis, theme],
  );
  const latest = getLatestPoint(data);

  return (
    <View className="px-default">
      <EChart
        option={option}
        height={height}
        aria-label={`Spending by day${latest ? `, ${latest.text} so far` : ''}`}
      />
      <ChartLegend items={getLegendItemsForLines(pairLines(yDataKeys, lineOptions)).reverse()} marginTop={spacePx.xs} />
    </View>
  );
}
