/*
 * Evens out the print of a grey picture by shrinking the bands of rows that hold mostly large
 * letters and copying the rows between them. Dark areas become shapes, the median of their heights
 * serves as the letter height, and the page is put together again from top to bottom. Its width
 * stays, its height follows from the rows that were gathered.
 */
import sharp from 'sharp';
import { findAreas } from './findPaper.ts';
import type { GreyImage } from './straighten.ts';

const DARK = 110;
const MIN_HEIGHT = 8;
const MIN_LETTERS = 20;
/** Letters of one size differ by less. */
const LARGE = 1.6;
/** What is higher is a picture or a rule. */
const MAX_LARGE = 10;

interface Shape {
  top: number;
  height: number;
  ink: number;
}

function listShapes({ width, pixels }: GreyImage): Shape[] {
  const { areas, sizes } = findAreas(pixels, width, DARK);
  const shapes = sizes.map((ink) => ({ top: -1, height: 0, ink }));
  for (let pixel = 0; pixel < areas.length; pixel++) {
    const shape = shapes[areas[pixel]!];
    if (!shape) continue;
    const y = Math.floor(pixel / width);
    // Points come row by row, so the first one met of a shape lies in its top row, and later ones
    // can only add height.
    if (shape.top === -1) shape.top = y;
    shape.height = y - shape.top + 1;
  }
  return shapes;
}

/**
 * Sorts the given array in place, so callers pass one whose order no longer matters.
 */
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** Rows that hold mostly large letters, and how large those are. */
function findLargeRows(shapes: Shape[], letterHeight: number) {
  const isLarge = ({ height }: Shape) => height > LARGE * letterHeight && height < MAX_LARGE * letterHeight;
  const bands: { top: number; bottom: number; heights: number[] }[] = [];
  for (const { top, height } of shapes.filter(isLarge).sort((a, b) => a.top - b.top)) {
    const band = bands.at(-1);
    if (band && top < band.bottom) {
      band.bottom = Math.max(band.bottom, top + height);
      band.heights.push(height);
    } else bands.push({ top, bottom: top + height, heights: [height] });
  }
  return bands.flatMap(({ top, bottom, heights }) => {
    // Small print beside the large letters counts, too: one large price doesn't shrink a line
    // whose other shapes hold half of the ink or more.
    const within = shapes.filter((shape) => shape.top + shape.height > top && shape.top < bottom);
    const ink = (some: Shape[]) => some.reduce((sum, shape) => sum + shape.ink, 0);
    const isMostlyLarge = ink(within.filter(isLarge)) > ink(within) / 2;
    return isMostlyLarge ? { top, bottom, scale: letterHeight / median(heights)! } : [];
  });
}

export interface Page extends GreyImage {
  /** Absent where there is hardly any print. */
  letterHeight?: number;
}

/** Shrinks headings and large sums to the size of the other lines: the reader skips what differs much. */
export async function levelLetters(image: GreyImage): Promise<Page> {
  const shapes = listShapes(image).filter(({ height, ink }) => height >= MIN_HEIGHT && ink >= height);
  const letterHeight = shapes.length < MIN_LETTERS ? undefined : median(shapes.map(({ height }) => height));
  if (!letterHeight) return image;

  const { width } = image;
  const page = sharp(image.pixels, { raw: { width, height: image.height, channels: 1 } });
  const white = Buffer.alloc(width * image.height, 255);
  const rows: Uint8Array[] = [];
  let done = 0;
  for (const { top, bottom, scale } of findLargeRows(shapes, letterHeight)) {
    const margin = Math.round(letterHeight / 3);
    // Bands don't overlap, but their margins may: starting no earlier than `done` keeps rows from
    // being copied twice.
    const [start, end] = [Math.max(done, top - margin), Math.min(image.height, bottom + margin)];
    // Given a width alone, sharp scales the height alike. White on the right fills up the row, or
    // all rows after it would be shifted: at a scale of 0.4, 1000 points become 400 and 600 white
    // ones.
    const shrunk = await page
      .clone()
      .extract({ left: 0, top: start, width, height: end - start })
      .resize({ width: Math.round(width * scale) })
      .extend({ right: width - Math.round(width * scale), background: '#fff' })
      .greyscale()
      .raw()
      .toBuffer();
    rows.push(image.pixels.subarray(done * width, start * width), shrunk, white.subarray(0, margin * width));
    done = end;
  }
  const pixels = Buffer.concat([...rows, image.pixels.subarray(done * width)]);
  return { width, height: pixels.length / width, pixels, letterHeight };
}
