/*
 * Draws a block's series as grouped bars, with the exact amounts of one point written above them.
 * Each point becomes a row that holds its label and one value for each column, and the names in
 * `bars` tell the chart which value belongs to which series. The pressed index is the only state
 * kept here, and it drives both the amounts and the highlighted bar.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { StackedBarEChart } from '@/components/charts/bars/StackedBarEChart';
import { Dot } from '@/components/kit/feedback/Dot';
import { QelText } from '@/components/qel/QelText';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { useTheme } from '@/theme/useTheme';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { BarChartBlock } from './blockDefinitions';
import { formatXAxisWithCategory, getIsCategoryChart } from './chartLabels';
import { CHART_HEIGHT_PX, getChartColor, getMagnitude, getValueFormats } from './chartLook';
import { MessageCard } from './MessageCard';

/** Bars for each point, one for each series. The amounts of the pressed point stand above, at first those of the last. */
export const BarChartBlockRenderer = makeBlockRenderer(BarChartBlock)(function BarChart({
  data: { chartData, columns },
  incomplete,
}) {
  const theme = useTheme();
  const { categories } = useCategories();
  const [pressedIndex, setPressedIndex] = useState<number>();

  const isCategoryChart = getIsCategoryChart(chartData, categories);
  const { format, formatShort } = getValueFormats(columns);
  // Series are named by position, series0 and series1, because equal column labels would overwrite
  // each other as keys of one row.
  const bars = useMemo(
    () => columns.map((_, index) => ({ name: `series${index}`, color: getChartColor(index, theme) })),
    [columns, theme],
  );
  // A point with the values 3120 and 4200 becomes a row with x, series0 and series1. The values
  // are matched to the columns by index.
  const rows = useMemo(
    () =>
      chartData.map(({ label, values }) => ({
        x: formatXAxisWithCategory(label, isCategoryChart, categories, true),
        ...Object.fromEntries(bars.map(({ name }, index) => [name, getMagnitude(values[index])])),
      })),
    [chartData, isCategoryChart, categories, bars],
  );
  // The `??` lets a press on the first bar, index 0, count. With no points the index is -1, so
  // nothing is found and the amounts are left out.
  const shown = chartData[pressedIndex ?? chartData.length - 1];

  // The amounts wait until the block is complete, as the last point could still change. Pressing
  // the active bar again clears the index, which brings back the last point with no bar
  // highlighted.
  return (
    <MessageCard className="gap-sm p-default">
      {shown && !incomplete && (
        <View className="gap-2xs" aria-live="polite">
          <QelText size="sm" weight="medium">
            {formatXAxisWithCategory(shown.label, isCategoryChart, categories)}
          </QelText>
          <View className="flex-row flex-wrap gap-x-default gap-y-2xs">
            {columns.map(({ label }, index) => (
              <View key={index} className="flex-row items-center gap-xs">
                <Dot size={10} color={getChartColor(index, theme)} />
                <QelText size="sm" color="secondary">
                  {label}
                </QelText>
                <QelText size="sm" weight="medium" className="tabular-nums">
                  {format(getMagnitude(shown.values[index]))}
                </QelText>
              </View>
            ))}
          </View>
        </View>
      )}
      <StackedBarEChart
        height={CHART_HEIGHT_PX}
        isLoading={incomplete}
        data={rows}
        xDataKey="x"
        barDataKeys={bars}
        isGrouped
        showSplitLine
        formatValue={formatShort}
        activeBarIndex={pressedIndex}
        onPressBar={([index]) => setPressedIndex(index === pressedIndex ? undefined : index)}
      />
    </MessageCard>
  );
});
