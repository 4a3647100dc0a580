import { findPrintPoints } from './networks.ts';
import type { View } from './view.ts';

/** A piece of print: one or more words of a line. */
export interface Print {
  /** Its middle. */
  x: number;
  y: number;
  width: number;
  height: number;
  /** By which its line runs down, in radians. */
  angle: number;
}

const LIKELY = 0.3;
const MIN_MEAN = 0.5;
const MIN_POINTS = 12;
/** The network marks the core of the letters: this much is missing around it. */
const RIM = 1.4;
/** Length by height. What is shorter doesn't tell its direction. */
const MIN_LENGTH = 3;
/** What the network was trained on: blue, green, red. */
const MEANS = [0.485, 0.456, 0.406];
const SPREADS = [0.229, 0.224, 0.225];
/** The network halves a picture five times. */
const STEP = 32;

function fillWith({ width, height, pixels }: View, columns: number, values: Float32Array) {
  values.fill(0);
  for (let channel = 0; channel < 3; channel++) {
    const [mean, spread] = [MEANS[channel]!, SPREADS[channel]!];
    const start = (channel * values.length) / 3;
    for (let y = 0; y < height; y++) {
      for (let x = 0; x < width; x++) {
        values[start + y * columns + x] = (pixels[(y * width + x) * 3 + 2 - channel]! / 255 - mean) / spread;
      }
    }
  }
}

/** The points of each connected part. */
function listParts(likely: Float32Array, columns: number) {
  const seen = new Uint8Array(likely.length);
  const points = new Int32Array(likely.length);
  const parts: Int32Array[] = [];
  let count = 0;
  const visit = (point: number) => {
    if (seen[point] || !(likely[point]! >= LIKELY)) return;
    seen[point] = 1;
    points[count++] = point;
  };
  for (let start = 0; start < likely.length; start++) {
    const first = count;
    visit(start);
    for (let index = first; index < count; index++) {
      const point = points[index]!;
      visit(point - columns);
      visit(point + columns);
      if (point % columns > 0) visit(point - 1);
      if (point % columns < columns - 1) visit(point + 1);
    }
    if (count - first >= MIN_POINTS) parts.push(points.subarray(first, count));
  }
  return parts;
}

/** The middle of a part, its direction, and how much longer than high it is. */
function measure(part: Int32Array, columns: number) {
  let [sumX, sumY] = [0, 0];
  for (const point of part) {
    sumX += point % columns;
    sumY += Math.floor(point / columns);
  }
  const [x, y] = [sumX / part.length, sumY / part.length];
  let [along, across, both] = [0, 0, 0];
  for (const point of part) {
    const [right, down] = [(point % columns) - x, Math.floor(point / columns) - y];
    along += right * right;
    across += down * down;
    both += right * down;
  }
  const difference = Math.hypot(along - across, 2 * both);
  const length = Math.sqrt((along + across + difference) / Math.max(1, along + across - difference));
  return { part, x, y, angle: Math.atan2(2 * both, along - across) / 2, length };
}

/** Turned by half a circle, a line runs the same way. */
const toSmallest = (angle: number) => angle - Math.PI * Math.round(angle / Math.PI);

/** Finds the print in a picture. All of it runs about the same way, which is told apart from. */
export async function findPrint(view: View): Promise<{ prints: Print[]; angle: number }> {
  const [columns, rows] = [view.width, view.height].map((length) => Math.ceil(length / STEP) * STEP) as [
    number,
    number,
  ];
  const likely = await findPrintPoints({ width: columns, height: rows }, (values) => fillWith(view, columns, values));
  const parts = listParts(likely, columns)
    .filter((part) => part.reduce((sum, point) => sum + likely[point]!, 0) / part.length >= MIN_MEAN)
    .map((part) => measure(part, columns));

  let [sin, cos] = [0, 0];
  for (const { part, angle, length } of parts) {
    if (length < MIN_LENGTH) continue;
    sin += part.length * Math.sin(2 * angle);
    cos += part.length * Math.cos(2 * angle);
  }
  const main = Math.atan2(sin, cos) / 2;

  const long = parts
    .map(({ angle, ...part }) => ({ ...part, turn: toSmallest(angle - main) }))
    .filter(({ length, turn }) => length >= MIN_LENGTH && Math.abs(turn) < 0.5);
  const findAngle = (x: number, y: number) => {
    let [sum, weights] = [0, 0];
    for (const one of long) {
      const weight = one.part.length / ((one.x - x) ** 2 + (one.y - y) ** 2 + 1);
      sum += one.turn * weight;
      weights += weight;
    }
    return weights > 0 ? main + sum / weights : main;
  };

  const prints = parts.map(({ part, x, y }): Print => {
    const angle = findAngle(x, y);
    const [right, down] = [Math.cos(angle), Math.sin(angle)];
    let [start, end, top, bottom] = [0, 0, 0, 0];
    for (const point of part) {
      const [dx, dy] = [(point % columns) - x, Math.floor(point / columns) - y];
      const [along, across] = [dx * right + dy * down, dy * right - dx * down];
      start = Math.min(start, along);
      end = Math.max(end, along);
      top = Math.min(top, across);
      bottom = Math.max(bottom, across);
    }
    const [width, height] = [end - start + 1, bottom - top + 1];
    const rim = (RIM * width * height) / (width + height);
    const [along, across] = [(start + end) / 2, (top + bottom) / 2];
    return {
      x: x + along * right - across * down + 0.5,
      y: y + along * down + across * right + 0.5,
      width: width + rim,
      height: height + rim,
      angle,
    };
  });
  return { prints, angle: main };
}
