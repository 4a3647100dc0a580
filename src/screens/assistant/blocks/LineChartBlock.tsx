/*
 * Draws a block's series as lines over shared points, once the block is complete. Columns give the
 * lines their key, colour and legend, and each point becomes a row that holds its values under the
 * same keys.
 */
import { MultipleLineChart } from '@/components/charts/lines/MultipleLineChart';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { useTheme } from '@/theme/useTheme';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { LineChartBlock } from './blockDefinitions';
import { formatLongSpan, formatXAxisWithCategory, getIsCategoryChart } from './chartLabels';
import { getChartColor, getMagnitude, getValueFormats } from './chartLook';
import { MessageCard } from './MessageCard';

/**
 * Height of the chart, and of the card that holds its place while the block is incomplete.
 */
const HEIGHT = 280;
/** With more points than this, only the first, the middle and the last are labelled. */
const LABELLED_POINTS = 3;

export const LineChartBlockRenderer = makeBlockRenderer(LineChartBlock)(function LineChart({
  data: { chartData, columns },
  incomplete,
}) {
  const theme = useTheme();
  const { categories } = useCategories();

  // Unlike the bars, no chart is drawn before the data are complete. The return stays below the
  // hooks.
  if (incomplete) {
    return (
      <MessageCard style={{ height: HEIGHT }}>
        <LoadingArea />
      </MessageCard>
    );
  }

  const isCategoryChart = getIsCategoryChart(chartData, categories);
  // A line that stands alone gets a filled area; several get none, and a legend instead.
  const lines = columns.map(({ label }, index) => ({
    // Two series may have one name.
    key: `${label}-${index}`,
    option: { lineColor: getChartColor(index, theme), legendName: label, hasArea: columns.length === 1 },
  }));
  // For twelve points this is 11, so the labels stand at 0, 5 and 11.
  const last = chartData.length - 1;

  // The format for a long span comes first, and the one for categories and other labels only where
  // that gives none. Up to three points, the chart gets no tick indices.
  return (
    <MessageCard className="p-default">
      <MultipleLineChart
        height={HEIGHT}
        data={chartData.map(({ label, values }) => ({
          x: label,
          ...Object.fromEntries(lines.map(({ key }, index) => [key, getMagnitude(values[index])])),
        }))}
        xDataKey="x"
        yDataKeys={lines.map(({ key }) => key)}
        lineOptions={lines.map(({ option }) => option)}
        showLegend={lines.length > 1}
        yAxisTickCount={4}
        xAxisTickIndices={chartData.length > LABELLED_POINTS ? [0, Math.floor(last / 2), last] : undefined}
        formatXAxis={
          formatLongSpan(chartData) ?? ((label) => formatXAxisWithCategory(label, isCategoryChart, categories, true))
        }
        formatYAxis={getValueFormats(columns).formatShort}
      />
    </MessageCard>
  );
});
