import { median } from 'es-toolkit';
import { findPrint, type Print } from './findPrint.ts';
import type { Words } from './joinLines.ts';
import { readPrint } from './readPrint.ts';
import { look, measurePicture, turnPicture, type Area, type View } from './view.ts';

/** Pixels in which print is looked for, and read. Small letters are found as well, and more would take much memory. */
const SEARCHED = 350_000;
const READ = 6_000_000;
/** In radians. Print that runs more steeply is found badly. */
const MAX_TILT = 0.15;
/** By how much a part of the picture has to look larger than in the whole, for another search. */
const MIN_GAIN = 1.2;
/** Of letters, in pixels, as the reader likes them. */
const WANTED_HEIGHT = 40;
const MAX_ENLARGEMENT = 1.5;
/** Tiny letters are found more easily than read. */
const MAX_SEARCH_ENLARGEMENT = 2;
/** From 0 to 1. Most that is read less surely is a logo, handwriting or what the receipt lies on. */
const MIN_SURE = 0.7;
/** No receipt has as many pieces of print. A page of a book would take too long. */
const MAX_PRINTS = 400;

const resize = ({ x, y, width, height, angle }: Print, scale: number): Print => ({
  x: x * scale,
  y: y * scale,
  width: width * scale,
  height: height * scale,
  angle,
});

/** Finds the print of an area. Its places are the area's own. */
async function search(picture: Uint8Array, area: Area) {
  const scale = Math.min(MAX_SEARCH_ENLARGEMENT, Math.sqrt(SEARCHED / (area.width * area.height)));
  const { prints, direction } = await findPrint(await look(picture, area, scale));
  return { area, prints: prints.map((print) => resize(print, 1 / scale)), direction };
}

/** Where a picture has its print, with some room for what wasn't seen from far. */
function findArea(prints: Print[], whole: Area): Area {
  const room = 0.05 * Math.max(whole.width, whole.height);
  const measure = (length: number, ends: [start: number, end: number][]) => {
    const start = Math.floor(Math.max(0, Math.min(...ends.map(([first]) => first)) - room));
    return [start, Math.floor(Math.min(length, Math.max(...ends.map(([, last]) => last)) + room)) - start] as const;
  };
  const [left, width] = measure(
    whole.width,
    prints.map((print) => [print.x - print.width / 2, print.x + print.width / 2]),
  );
  const [top, height] = measure(
    whole.height,
    prints.map((print) => [print.y - print.height / 2, print.y + print.height / 2]),
  );
  return { left, top, width, height };
}

/** Reads each piece of print, and says how sure it is of them all, from 0 to 1. */
async function readAll(view: View, prints: Print[]) {
  const words: Words[] = [];
  let [sure, width] = [0, 0];
  for (const print of prints) {
    const read = await readPrint(view, print);
    sure += read.sure * print.width;
    width += print.width;
    if (read.text && read.sure >= MIN_SURE) words.push({ ...print, text: read.text, slope: Math.tan(print.angle) });
  }
  return { words, sure: sure / width };
}

/** Reads the print of a picture, however it lies. */
export async function readText(picture: Uint8Array): Promise<Words[]> {
  let found = await search(picture, await measurePicture(picture));
  if (Math.abs(found.direction) > MAX_TILT) {
    picture = await turnPicture(picture, -found.direction);
    found = await search(picture, await measurePicture(picture));
  }
  if (found.prints.length === 0) return [];
  const area = findArea(found.prints, found.area);
  const pixels = found.area.width * found.area.height;
  if (pixels > MIN_GAIN ** 2 * Math.max(SEARCHED, area.width * area.height)) {
    const closer = await search(picture, area);
    if (closer.prints.length > 0) found = closer;
  }

  const scale = Math.min(
    MAX_ENLARGEMENT,
    WANTED_HEIGHT / median(found.prints.map(({ height }) => height)),
    Math.sqrt(READ / (found.area.width * found.area.height)),
  );
  const view = await look(picture, found.area, scale);
  const prints = found.prints.slice(0, MAX_PRINTS).map((print) => resize(print, scale));
  const upright = await readAll(view, prints);
  if (upright.sure >= MIN_SURE) return upright.words;
  // Lines on their head are read as nonsense.
  const turned = await readAll(
    view,
    prints.map((print) => ({ ...print, angle: print.angle + Math.PI })),
  );
  return turned.sure > upright.sure ? turned.words.map((one) => ({ ...one, x: -one.x, y: -one.y })) : upright.words;
}
