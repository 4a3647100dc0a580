/*
 * Measures the room there is, lays the bars out for that width and passes the resulting option to
 * the chart. The layout depends on the width because margins and label thinning do. If presses are
 * wanted, a row of pressables under the drawing shares the chart's margins and its handler.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { EChart } from '../EChart';
import { layOutStackedBars, type StackedBars } from './stackedBarOption';

export type StackedBarEChartProps = StackedBars & {
  height: number;
  isLoading?: boolean;
  /** Gets the bar's position in `data` and the segment's in `barDataKeys`. */
  onPressBar?: (position: [bar: number, segment: number]) => void;
};

function Bars({
  data,
  xDataKey,
  barDataKeys,
  totalDataKey,
  formatXAxis,
  activeBarIndex,
  showSplitLine,
  isGrouped,
  formatValue,
  width,
  height,
  onPressBar,
}: StackedBarEChartProps & { width: number }) {
  const theme = useTheme();
  // The inputs are listed one by one because the props object is new on each render. `data`,
  // `barDataKeys` and the formatters should keep their identity too, or the option is rebuilt and
  // the chart drawn afresh.
  const { option, grid, names } = useMemo(
    () =>
      layOutStackedBars(
        {
          data,
          xDataKey,
          barDataKeys,
          totalDataKey,
          formatXAxis,
          activeBarIndex,
          showSplitLine,
          isGrouped,
          formatValue,
        },
        width,
        theme,
      ),
    [
      data,
      xDataKey,
      barDataKeys,
      totalDataKey,
      formatXAxis,
      activeBarIndex,
      showSplitLine,
      isGrouped,
      formatValue,
      width,
      theme,
    ],
  );

  // The plot's margins serve as the insets of the absolute row, so its equal columns line up with
  // the bars. A column stands for a whole bar and reports segment 0, while a click on the drawing
  // reports the segment that was hit.
  return (
    <>
      {/* Under the drawing, which takes the pointer: these serve keyboards and screen readers. */}
      {onPressBar && (
        <View className="absolute flex-row" style={grid}>
          {names.map((name, index) => (
            <QelPressable
              key={index}
              aria-label={name}
              className="flex-1 rounded-xs"
              onPress={() => onPressBar([index, 0])}
            />
          ))}
        </View>
      )}
      <EChart
        option={option}
        width={width}
        height={height}
        aria-label={`Bar chart: ${names.join('; ')}`}
        onClick={onPressBar && (({ dataIndex, seriesIndex = 0 }) => onPressBar([dataIndex, seriesIndex]))}
      />
    </>
  );
}

/** One bar for each row, stacked from the row's amounts. Negative amounts hang below the zero line. */
export function StackedBarEChart(props: StackedBarEChartProps) {
  // The spinner takes the same room as the chart, so nothing around it moves when the data
  // arrives.
  const size = { width: '100%', height: props.height } as const;
  if (props.isLoading) {
    return (
      <View className="items-center justify-center" style={size}>
        <QelSpinner size="md" />
      </View>
    );
  }
  // Nothing is laid out until the width is known and above 0, since label thinning divides by the
  // width of a bar's slot.
  return (
    <MeasureView style={size}>{(layout) => !!layout?.width && <Bars {...props} width={layout.width} />}</MeasureView>
  );
}
