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
/** In pixels. Lines within it tell together how print runs. */
const NEARBY = 40;
/** Cosine of twice the angle between a line and most others. */
const MIN_LIKENESS = 0.5;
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

interface Part {
  points: Int32Array;
  /** Its middle. */
  x: number;
  y: number;
  angle: number;
  /** By its height. */
  length: number;
}

function measurePart(points: Int32Array, columns: number): Part {
  let [sumX, sumY] = [0, 0];
  for (const point of points) {
    sumX += point % columns;
    sumY += Math.floor(point / columns);
  }
  const [x, y] = [sumX / points.length, sumY / points.length];
  let [along, across, both] = [0, 0, 0];
  for (const point of points) {
    const [right, down] = [(point % columns) - x, Math.floor(point / columns) - y];
    along += right * right;
    across += down * down;
    both += right * down;
  }
  const difference = Math.hypot(along - across, 2 * both);
  const length = Math.sqrt((along + across + difference) / Math.max(1, along + across - difference));
  return { points, x, y, angle: Math.atan2(2 * both, along - across) / 2, length };
}

/** Turned by half a circle, a line runs the same way: angles count twice for their mean. */
function findDirection(parts: Part[]) {
  let [sin, cos] = [0, 0];
  for (const { points, angle } of parts) {
    sin += points.length * Math.sin(2 * angle);
    cos += points.length * Math.cos(2 * angle);
  }
  return Math.atan2(sin, cos) / 2;
}

/**
 * How print runs at a place, by the lines around it, since crumpled paper bends them. The longer one is, the less do its
 * first and last letters tilt it: "Cleaning" seems to run down.
 */
function findAngle({ x, y }: Part, lines: Part[], direction: number) {
  let [sum, weights] = [0, 0];
  for (const line of lines) {
    const turn = line.angle - direction;
    const weight = (line.points.length * line.length ** 3) / ((line.x - x) ** 2 + (line.y - y) ** 2 + NEARBY ** 2);
    sum += weight * (turn - Math.PI * Math.round(turn / Math.PI));
    weights += weight;
  }
  return direction + (weights > 0 ? sum / weights : 0);
}

/** The frame around a part that runs at an angle. */
function frame({ points, x, y }: Part, angle: number, columns: number): Print {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  let [start, end, top, bottom] = [0, 0, 0, 0];
  for (const point of points) {
    const [right, down] = [(point % columns) - x, Math.floor(point / columns) - y];
    const [along, across] = [right * cos + down * sin, down * cos - right * sin];
    start = Math.min(start, along);
    end = Math.max(end, along);
    top = Math.min(top, across);
    bottom = Math.max(bottom, across);
  }
  const [width, height] = [end - start + 1, bottom - top + 1];
  const [along, across] = [(start + end) / 2, (top + bottom) / 2];
  const rim = (RIM * width * height) / (width + height);
  return {
    x: x + along * cos - across * sin + 0.5,
    y: y + along * sin + across * cos + 0.5,
    width: width + rim,
    height: height + rim,
    angle,
  };
}

/** Finds the print in a picture, and the direction in which most of it runs. */
export async function findPrint(view: View) {
  const width = Math.ceil(view.width / STEP) * STEP;
  const height = Math.ceil(view.height / STEP) * STEP;
  const likely = await findPrintPoints({ width, height }, (values) => fillWith(view, width, values));
  const parts = listParts(likely, width)
    .filter((points) => points.reduce((sum, point) => sum + likely[point]!, 0) >= MIN_MEAN * points.length)
    .map((points) => measurePart(points, width));
  const long = parts.filter(({ length }) => length >= MIN_LENGTH);
  const direction = findDirection(long);
  const lines = long.filter(({ angle }) => Math.cos(2 * (angle - direction)) > MIN_LIKENESS);
  return { prints: parts.map((part) => frame(part, findAngle(part, lines, direction), width)), direction };
}
