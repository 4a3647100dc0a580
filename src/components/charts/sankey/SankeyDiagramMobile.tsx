/*
 * Draws one window of a laid-out Sankey graph as SVG and puts press targets over it. Links and
 * nodes are first picked by whether they fall within the window; the links are then clipped to its
 * inner part, and the nodes are drawn later so that they lie on top. The target layer gets the
 * same view box and size as the drawing, which keeps the two aligned.
 */
import { memo, useId, type ComponentRef, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { ClipPath, Defs, G, Rect } from 'react-native-svg';
import { Untranslated } from '@/platform/pageText';
import type { SankeyGraph, SankeyNode, ViewBox } from './graph';
import { getInnerWindow, isNodeVisibleOnPage } from './pages';
import { SankeyHitTargetsMobile } from './SankeyHitTargetsMobile';
import { SankeyLinkMobile } from './SankeyLinkMobile';
import { SankeyNodeMobile } from './SankeyNodeMobile';

export type SankeyDiagramMobileProps = {
  graph: SankeyGraph;
  /**
   * The width of the whole diagram, not of this page. It decides on which side of a node the texts
   * stand.
   */
  totalWidth: number;
  diagramHeight: number;
  /**
   * The width on screen, to which the view box is scaled.
   */
  svgWidth: number;
  /** The part of the diagram to show. */
  viewBox: ViewBox;
  /** Draws every link and node, unclipped, as for a picture of the whole diagram. */
  showAllLinks?: boolean;
  /**
   * When it is missing or null, nothing is dimmed.
   */
  selectedNodeId?: string | null;
  /**
   * Without it there are no buttons, and the drawing itself is left open to screen readers.
   */
  onPressNode?: (node: SankeyNode) => void;
  ref?: Ref<ComponentRef<typeof Svg>>;
};

/** The selected node and those joined to it. */
function getHighlightedIds({ links }: SankeyGraph, selectedId: string) {
  // Looks one link away in both directions. With links a→b, b→c and c→d, selecting b gives a, b
  // and c, while d is left out. A node without links gives only itself.
  const joined = links.map(({ source, target }) => [source.id, target.id]).filter((ends) => ends.includes(selectedId));
  return new Set([selectedId, ...joined.flat()]);
}

/** One page of a laid-out Sankey diagram. */
export const SankeyDiagramMobile = memo(function SankeyDiagramMobile({
  graph,
  totalWidth,
  diagramHeight,
  svgWidth,
  viewBox,
  showAllLinks,
  selectedNodeId,
  onPressNode,
  ref,
}: SankeyDiagramMobileProps) {
  // Several pages are mounted at once, so each needs its own ids for the clip and the gradients.
  const idPrefix = useId();
  const clipId = `${idPrefix}sankey-page-clip-${viewBox.x}`;
  // The same bounds pick the links and clip them, so a link that is left out would have had
  // nothing to show.
  const { left, right } = getInnerWindow(viewBox);

  // A link is kept when the stretch between its two nodes overlaps the inner window. For a window
  // from 100 to 400, a link from 50 to 120 is kept, while one from 20 to 100 only touches the edge
  // and is dropped.
  const links = graph.links.filter(({ source, target }) => showAllLinks || (source.x1 < right && target.x0 > left));
  const nodes = graph.nodes.filter((node) => showAllLinks || isNodeVisibleOnPage(node, viewBox));
  const highlightedIds = selectedNodeId ? getHighlightedIds(graph, selectedNodeId) : undefined;
  // Without a selection there is no set, and so no dimming. A link is dimmed only when both its
  // ends are, so one with a single highlighted end stays bright.
  const isDimmed = ({ id }: SankeyNode) => Boolean(highlightedIds && !highlightedIds.has(id));

  return (
    <View style={[styles.page, { width: svgWidth, height: diagramHeight }]}>
      {/* Neighbouring pages overlap, so only the buttons may take a touch. They also speak for the drawing. */}
      <View aria-hidden={Boolean(onPressNode)} style={styles.drawing}>
        <Untranslated>
          <Svg
            ref={ref}
            width={svgWidth}
            height={diagramHeight}
            viewBox={[viewBox.x, viewBox.y, viewBox.width, viewBox.height].join(' ')}
          >
            {!showAllLinks && (
              <Defs>
                <ClipPath id={clipId}>
                  <Rect x={left} y={viewBox.y} width={right - left} height={viewBox.height} />
                </ClipPath>
              </Defs>
            )}
            <G clipPath={showAllLinks ? undefined : `url(#${clipId})`}>
              {links.map((link, index) => (
                <SankeyLinkMobile
                  key={index}
                  link={link}
                  index={index}
                  idPrefix={idPrefix}
                  dimmed={isDimmed(link.source) && isDimmed(link.target)}
                />
              ))}
            </G>
            {nodes.map((node) => (
              <SankeyNodeMobile key={node.id} node={node} diagramWidth={totalWidth} dimmed={isDimmed(node)} />
            ))}
          </Svg>
        </Untranslated>
      </View>
      <SankeyHitTargetsMobile
        graph={graph}
        viewBox={viewBox}
        diagramWidth={totalWidth}
        svgWidth={svgWidth}
        diagramHeight={diagramHeight}
        onPressNode={onPressNode}
      />
    </View>
  );
});

const styles = StyleSheet.create({ page: { pointerEvents: 'box-none' }, drawing: { pointerEvents: 'none' } });
