import { visitNeighbours } from './findPaper.ts';
import type { GreyImage } from './straighten.ts';

/** Larger than a letter, so that each block shows some paper. */
const BLOCK = 24;
/** How much of a picture is taken to be print at least: its darkness becomes black. */
const PRINT_SHARE = 0.015;
/** Darker than paper, even in the shadow of a fold. */
const GREY = 160;

/** The brightness of the paper in each block, smoothed. */
function findPaperLight({ width, height, pixels }: GreyImage) {
  const [columns, rows] = [Math.ceil(width / BLOCK), Math.ceil(height / BLOCK)];
  const lights = new Float32Array(columns * rows);
  const counts = new Uint32Array(256);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      counts.fill(0);
      let total = 0;
      for (let y = row * BLOCK; y < Math.min(height, (row + 1) * BLOCK); y++) {
        for (let x = column * BLOCK; x < Math.min(width, (column + 1) * BLOCK); x++, total++) {
          counts[pixels[y * width + x]!]!++;
        }
      }
      let [light, brighter] = [255, counts[255]!];
      while (brighter < total * 0.2) brighter += counts[--light]!;
      lights[row * columns + column] = light;
    }
  }
  // The brightest neighbour stands in for a block that print has filled.
  const smooth = (source: Float32Array, join: (values: number[]) => number) =>
    source.map((_, index) => {
      const [row, column] = [Math.floor(index / columns), index % columns];
      const near = [];
      for (let y = Math.max(0, row - 1); y <= Math.min(rows - 1, row + 1); y++) {
        for (let x = Math.max(0, column - 1); x <= Math.min(columns - 1, column + 1); x++) {
          near.push(source[y * columns + x]!);
        }
      }
      return join(near);
    });
  const filled = smooth(lights, (near) => near.sort((a, b) => b - a)[Math.floor(near.length / 3)]!);
  const even = smooth(filled, (near) => near.reduce((sum, value) => sum + value, 0) / near.length);
  return { even, columns, rows };
}

/** Makes the paper white wherever light and shadow fell, and the print black however pale it is. */
export function evenOut(image: GreyImage): GreyImage {
  const { width, height, pixels } = image;
  const { even, columns, rows } = findPaperLight(image);
  const shades = new Uint8Array(pixels.length);
  const counts = new Uint32Array(256);
  for (let y = 0; y < height; y++) {
    const row = Math.min(rows - 1, Math.max(0, (y + 0.5) / BLOCK - 0.5));
    const [top, below] = [Math.floor(row), row % 1];
    const next = Math.min(rows - 1, top + 1);
    for (let x = 0; x < width; x++) {
      const column = Math.min(columns - 1, Math.max(0, (x + 0.5) / BLOCK - 0.5));
      const [left, right] = [Math.floor(column), column % 1];
      const after = Math.min(columns - 1, left + 1);
      const upper = even[top * columns + left]! * (1 - right) + even[top * columns + after]! * right;
      const lower = even[next * columns + left]! * (1 - right) + even[next * columns + after]! * right;
      const shade = Math.min(255, (255 * pixels[y * width + x]!) / (upper * (1 - below) + lower * below + 1));
      shades[y * width + x] = shade;
      counts[Math.floor(shade)]!++;
    }
  }
  let [black, darker] = [0, counts[0]!];
  while (darker < pixels.length * PRINT_SHARE) darker += counts[++black]!;
  black = Math.min(black, 190);
  return { width, height, pixels: shades.map((shade) => Math.max(0, (255 * (shade - black)) / (255 - black))) };
}

/** Whitens what the sheet lies on, where it shows beside a torn or crumpled edge. */
export function clearEdges({ width, height, pixels }: GreyImage): GreyImage {
  const cleared = Uint8Array.from(pixels);
  const queue: number[] = [];
  const visit = (pixel: number) => {
    if (cleared[pixel]! >= GREY) return;
    cleared[pixel] = 255;
    queue.push(pixel);
  };
  for (let x = 0; x < width; x++) [x, x + (height - 1) * width].forEach(visit);
  for (let y = 0; y < height; y++) [y * width, y * width + width - 1].forEach(visit);
  for (let pixel = queue.pop(); pixel !== undefined; pixel = queue.pop()) {
    visitNeighbours(pixel, width, cleared.length, visit);
  }
  return { width, height, pixels: cleared };
}
