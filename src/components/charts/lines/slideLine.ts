import { area, curveMonotoneX, line } from 'd3-shape';
import { minBy } from 'es-toolkit';

/** `x` is a time in milliseconds. */
export type LinePoint = { x: number; y: number };

/** With its place in the chart. */
export type PlacedPoint = LinePoint & { left: number; top: number };

export type VerticalRange = { min: number; max: number };

/** Keeps the stroke and the marker whole at the highest and the lowest point. */
const INSETS = { top: 8, bottom: 8 };
const SMALLEST_SPAN = 2;

/** From the lowest value to the highest, widened around a line that is flat or nearly so. */
export function getVerticalRange(points: readonly LinePoint[]): VerticalRange {
  if (points.length === 0) return { min: 0, max: 0 };
  const values = points.map(({ y }) => y);
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const margin = Math.max(0, (SMALLEST_SPAN - (high - low)) / 2);
  return { min: low - margin, max: high + margin };
}

/** Where the points lie in a box, and the paths through and under them. A lone point makes a level line. */
export function layOutLine(
  points: readonly LinePoint[],
  { min, max }: VerticalRange,
  width: number,
  height: number,
  insets = INSETS,
) {
  const start = points[0]?.x ?? 0;
  const span = (points.at(-1)?.x ?? 0) - start;
  const lineHeight = height - insets.top - insets.bottom;
  const places = points.map(({ x, y }): PlacedPoint => ({
    x,
    y,
    left: span > 0 ? ((x - start) / span) * width : width / 2,
    top: insets.top + (max > min ? (max - y) / (max - min) : 0.5) * lineHeight,
  }));
  const [first] = places;
  const drawn = first && span === 0 ? [0, width].map((left) => ({ ...first, left })) : places;
  const getLeft = ({ left }: PlacedPoint) => left;
  const getTop = ({ top }: PlacedPoint) => top;

  return {
    places,
    linePath: line(getLeft, getTop).curve(curveMonotoneX)(drawn) ?? '',
    areaPath: area(getLeft, height, getTop).curve(curveMonotoneX)(drawn) ?? '',
    getNearestIndex: (x: number) => minBy([...places.entries()], ([, { left }]) => Math.abs(left - x))?.[0] ?? 0,
  };
}
