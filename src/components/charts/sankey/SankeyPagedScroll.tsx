import { LinearGradient } from 'expo-linear-gradient';
import { memo, useRef, useState, type ComponentRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { rgba, type ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { getNearestPage, getSankeyPageHeight, getSankeyPageOffset, PEEK_WIDTH } from './pages';
import { SankeyDiagramMobile, type SankeyDiagramMobileProps } from './SankeyDiagramMobile';
import { SankeyPageIndicator } from './SankeyPageIndicator';
import type { SankeyChartLayout } from './useSankeyChartLayout';

const FADE_HEIGHT = 56;

export type SankeyPagedScrollProps = Pick<SankeyDiagramMobileProps, 'onPressNode' | 'selectedNodeId'> & {
  layout: SankeyChartLayout;
  /** Without it the view fills its parent. */
  maxHeight?: number;
  /** Fades the bottom edge of a diagram that is taller than `maxHeight`. */
  fadeOnOverflow?: boolean;
  /** What it fades into. */
  backgroundColor?: ColorName;
};

/** A Sankey diagram as a row of pages to swipe through. */
export const SankeyPagedScroll = memo(function SankeyPagedScroll({
  layout,
  maxHeight,
  fadeOnOverflow,
  backgroundColor = 'background.page',
  ...selection
}: SankeyPagedScrollProps) {
  const { graph, pages, numPages, pageWidth, totalWidth, diagramHeight, screenWidth } = layout;
  const fadeColor = useCSSColorVariable(backgroundColor);
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const [activeIndex, setActiveIndex] = useState(0);
  if (!graph) return null;

  const offsets = pages.map(({ pageIndex }) => getSankeyPageOffset(pageIndex, pageWidth, totalWidth));
  // The columns differ in height, and a short one is not to be scrolled into the emptiness below it.
  const activePage = pages[activeIndex] ?? pages.at(-1);
  const pageHeight = activePage ? getSankeyPageHeight(graph.nodes, activePage.viewBox) : diagramHeight;
  const isFaded = fadeOnOverflow && maxHeight !== undefined && pageHeight > maxHeight;

  return (
    <>
      <View style={maxHeight === undefined ? styles.fill : { height: maxHeight }}>
        {/* The padding lets the last nodes scroll out from under the fade. */}
        <ScrollView
          nestedScrollEnabled
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[styles.column, isFaded && { paddingBottom: FADE_HEIGHT }]}
        >
          <ScrollView
            ref={scroller}
            horizontal
            tabIndex={0}
            className="web:snap-x web:snap-mandatory"
            snapToOffsets={offsets}
            snapToEnd={false}
            decelerationRate="fast"
            style={{ height: pageHeight }}
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.pages}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => setActiveIndex(getNearestPage(offsets, nativeEvent.contentOffset.x))}
          >
            {pages.map(({ pageIndex, viewBox }) => (
              <View key={pageIndex} className="web:snap-start" style={[styles.page, { width: pageWidth }]}>
                <SankeyDiagramMobile
                  graph={graph}
                  totalWidth={totalWidth}
                  diagramHeight={diagramHeight}
                  svgWidth={screenWidth}
                  viewBox={viewBox}
                  {...selection}
                />
              </View>
            ))}
          </ScrollView>
        </ScrollView>
        {isFaded && <LinearGradient colors={[rgba(fadeColor, 0), fadeColor]} style={styles.fade} />}
      </View>
      <SankeyPageIndicator
        count={numPages}
        activeIndex={Math.min(activeIndex, numPages - 1)}
        onPressPage={(index) => scroller.current?.scrollTo({ x: offsets[index] })}
      />
    </>
  );
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { flexGrow: 1 },
  // Each drawing is two strips wider than its page, and lies under the start of the next.
  pages: { paddingRight: 2 * PEEK_WIDTH },
  page: { pointerEvents: 'box-none' },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: FADE_HEIGHT, pointerEvents: 'none' },
});
