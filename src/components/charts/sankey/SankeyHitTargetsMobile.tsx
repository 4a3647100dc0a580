/*
 * Lays transparent buttons over a drawn page and reports the node whose button was pressed.
 * `getHitTargets` gives the rectangles in diagram points, and these are shifted by the view box's
 * origin and scaled to the size on screen.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { QelPressable } from '../../qel/QelPressable';
import { useChartContext } from '../ChartContext';
import type { SankeyGraph, SankeyNode, ViewBox } from './graph';
import { getHitTargets } from './hitTargets';
import { describeNode } from './nodeTexts';

type Props = {
  graph: SankeyGraph;
  viewBox: ViewBox;
  diagramWidth: number;
  svgWidth: number;
  diagramHeight: number;
  onPressNode?: (node: SankeyNode) => void;
};

/** The unseen buttons over a page of the diagram. */
export const SankeyHitTargetsMobile = memo(function SankeyHitTargetsMobile({
  graph,
  viewBox,
  diagramWidth,
  svgWidth,
  diagramHeight,
  onPressNode,
}: Props) {
  // Has to run before the early return, since hooks must be called in the same order on every
  // render.
  const { hideAmounts } = useChartContext();
  if (!onPressNode) return null;

  // For a view box 300 wide drawn 360 wide this is 1.2. With the box starting at 100, a target at
  // 150 then lands at 60.
  const scaleX = svgWidth / viewBox.width;
  const scaleY = diagramHeight / viewBox.height;
  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]}>
      {getHitTargets(graph.nodes, viewBox, diagramWidth).map(({ node, x, y, width, height }) => (
        <QelPressable
          key={node.id}
          aria-label={describeNode(node, hideAmounts)}
          onPress={() => onPressNode(node)}
          className="absolute rounded-sm active:bg-shadow-small"
          style={{
            left: (x - viewBox.x) * scaleX,
            top: (y - viewBox.y) * scaleY,
            width: width * scaleX,
            height: height * scaleY,
          }}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({ layer: { pointerEvents: 'box-none' } });
