/** Three bytes a pixel: red, green, blue. */
export interface ColorImage {
  width: number;
  height: number;
  pixels: Uint8Array;
}

export type Point = readonly [x: number, y: number];

/** Clockwise from the top left. */
export type Corners = readonly [Point, Point, Point, Point];

/** What lines of print are removed by, in pixels of the small picture. */
const PRINT_RADIUS = 4;
/** How much two neighbours may differ on one sheet: light changes slowly, an edge doesn't. */
const MAX_STEPS = [10, 18, 30];
const MIN_AREA = 0.08;
const MIN_FILL = 0.87;
const MIN_PRINT = 0.65;

/** The highest or lowest value of each window, along one direction at a time. */
function spread({ width, height, pixels }: ColorImage, pick: (a: number, b: number) => number) {
  const pass = (source: Uint8Array, step: number, length: number, other: number, otherStep: number) => {
    const result = new Uint8Array(source.length);
    for (let line = 0; line < other; line++) {
      for (let place = 0; place < length; place++) {
        const target = line * otherStep + place * step;
        for (let channel = 0; channel < 3; channel++) {
          let value = source[target + channel]!;
          const end = Math.min(length - 1, place + PRINT_RADIUS);
          for (let near = Math.max(0, place - PRINT_RADIUS); near <= end; near++) {
            value = pick(value, source[line * otherStep + near * step + channel]!);
          }
          result[target + channel] = value;
        }
      }
    }
    return result;
  };
  const rows = pass(pixels, 3, width, height, width * 3);
  return { width, height, pixels: pass(rows, width * 3, height, width, 3) };
}

/** How much the neighbours of each pixel differ, in the channel where they do so most. */
function findSteps({ width, height, pixels }: ColorImage) {
  const steps = new Uint8Array(width * height);
  for (let y = 0; y < height; y++) {
    const [above, below] = [Math.max(0, y - 1) * width, Math.min(height - 1, y + 1) * width];
    for (let x = 0; x < width; x++) {
      const [left, right] = [y * width + Math.max(0, x - 1), y * width + Math.min(width - 1, x + 1)];
      for (let channel = 0; channel < 3; channel++) {
        const across = Math.abs(pixels[left * 3 + channel]! - pixels[right * 3 + channel]!);
        const down = Math.abs(pixels[(above + x) * 3 + channel]! - pixels[(below + x) * 3 + channel]!);
        steps[y * width + x] = Math.max(steps[y * width + x]!, across, down);
      }
    }
  }
  return steps;
}

/** Calls `visit` with the pixel's neighbours. */
export function visitNeighbours(pixel: number, width: number, length: number, visit: (pixel: number) => void) {
  const x = pixel % width;
  if (x > 0) visit(pixel - 1);
  if (x < width - 1) visit(pixel + 1);
  if (pixel >= width) visit(pixel - width);
  if (pixel < length - width) visit(pixel + width);
}

/** Numbers the areas whose pixels are at most `limit`. The others stay at -1. */
export function findAreas(pixels: Uint8Array, width: number, limit: number) {
  const areas = new Int32Array(pixels.length).fill(-1);
  const sizes: number[] = [];
  for (let start = 0; start < areas.length; start++) {
    if (areas[start] !== -1 || pixels[start]! > limit) continue;
    const area = sizes.length;
    const queue = [start];
    areas[start] = area;
    for (let index = 0; index < queue.length; index++) {
      visitNeighbours(queue[index]!, width, areas.length, (next) => {
        if (areas[next] !== -1 || pixels[next]! > limit) return;
        areas[next] = area;
        queue.push(next);
      });
    }
    sizes.push(queue.length);
  }
  return { areas, sizes };
}

const cross = (origin: Point, a: Point, b: Point) =>
  (a[0] - origin[0]) * (b[1] - origin[1]) - (a[1] - origin[1]) * (b[0] - origin[0]);

function findHull(points: Point[]) {
  const half = (sorted: Point[]) => {
    const hull: Point[] = [];
    for (const point of sorted) {
      while (hull.length > 1 && cross(hull.at(-2)!, hull.at(-1)!, point) <= 0) hull.pop();
      hull.push(point);
    }
    return hull.slice(0, -1);
  };
  const sorted = points.toSorted((a, b) => a[0] - b[0] || a[1] - b[1]);
  return [...half(sorted), ...half(sorted.toReversed())];
}

