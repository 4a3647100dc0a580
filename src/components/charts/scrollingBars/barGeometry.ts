import { clamp } from 'es-toolkit';

export type BarRange = readonly [number, number];

/** The least height of a bar, and the gap on each side of a zero line, as a fraction of the area. */
const SLIVER = 0.01;
/** The least room for the bars of one period and their label: a shared picture of 600 points then holds a year. */
const PERIOD_WIDTH = 40;

export const toPercent = (fraction: number) => `${Math.round(fraction * 100)}%` as const;

/** Where zero lies, as a fraction of the height from the top, given the largest magnitudes below and above it. */
export const calculateBarMidPoint = (bottom: number, top: number) => (top + bottom === 0 ? 0.5 : top / (top + bottom));

/** Keeps a line `padding` away from the top and the bottom of its area. */
export const boundLineY = (y: number, height: number, padding: number) => clamp(y, padding, height - padding);

/** The room below and above a bar that runs from zero to `value`, as fractions. Not numbers for an empty domain. */
export function calculateBottomTop(value: number, [min, max]: BarRange): [bottom: number, top: number] {
  const normalize = (end: number) => clamp((end - min) / (max - min), 0, 1);
  const low = normalize(Math.min(0, value));
  const high = normalize(Math.max(0, value));
  return [low, 1 - Math.max(high, low + SLIVER)];
}

export type DoubleSidedValues = {
  topValue: number;
  bottomValue: number;
  /** The chart's largest magnitudes: below the zero line, then above it. */
  range: BarRange;
  /** The least share of the upper part that the upper bar reaches. */
  minTopBarPercent?: number;
  /** The least reach of the lower bar, as a fraction of the whole height. */
  minBottomNormalized?: number;
};

const shareOf = (value: number, largest: number) => (Number.isFinite(value / largest) ? value / largest : 0);

export function getDoubleSidedEdges({
  topValue,
  bottomValue,
  range: [largestBottom, largestTop],
  minTopBarPercent = 0,
  minBottomNormalized = SLIVER,
}: DoubleSidedValues) {
  const mid = calculateBarMidPoint(largestBottom, largestTop);
  const upperReach = Math.max(SLIVER, Math.max(shareOf(topValue, largestTop), minTopBarPercent) * mid);
  const lowerReach = Math.max(minBottomNormalized, shareOf(bottomValue, largestBottom) * (1 - mid));
  return {
    upper: { top: toPercent(mid - upperReach), bottom: toPercent(1 - mid + SLIVER) },
    lower: { top: toPercent(mid + SLIVER), bottom: toPercent(1 - mid - lowerReach) },
  };
}

/**
 * The domain that holds these values with some room beyond them. It reaches from `minAtMost` to `maxAtLeast` in any
 * case: `getYAxisDomainBounds([80, 100], 1.1, 0, 1)` gives `[0, 110]`.
 */
export function getYAxisDomainBounds(
  values: readonly number[],
  stretch: number,
  minAtMost: number,
  maxAtLeast: number,
): BarRange {
  return [
    Math.min(minAtMost, ...values.map((value) => value * stretch)),
    Math.max(maxAtLeast, ...values.map((value) => value * stretch)),
  ];
}

/** How many periods a chart that can't be scrolled has room for. */
export const getMaxVisibleBars = ({ plotWidthPx }: { plotWidthPx: number }) =>
  Math.max(1, Math.floor(plotWidthPx / PERIOD_WIDTH));

/** The newest `maxBars` items of a list that starts with the oldest, as the arguments of `slice`. */
export const getTrailingBarRange = ({ dataLength, maxBars }: { dataLength: number; maxBars: number }) => ({
  start: Math.max(0, dataLength - maxBars),
  end: dataLength,
});
