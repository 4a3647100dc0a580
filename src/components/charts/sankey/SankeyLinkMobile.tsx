/*
 * Draws one link as a faint band that blends from its source's colour into its target's. The
 * outline runs between the facing edges of the two nodes, and the gradient spans the same stretch
 * in diagram units.
 */
import { memo } from 'react';
import { Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import type { SankeyLink } from './graph';

export const FALLBACK_COLOR = '#999';
/**
 * Keeps a very small flow visible.
 */
const MIN_THICKNESS = 3;

/** The outline of a link's band; nothing for a link without a place. */
function sankeyLinkPathHorizontal({ source, target, y0, y1, width }: SankeyLink, minThickness = 0) {
  const [left, right] = [source.x1, target.x0];
  if (![left, right, y0, y1, width].every(Number.isFinite)) return undefined;
  // Both control points lie halfway across at the height of their own end, so the band leaves and
  // arrives level.
  const bend = (left + right) / 2;
  // The thickness is split evenly about the middle line: a width of 1 is raised to 3 and reaches
  // 1.5 to each side.
  const half = Math.max(width, minThickness) / 2;
  return [
    `M${left},${y0 - half}`,
    `C${bend},${y0 - half} ${bend},${y1 - half} ${right},${y1 - half}`,
    `V${y1 + half}`,
    `C${bend},${y1 + half} ${bend},${y0 + half} ${left},${y0 + half}Z`,
  ].join('');
}

type Props = {
  link: SankeyLink;
  index: number;
  /** Unique to the surface: in a browser, all surfaces share one set of ids. */
  idPrefix: string;
  dimmed?: boolean;
};

export const SankeyLinkMobile = memo(function SankeyLinkMobile({ link, index, idPrefix, dimmed }: Props) {
  const outline = sankeyLinkPathHorizontal(link, MIN_THICKNESS);
  if (!outline) return null;

  const id = `${idPrefix}sankey-link-${index}`;
  const sourceColor = link.source.color ?? FALLBACK_COLOR;
  return (
    <>
      <Defs>
        <LinearGradient id={id} gradientUnits="userSpaceOnUse" x1={link.source.x1} x2={link.target.x0} y1={0} y2={0}>
          <Stop offset={0} stopColor={sourceColor} />
          <Stop offset={1} stopColor={link.target.color ?? sourceColor} />
        </LinearGradient>
      </Defs>
      <Path d={outline} fill={`url(#${id})`} opacity={dimmed ? 0.075 : 0.15} />
    </>
  );
});