const areaOf = (polygon: readonly Point[]) =>
  polygon.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = polygon[(index + 1) % polygon.length]!;
    return sum + (x * nextY - nextX * y) / 2;
  }, 0);

/** Where the lines through a and b, and through c and d, meet. */
function meet(a: Point, b: Point, c: Point, d: Point): Point | undefined {
  const divisor = (a[0] - b[0]) * (c[1] - d[1]) - (a[1] - b[1]) * (c[0] - d[0]);
  if (Math.abs(divisor) < 1e-9) return undefined;
  const [first, second] = [a[0] * b[1] - a[1] * b[0], c[0] * d[1] - c[1] * d[0]];
  return [
    (first * (c[0] - d[0]) - (a[0] - b[0]) * second) / divisor,
    (first * (c[1] - d[1]) - (a[1] - b[1]) * second) / divisor,
  ];
}

/** Takes away the side whose neighbours, made longer, add the least, until four are left around the whole sheet. */
function findCorners(hull: Point[]): Point[] | undefined {
  const corners = [...hull];
  while (corners.length > 4) {
    let best: { index: number; corner: Point; added: number } | undefined;
    for (let index = 0; index < corners.length; index++) {
      const [before, a, b, after] = [-1, 0, 1, 2].map((offset) => corners.at((index + offset) % corners.length)!) as [
        Point,
        Point,
        Point,
        Point,
      ];
      const corner = meet(before, a, b, after);
      // The lines have to meet beyond this side.
      if (!corner || cross(a, b, corner) > 0) continue;
      const added = Math.abs(areaOf([a, b, corner]));
      if (!best || added < best.added) best = { index, corner, added };
    }
    if (!best) return undefined;
    const { index, corner } = best;
    corners[index] = corner;
    corners.splice((index + 1) % corners.length, 1);
  }
  return corners.length === 4 ? corners : undefined;
}

/** Both ends of each row are enough for the hull. */
function listEnds(areas: Int32Array, area: number, width: number) {
  const points: Point[] = [];
  for (let start = 0; start < areas.length; start += width) {
    const row = areas.subarray(start, start + width);
    const [first, end, y] = [row.indexOf(area), row.lastIndexOf(area) + 1, start / width];
    if (end > 0) points.push([first, y], [end, y], [first, y + 1], [end, y + 1]);
  }
  return points;
}

function turnToTopLeft(corners: Point[]): Corners {
  const first = corners.reduce(
    (best, [x, y], index) => (x + y < corners[best]![0] + corners[best]![1] ? index : best),
    0,
  );
  return [...corners.slice(first), ...corners.slice(0, first)] as unknown as Corners;
}

/** Finds the sheet with the most print in a small picture. Without one, the picture shows nothing but the receipt. */
export function findPaper(image: ColorImage) {
  const { width, pixels } = image;
  const blank = spread(spread(image, Math.max), Math.min);
  const sheets: { corners: Corners; size: number; print: number }[] = [];
  const steps = findSteps(blank);
  for (const maxStep of MAX_STEPS) {
    const { areas, sizes } = findAreas(steps, width, maxStep);
    for (const [area, size] of sizes.entries()) {
      if (size < MIN_AREA * areas.length) continue;
      const corners = findCorners(findHull(listEnds(areas, area, width)));
      if (!corners || size / areaOf(corners) < MIN_FILL) continue;
      let print = 0;
      for (let pixel = 0; pixel < areas.length; pixel++) {
        const darkness = 1 - pixels[pixel * 3 + 1]! / (blank.pixels[pixel * 3 + 1]! + 1);
        if (areas[pixel] === area && darkness > 0.1) print += darkness ** 2;
      }
      sheets.push({ corners: turnToTopLeft(corners), size, print });
    }
  }
  // A larger area may be the sheet together with what it lies on, a smaller one its part up to a fold.
  const mostPrint = Math.max(...sheets.map(({ print }) => print));
  return sheets.filter(({ print }) => print >= MIN_PRINT * mostPrint).sort((a, b) => a.size - b.size)[0]?.corners;
}
