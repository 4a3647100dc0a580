/*
 * Draws one node as a coloured bar with up to four lines of text beside it. Bar and texts are both
 * placed from the node's vertical middle, so they stay aligned however low the bar is. Lines for
 * which `getNodeTexts` gives nothing are left out, and the others keep their places.
 */
import { memo } from 'react';
import { G, Rect, Text } from 'react-native-svg';
import { fontFamilies } from '@/theme/typography';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { useChartContext } from '../ChartContext';
import { getCenterY, isLeftSide, type SankeyNode } from './graph';
import { getNodeTexts } from './nodeTexts';
import { FALLBACK_COLOR } from './SankeyLinkMobile';

const MIN_HEIGHT = 3;
export const TEXT_GAP = 10;

/** Baselines are counted from the node's middle. */
const LINES = [
  { name: 'label', baseline: -8, fontSize: 12, fontFamily: fontFamilies['primary-book'] },
  { name: 'figures', baseline: 10, fontSize: 11, fontFamily: fontFamilies['primary-bold'] },
  { name: 'resultLabel', baseline: 26, fontSize: 10, fontFamily: fontFamilies['primary-book'] },
  { name: 'result', baseline: 40, fontSize: 10, fontFamily: fontFamilies['primary-bold'] },
] as const;

type Props = { node: SankeyNode; diagramWidth: number; dimmed?: boolean };

export const SankeyNodeMobile = memo(function SankeyNodeMobile({ node, diagramWidth, dimmed }: Props) {
  const ink = useCSSColorVariable('content.primary');
  const texts = getNodeTexts(node, useChartContext().hideAmounts);
  const middle = getCenterY(node);
  // A low bar grows evenly about its middle: a node from 50 to 51 is drawn from 49 to 52.
  const height = Math.max(node.y1 - node.y0, MIN_HEIGHT);
  // The texts point towards the centre of the diagram. For a left-hand node from 0 to 12 they
  // start at 22, and for a right-hand one from 288 to 300 they end at 278.
  const anchor = isLeftSide(node, diagramWidth)
    ? ({ x: node.x1 + TEXT_GAP, textAnchor: 'start' } as const)
    : ({ x: node.x0 - TEXT_GAP, textAnchor: 'end' } as const);

  return (
    <G opacity={dimmed ? 0.3 : 1}>
      <Rect
        x={node.x0}
        y={middle - height / 2}
        width={node.x1 - node.x0}
        height={height}
        rx={2}
        fill={node.color ?? FALLBACK_COLOR}
      />
      {LINES.filter(({ name }) => texts[name]).map(({ name, baseline, ...font }) => (
        <Text key={name} {...anchor} {...font} y={middle + baseline} fill={ink}>
          {texts[name]}
        </Text>
      ))}
    </G>
  );
});
