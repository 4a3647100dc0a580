import { median } from 'es-toolkit';
import { findPrint, type Print } from './findPrint.ts';
import { joinLines, type ReadPrint } from './joinLines.ts';
import { readPrint } from './readPrint.ts';
import { look, measurePicture, turnPicture, type Area, type View } from './view.ts';

/** Pixels in which print is looked for: small letters are found as well, and more would take much memory. */
const SEARCHED = 350_000;
/** In radians. Print that runs more steeply is found badly. */
const MAX_TILT = 0.15;
/** Looking at a part of the picture alone has to enlarge it by this much. */
const MIN_GAIN = 1.2;
/** Of letters, in pixels, as the reader likes them. */
const WANTED_HEIGHT = 40;
/** From 0 to 1. Below it, lines may stand on their head. */
const SURE = 0.85;
const MIN_SURE = 0.5;

/** Finds the print of an area, in the pixels of the picture. */
async function search(picture: Uint8Array, area: Area) {
  const scale = Math.sqrt(SEARCHED / (area.width * area.height));
  const { prints, angle } = await findPrint(await look(picture, area, scale));
  return {
    prints: prints.map((print) => move(print, { left: -area.left * scale, top: -area.top * scale }, 1 / scale)),
    angle,
  };
}

const move = (
  { x, y, width, height, angle }: Print,
  { left, top }: Pick<Area, 'left' | 'top'>,
  scale: number,
): Print => ({
  x: (x - left) * scale,
  y: (y - top) * scale,
  width: width * scale,
  height: height * scale,
  angle,
});

/** Where the print is, with some room for what wasn't seen from far. */
function findArea(prints: Print[], whole: Area): Area {
  const room = 0.05 * Math.max(whole.width, whole.height);
  const measure = (from: (print: Print) => number, reachOf: (print: Print) => number, length: number) => {
    const start = Math.max(0, Math.min(...prints.map((print) => from(print) - reachOf(print))) - room);
    const end = Math.min(length, Math.max(...prints.map((print) => from(print) + reachOf(print))) + room);
    return [Math.floor(start), Math.floor(end - Math.floor(start))] as const;
  };
  const [left, width] = measure(
    ({ x }) => x,
    (print) => print.width / 2,
    whole.width,
  );
  const [top, height] = measure(
    ({ y }) => y,
    (print) => print.height / 2,
    whole.height,
  );
  return { left, top, width, height };
}

const turn = (print: Print): Print => ({ ...print, angle: print.angle + Math.PI });

/** Lines on their head are read as nonsense, so a few are read both ways. */
async function isOnItsHead(view: View, prints: Print[]) {
  const longest = prints.toSorted((a, b) => b.width / b.height - a.width / a.height).slice(0, 6);
  const measure = async (some: Print[]) => {
    let sum = 0;
    for (const print of some) sum += (await readPrint(view, print)).sure;
    return sum / some.length;
  };
  const sure = await measure(longest);
  return sure < SURE && (await measure(longest.map(turn))) > sure;
}

/** Reads the print of a picture line by line, however it lies. */
export async function readText(picture: Uint8Array) {
  let whole = await measurePicture(picture);
  let found = await search(picture, whole);
  if (Math.abs(found.angle) > MAX_TILT) {
    picture = await turnPicture(picture, -found.angle);
    whole = await measurePicture(picture);
    found = await search(picture, whole);
  }
  if (found.prints.length === 0) return '';
  const area = findArea(found.prints, whole);
  const isCloser = whole.width * whole.height > MIN_GAIN ** 2 * Math.max(SEARCHED, area.width * area.height);
  if (isCloser) found = await search(picture, area);

  const scale = Math.min(1.5, WANTED_HEIGHT / median(found.prints.map(({ height }) => height)));
  const view = await look(picture, area, scale);
  const prints = found.prints.map((print) => move(print, area, scale));
  const isTurned = await isOnItsHead(view, prints);
  const read: ReadPrint[] = [];
  for (const print of isTurned ? prints.map(turn) : prints) {
    const { text, sure } = await readPrint(view, print);
    if (text && sure >= MIN_SURE) read.push({ ...print, text });
  }
  const lines = joinLines(read, isTurned ? found.angle + Math.PI : found.angle);
  return lines.map((line) => line.map(({ text }) => text).join('  ')).join('\n');
}
