/*
 * Puts the profit and loss on a card and connects it to the quick filter and to sharing. A press
 * on a row becomes a selection id with matching filters, which the caller's quick filter stores;
 * the id comes back through props and marks the row.
 */
import { isEqual } from 'es-toolkit';
import { View } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import type { useReportsQuickFilter } from '../filters/useReportsQuickFilter';
import { ChartShareModalRoute } from '../routes';
import type { CashFlowGroupMode } from '../saved/viewState';
import { ProfitLossBreakdown } from './ProfitLossBreakdown';
import type { ProfitLossData } from './profitLossData';
import { ProfitLossHeader } from './ProfitLossHeader';
import {
  buildProfitLossQuickViewFilters,
  getProfitLossSelectionId,
  getProfitLossSelectionType,
  parseProfitLossSelectionId,
} from './selection';

const TITLE = 'Profit and loss';
/**
 * The picture has a fixed width, so its layout doesn't depend on the screen it is shared from.
 */
const PICTURE_WIDTH = 560;

type Props = {
  data: ProfitLossData;
  groupMode: CashFlowGroupMode;
  quickFilter: ReturnType<typeof useReportsQuickFilter>;
  dateRangeLabel: string;
  /** The first name of a shared picture. */
  defaultTitle?: string;
};

/** The profit and loss of a report. A press on a row narrows the report to it. */
export function ProfitLossCard({ data, groupMode, quickFilter, dateRangeLabel, defaultTitle = TITLE }: Props) {
  const { showModal } = useNavigation();
  const { selectedDatumId, quickViewFilters, select } = quickFilter;
  // The id is parsed back into the selection and its filters are built anew. If a chip was removed
  // since, the id is still there but the filters differ, so no row is marked.
  const selected = parseProfitLossSelectionId(selectedDatumId);
  // The chips can be removed one by one, and then they say something else.
  const isMarked = selected && isEqual(buildProfitLossQuickViewFilters(selected), quickViewFilters);

  // The picture gets neither a selection nor a drilldown, so it has no marked row and nothing in
  // it can be pressed to narrow the report.
  const share = () =>
    showModal(ChartShareModalRoute, {
      chart: (
        <View style={{ width: PICTURE_WIDTH }}>
          <ProfitLossBreakdown data={data} groupMode={groupMode} />
        </View>
      ),
      cardTitle: TITLE,
      cardSubtitle: dateRangeLabel,
      defaultTitle,
      analytics: { tab: 'cashFlow', chartType: 'profitLoss' },
    });

  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <ProfitLossHeader dateRangeLabel={dateRangeLabel} onExport={share} />
      <ProfitLossBreakdown
        data={data}
        groupMode={groupMode}
        selectedNodeId={isMarked ? selectedDatumId : null}
        onCategoryDrilldown={(targetId, businessEntityId) => {
          // The id and the filters have to come from this same selection, or the comparison above
          // would fail and the pressed row would stay unmarked. Pressing the same row again gives
          // the same id, which makes select end the selection.
          const selection = { businessEntityId, targetId, selectionType: getProfitLossSelectionType(groupMode) };
          select(getProfitLossSelectionId(selection), buildProfitLossQuickViewFilters(selection));
        }}
      />
    </View>
  );
}
