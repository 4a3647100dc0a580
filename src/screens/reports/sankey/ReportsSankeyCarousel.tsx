/*
 * Shows a cash flow Sankey diagram in swipeable pages under a title with buttons to expand and to
 * share. The width measured on layout goes into the layout hook, and the graph that comes back
 * decides between the diagram and a placeholder. The same input also feeds the full screen modal
 * and a separate drawing for sharing, which is laid out anew at fixed measures and not copied from
 * the screen.
 */
import { memo, useState } from 'react';
import { View } from 'react-native';
import { SankeyChartModal } from '@/components/routes';
import { computeSankeyLayout, type SankeyInput } from '@/components/charts/sankey/computeSankeyLayout';
import type { SankeyNode } from '@/components/charts/sankey/graph';
import { getSankeyDiagramHeight, SHARE_COLUMN_WIDTH, SHARE_DIAGRAM_HEIGHT } from '@/components/charts/sankey/pages';
import { SankeyDiagramMobile } from '@/components/charts/sankey/SankeyDiagramMobile';
import { SankeyPagedScroll } from '@/components/charts/sankey/SankeyPagedScroll';
import { useSankeyChartLayout } from '@/components/charts/sankey/useSankeyChartLayout';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelDynamicIcon, QelExpandIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import type { BaseTheme } from '@/theme/Theme';
import { countSankeyColumns } from '@common/lib/sankey/sankeyData';
import { ChartShareButton, type ChartShareButtonProps } from '../sharing/ChartShareButton';

/** The whole diagram at a size of its own, for a picture. */
function drawSharedSankey(input: SankeyInput, columnCount: number, theme: BaseTheme) {
  // The width spans the gaps between columns: four columns give three times SHARE_COLUMN_WIDTH.
  // The maximum keeps it from going negative when there are no links and so no columns.
  const totalWidth = Math.max(0, columnCount - 1) * SHARE_COLUMN_WIDTH;
  const graph = computeSankeyLayout({ ...input, totalWidth, diagramHeight: SHARE_DIAGRAM_HEIGHT, theme });
  // Without a graph there is no picture to share, and the caller gets null.
  if (!graph) return null;
  // The layout aims at SHARE_DIAGRAM_HEIGHT, but the final height is taken from the placed nodes,
  // so the drawing and its viewBox fit what was really laid out.
  const height = getSankeyDiagramHeight(graph.nodes);
  return (
    <SankeyDiagramMobile
      showAllLinks
      graph={graph}
      totalWidth={totalWidth}
      diagramHeight={height}
      svgWidth={totalWidth}
      viewBox={{ x: 0, y: 0, width: totalWidth, height }}
    />
  );
}

/**
 * getChart is left out because the carousel supplies it. The remaining share props are passed on
 * to both the button and the modal.
 */
type Props = Omit<ChartShareButtonProps, 'getChart' | 'className'> &
  SankeyInput & {
    isLoading?: boolean;
    onPressNode?: (node: SankeyNode) => void;
    selectedNodeId?: string | null;
  };

/** The cash flow as pages to swipe through. It can be opened on the whole screen and shared as one picture. */
export const ReportsSankeyCarousel = memo(function ReportsSankeyCarousel({
  nodes,
  links,
  assignColorToCategories,
  businessEntityLayout,
  isLoading = false,
  onPressNode,
  selectedNodeId,
  ...share
}: Props) {
  const { showModal } = useNavigation();
  // Undefined until the first layout event. A measured width of 0 is turned back into undefined,
  // so the hook never takes it for a real width.
  const [width, setWidth] = useState<number>();
  // Kept apart from chart, because the shared picture shows all columns at once and has no use for
  // the page settings.
  const input = { nodes, links, assignColorToCategories, businessEntityLayout };
  // The flag hook sits inside this literal, so it has to stay where every render reaches it, ahead
  // of any early return.
  const chart = {
    ...input,
    howManySankeyColumns: countSankeyColumns(links),
    columnsPerPage: useIsFeatureFlagOn('feat-reports-sankey-two-column-mobile', 'off') ? 2 : 1,
  };
  // While loading the layout is disabled, even if nodes from an earlier period are still passed
  // in.
  const layout = useSankeyChartLayout({ ...chart, enabled: !isLoading, width });
  // The theme comes from the layout as well, so the shared picture takes its colours from the same
  // one as the screen.
  const { graph, initialDiagramHeight, theme } = layout;

  // The placeholder is as tall as the diagram's initial height, so the content below keeps its
  // place while loading. The picture for sharing is laid out only when getChart is called, not on
  // each render.
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width || undefined)}>
      {graph ? (
        <>
          <View className="flex-row items-center pr-2xs pl-default">
            <QelText weight="medium" className="flex-1" numberOfLines={1}>
              {share.shareCardTitle}
            </QelText>
            <QelButton
              variant="text"
              colorScheme="secondary"
              size="lg"
              aria-label="Expand"
              icon={<QelExpandIcon size="md" />}
              onPress={() => showModal(SankeyChartModal, { ...chart, ...share })}
            />
            <ChartShareButton {...share} getChart={() => drawSharedSankey(input, chart.howManySankeyColumns, theme)} />
          </View>
          <SankeyPagedScroll
            fadeOnOverflow
            backgroundColor="background.primary"
            layout={layout}
            maxHeight={initialDiagramHeight}
            onPressNode={onPressNode}
            selectedNodeId={selectedNodeId}
          />
        </>
      ) : (
        <View className="items-center justify-center" style={{ height: initialDiagramHeight }}>
          {isLoading ? (
            <QelSpinner />
          ) : (
            <QelEmpty icon={<QelDynamicIcon name="bar-chart-2" size="lg" />} title="No data for this period" />
          )}
        </View>
      )}
    </View>
  );
});
