/*
 * Draws the cash flow as a Sankey diagram and lets a tapped node narrow what stands below it. One
 * hook turns the filters, the grouping and the business mode into the diagram, the profit and loss
 * and the summary of the range. A tap turns a node into quick-view filters, and these feed a
 * second query for the summary of the selection as well as the list of transactions. Filters,
 * grouping and business mode are also the reset dependencies of the selection, as a node picked
 * under one of them may not exist under another.
 */
import { isEqual } from 'es-toolkit';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { SankeyNode } from '@/components/charts/sankey/graph';
import { isBusinessEntityNode } from '@/components/charts/sankey/graph';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { cn } from '@/theme/classNames';
import { ReportsEventNames } from '@common/constants/analytics';
import { REPORTS_QUERY } from '../documents';
import { QuickViewFilters } from '../filters/QuickViewFilters';
import { useReportsQuickFilter } from '../filters/useReportsQuickFilter';
import { ProfitLossCard } from '../profitLoss/ProfitLossCard';
import { ReportsSankeyCarousel } from '../sankey/ReportsSankeyCarousel';
import { getSankeyNodeFilters } from '../sankey/sankeyNodeFilters';
import { useCashFlowSankey } from '../sankey/useCashFlowSankey';
import type { CashFlowGroupMode } from '../saved/viewState';
import { ChartCard } from '../tabs/ChartCard';
import { getReportsChartShareMetadata } from '../tabs/chartTitles';
import { ReportPage } from '../tabs/ReportPage';
import type { ReportTabProps } from '../tabs/reportTab';
import { useReport } from '../tabs/useReport';
import { CashFlowSummary } from './CashFlowSummary';

const SHARE_ANALYTICS = { tab: 'cashFlow', chartType: 'sankey' };

type Props = Pick<ReportTabProps<unknown>, 'filters' | 'savedReportName' | 'clearFilters'> & {
  groupMode: CashFlowGroupMode;
  isBusinessMode: boolean;
  pills: ReactNode;
};

/** The cash flow as one diagram, with the profit and loss of a household's businesses, and the transactions behind it. */
export function CashFlowFlow({ filters, savedReportName, clearFilters, groupMode, isBusinessMode, pills }: Props) {
  const { flow, profitLoss, summary, ...report } = useCashFlowSankey({ filters, groupMode, isBusinessMode });
  const quickFilter = useReportsQuickFilter({ resetDeps: [filters, groupMode, isBusinessMode] });
  const { selectedDatumId, quickViewFilters, hasQuickViewFilters, select, remove } = quickFilter;
  // Runs only while something is selected and businesses aren't told apart, so in business mode
  // the summary stays that of the range. The quick-view filters are spread last: where both sets
  // hold the same key, the selection wins over the report.
  const selection = useReport(
    REPORTS_QUERY,
    { filters: { ...filters, ...quickViewFilters } },
    { skip: !hasQuickViewFilters || isBusinessMode },
  );
  // Read only while there is a selection, so that an answer for an earlier one can't stand in for
  // the range. Undefined makes the summary below fall back to that of the range.
  const selectionSummary = hasQuickViewFilters ? selection.answer?.data.aggregates[0]?.summary : undefined;
  const titles = getReportsChartShareMetadata({ tab: 'cashFlow', filters, savedReportName });
  const shareTitles = {
    shareCardTitle: titles.cardTitle,
    shareCardSubtitle: titles.cardSubtitle,
    shareDefaultTitle: titles.defaultTitle,
  };

  // The check for a second tap comes first, so tapping the selected node clears it and tracks
  // nothing. A node that yields no filters is ignored: it is neither tracked nor selected.
  const selectNode = useStableCallback((node: SankeyNode) => {
    if (node.id === selectedDatumId) return remove();
    const nodeFilters = getSankeyNodeFilters(node);
    if (!nodeFilters) return;
    // A business is tracked under a name of its own, whatever type its node carries.
    const nodeType = isBusinessEntityNode(node) ? 'businessEntity' : node.type;
    track(ReportsEventNames.ReportsChartDataSelected, { ...SHARE_ANALYTICS, grouping: groupMode, nodeType });
    select(node.id, nodeFilters);
  });

  // Its chips can be removed one by one, and then they say something else.
  const selectedNode = flow.nodes.find(({ id }) => id === selectedDatumId);
  // Compared by content, since the node's filters are built anew here and would never be the same
  // object. Once a chip is gone the two differ, and the diagram gets null instead of the id.
  const isNodeSelected = selectedNode && isEqual(getSankeyNodeFilters(selectedNode), quickViewFilters);

  // A selection that failed shows its own error card in place of the summary, so the figures of
  // the range can't pass for those of the selection. While the selection loads, the figures at
  // hand stay in view at half opacity.
  return (
    <ReportPage
      onRefresh={report.refetch}
      clearFilters={clearFilters}
      // The flow counts none: a card's payment would add what was bought with the card again.
      transactionFilters={{ ...filters, ...quickViewFilters, excludeTransfers: true }}
    >
      <View className="gap-sm px-gutter">
        {pills}
        <ChartCard state={report} className="overflow-hidden px-0 pt-2xs">
          <ReportsSankeyCarousel
            {...flow}
            {...shareTitles}
            shareAnalytics={SHARE_ANALYTICS}
            isLoading={report.isLoading}
            onPressNode={selectNode}
            selectedNodeId={isNodeSelected ? selectedDatumId : null}
          />
        </ChartCard>
        <QuickViewFilters quickViewFilters={quickViewFilters} onRemove={remove} />
        {selection.hasFailed && <ChartCard state={selection} />}
        {summary && !selection.hasFailed && (
          <View className={cn(hasQuickViewFilters && !selection.isCurrent && 'opacity-50')}>
            <CashFlowSummary selection={quickViewFilters} summary={selectionSummary ?? summary} />
          </View>
        )}
        {profitLoss && (
          <ProfitLossCard
            data={profitLoss}
            groupMode={groupMode}
            quickFilter={quickFilter}
            dateRangeLabel={titles.cardSubtitle}
            defaultTitle={savedReportName}
          />
        )}
        <QelText role="heading" aria-level={2} size="lg" weight="medium" className="pt-sm pb-xs">
          Transactions
        </QelText>
      </View>
    </ReportPage>
  );
}
