import type { GreyImage } from './straighten.ts';

const MAX_TILT = 15;
const DARK = 110;
/** On crumpled paper a line is straight only for a part of its length. */
const STRIPS = 6;
/** Part of the shorter side that hides the gaps between letters, but not those between lines. */
const COARSE = 0.02;

const range = (middle: number, reach: number, step: number) =>
  Array.from({ length: 2 * Math.round(reach / step) + 1 }, (_, index) => middle - reach + index * step);

/** Degrees by which the lines of print run down, or 90 more where they run from top to bottom. */
export function findTilt({ width, height, pixels }: GreyImage) {
  const dots: [x: number, y: number][] = [];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) if (pixels[y * width + x]! < DARK) dots.push([x - width / 2, y - height / 2]);
  }
  const reach = Math.hypot(width, height) / 2 + 1;

  /** Seen along their own direction, lines of print and the white between them differ most. */
  function measure(degrees: number, rowHeight = 1) {
    const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
    const length = Math.ceil((2 * reach) / rowHeight);
    const rows = new Float64Array(length * STRIPS);
    for (const [x, y] of dots) {
      const strip = Math.floor(((x * cos + y * sin + reach) / (2 * reach)) * STRIPS);
      rows[Math.floor((y * cos - x * sin + reach) / rowHeight) + strip * length]!++;
    }
    return rows.reduce((sum, count, row) => sum + (count - (rows[row - 1] ?? 0)) ** 2, 0);
  }
  const findSharpest = (angles: number[], rowHeight?: number) => {
    const sharpness = angles.map((angle) => measure(angle, rowHeight));
    return angles[sharpness.indexOf(Math.max(...sharpness))]!;
  };

  const rough = [0, 90].map((axis) => findSharpest(range(axis, MAX_TILT, 1)));
  return findSharpest(range(findSharpest(rough, COARSE * Math.min(width, height)), 1, 0.25));
}
