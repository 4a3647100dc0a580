/*
 * Renders the cash flow rows as a still chart of a fixed size, 600 by 300 unless told otherwise. A
 * shared layout helper picks the visible rows and the frame around them, and this component adds
 * two bar series and a line for the savings. The option is rebuilt only when the data, the
 * timeframe, the width, the theme or the hiding of amounts changes.
 */
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { useChartContext } from '@/components/charts/ChartContext';
import { EChart, type EChartOption } from '@/components/charts/EChart';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import type { Timeframe } from '@common/generated/graphql';
import type { CashFlowTimeframeRow } from '../cashFlowTimeframes';
import { layOutStillBars, STILL_BARS } from '../stillBars';

type Props = { data: readonly CashFlowTimeframeRow[]; timeframe: Timeframe; width?: number; height?: number };

/** Income and expenses side by side with a line of what was left, for a shared picture. */
export const StaticCashFlowBarChart = memo(function StaticCashFlowBarChart({
  data,
  timeframe,
  width = 600,
  height = 300,
}: Props) {
  const theme = useTheme();
  const { hideAmounts } = useChartContext();

  const option = useMemo((): EChartOption => {
    // All three series must read from the visible rows and not from the data, so that they stay in
    // step with each other and with the frame laid out for those rows.
    const { visible, frame } = layOutStillBars({
      data,
      getDate: ({ startDate }) => startDate,
      timeframe,
      width,
      bottom: spacePx.xl,
      hideAmounts,
      theme,
    });
    // Expenses are drawn by their size, so a row with -20 gets the same bar of 20 as one with 20.
    const { green9, red9 } = theme.color;
    return {
      ...frame,
      series: [
        { ...STILL_BARS, name: 'income', color: green9, data: visible.map(({ income }) => income.amount) },
        { ...STILL_BARS, name: 'expense', color: red9, data: visible.map(({ expense }) => Math.abs(expense.amount)) },
        {
          type: 'line',
          name: 'net',
          color: theme.variables.color.content.primary,
          lineStyle: { width: 3 },
          showSymbol: false,
          data: visible.map(({ savings }) => savings.amount),
        },
      ],
    };
  }, [data, timeframe, width, hideAmounts, theme]);

  return (
    <View style={{ width }}>
      <EChart option={option} width={width} height={height} aria-label="Cash flow" />
    </View>
  );
});
