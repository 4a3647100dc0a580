/*
 * Turns the rows of a chart block into slices for PieChartCore: sized, sorted, labelled and
 * coloured here, then only drawn there.
 */
import { sortBy, sumBy } from 'es-toolkit';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { useTheme } from '@/theme/useTheme';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { PieChartBlock } from './blockDefinitions';
import { formatXAxisWithCategory, getIsCategoryChart } from './chartLabels';
import { getChartColor, getMagnitude, getValueFormats } from './chartLook';
import { MessageCard } from './MessageCard';
import { PieChartCore } from './PieChartCore';

export const PieChartBlockRenderer = makeBlockRenderer(PieChartBlock)(function PieChart({
  data: { chartData, columns },
  incomplete,
}) {
  const theme = useTheme();
  const { categories } = useCategories();
  // Decided once for the whole chart, so that all labels are formatted in the same way.
  const isCategoryChart = getIsCategoryChart(chartData, categories);
  const { format } = getValueFormats(columns);

  // A pie shows a single series, so only the first value of a row counts.
  const points = chartData.map(({ label, values }) => ({ label, value: getMagnitude(values[0]) }));
  // Sorting comes before colouring because the colour follows the rank. Magnitudes of 30, 120 and
  // 50 become 120, 50 and 30, the 120 gets colour 0, and the total below is 200.
  const slices = sortBy(points, [({ value }) => -value]).map(({ label, value }, index) => ({
    label: formatXAxisWithCategory(label, isCategoryChart, categories),
    value,
    formattedValue: format(value),
    color: getChartColor(index, theme),
  }));

  return (
    <MessageCard className="p-default">
      <PieChartCore
        slices={slices}
        formattedTotal={format(sumBy(slices, ({ value }) => value))}
        isLoading={incomplete}
      />
    </MessageCard>
  );
});
