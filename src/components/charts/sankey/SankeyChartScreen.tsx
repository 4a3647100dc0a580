/*
 * Shows a Sankey diagram below a header with a title and a Close button. The header's measured
 * width feeds the layout hook, and the resulting layout goes to the paged scroller, or a short
 * message takes its place when there is no graph. The selected node is kept here and handed down,
 * so it outlasts a swipe from page to page.
 */
import { useCallback, useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { useSafeAreaDimensions } from '@/lib/hooks/useSafeAreaDimensions';
import { useNavigation } from '@/navigation/useNavigation';
import { QelXIcon } from '../../qel/QelIcon';
import { QelIconButton } from '../../qel/QelIconButton';
import { QelText } from '../../qel/QelText';
import type { SankeyNode } from './graph';
import { SankeyPagedScroll } from './SankeyPagedScroll';
import { useSankeyChartLayout, type SankeyChartInput } from './useSankeyChartLayout';

const HEIGHT_RATIO = 0.72;

export type SankeyChartScreenProps = SankeyChartInput & {
  /**
   * Comes before `shareDefaultTitle`, and a fixed title is used when both are missing.
   */
  shareCardTitle?: string;
  shareCardSubtitle?: string;
  shareDefaultTitle?: string;
};

/** The diagram with the whole screen to itself. A press on a node highlights its flows; a second one clears them. */
export function SankeyChartScreen({
  shareCardTitle,
  shareCardSubtitle,
  shareDefaultTitle,
  ...input
}: SankeyChartScreenProps) {
  const { dismissModal } = useNavigation();
  const safeArea = useSafeAreaDimensions();
  // The safe-area width lets the first render lay out a diagram before the header has been
  // measured. It also stands in for a measured width of zero.
  const [width, setWidth] = useState(safeArea.width);
  const layout = useSankeyChartLayout({
    ...input,
    width,
    heightRatio: HEIGHT_RATIO,
  });
  const [selectedNodeId, setSelectedNodeId] = useState<string>();
  // The updater reads the current selection itself, so the callback needs no dependencies and
  // stays the same function, which the memoised scroller needs to skip a render. With `a`
  // selected, a press on `a` gives undefined and a press on `b` gives `b`.
  const toggleNode = useCallback(
    ({ id }: SankeyNode) => setSelectedNodeId((selected) => (selected === id ? undefined : id)),
    [],
  );

  return (
    <Screen safeArea backgroundColor="background.page">
      <View
        className="flex-row items-center gap-default p-default"
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width || safeArea.width)}
      >
        <View className="flex-1">
          <QelText role="heading" size="lg" weight="medium" numberOfLines={1}>
            {shareCardTitle ?? shareDefaultTitle ?? 'Cash Flow'}
          </QelText>
          {!!shareCardSubtitle && (
            <QelText size="sm" color="secondary" numberOfLines={1}>
              {shareCardSubtitle}
            </QelText>
          )}
        </View>
        <QelIconButton aria-label="Close" onPress={() => void dismissModal()}>
          <QelXIcon />
        </QelIconButton>
      </View>
      {layout.graph ? (
        <SankeyPagedScroll layout={layout} selectedNodeId={selectedNodeId} onPressNode={toggleNode} />
      ) : (
        <View className="flex-1 items-center justify-center">
          <QelText color="secondary">No data for this period</QelText>
        </View>
      )}
    </Screen>
  );
}
