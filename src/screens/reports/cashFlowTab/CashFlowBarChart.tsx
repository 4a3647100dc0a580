/*
 * Draws the cash flow by period, either as an interactive graph or, inside a chart preview, as a
 * static chart. Both get the same trimmed rows. The share button renders this very component again
 * with those rows, and the preview context then leads it to the static version.
 */
import { memo, useMemo } from 'react';
import { View } from 'react-native';
import { useIsChartPreview } from '@/components/charts/ChartContext';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelSpinner } from '@/components/qel/QelSpinner';
import type { Timeframe } from '@common/generated/graphql';
import type { CashFlowTimeframeRow } from '../cashFlowTimeframes';
import { GRAPH_HEIGHT_PT, SpendingGraph } from '../components/SpendingGraph';
import { ChartShareButton, type ChartShareTitles } from '../sharing/ChartShareButton';
import { StaticCashFlowBarChart } from './StaticCashFlowBarChart';

/**
 * The share titles are gathered by the rest parameter and go to the share button unchanged.
 */
type Props = ChartShareTitles & {
  data: readonly CashFlowTimeframeRow[];
  timeframe: Timeframe;
  isLoading?: boolean;
  /** The first day of the chosen period. */
  activeDate?: string;
  /** Told nothing when the chosen period is pressed again. */
  onChangeActiveDate?: (startDate: string | undefined) => void;
};

/** Leaves out what lies before the household's first money, but for one period, from which the line rises. */
function withoutEmptyStart(rows: readonly CashFlowTimeframeRow[]) {
  // With nothing in January and February and 500 in March, `first` is 2 and the rows start at
  // February. If the first row already has money, `Math.max` keeps the start at 0; if none has,
  // the result is empty.
  const first = rows.findIndex(({ income, expense }) => income.amount !== 0 || expense.amount !== 0);
  return first < 0 ? [] : rows.slice(Math.max(0, first - 1));
}

/** The cash flow by period, with a choice of one. */
export const CashFlowBarChart = memo(function CashFlowBarChart({
  data: allData,
  timeframe,
  isLoading = false,
  activeDate,
  onChangeActiveDate,
  ...titles
}: Props) {
  // Has to run before the early return, as do all hooks here.
  const isPreview = useIsChartPreview();
  // Trimming rows that are already trimmed changes nothing, so the shared copy shows the same
  // periods.
  const data = useMemo(() => withoutEmptyStart(allData), [allData]);
  // Comes before the loading and empty checks, so a preview shows neither the spinner nor the
  // empty text.
  if (isPreview) return <StaticCashFlowBarChart data={data} timeframe={timeframe} />;

  // The fixed height keeps the page from jumping between spinner, empty text and graph.
  return (
    <View className="mt-xl mb-default justify-center" style={{ height: GRAPH_HEIGHT_PT }}>
      {isLoading ? (
        <QelSpinner className="self-center" />
      ) : data.length === 0 ? (
        <QelEmpty title="No income or expenses in this period" />
      ) : (
        <>
          <ChartShareButton
            {...titles}
            className="absolute -top-2xl right-0 z-10"
            getChart={() => <CashFlowBarChart data={data} timeframe={timeframe} />}
          />
          <SpendingGraph
            timeframes={data}
            timeframe={timeframe}
            activeDate={activeDate}
            onChangeDate={(date) => onChangeActiveDate?.(date === activeDate ? undefined : date)}
          />
        </>
      )}
    </View>
  );
});
