import { findSigns, SIGNS } from './networks.ts';
import type { Print } from './findPrint.ts';
import type { View } from './view.ts';

/** The only height of letters that the network knows. */
const HEIGHT = 48;
const STEP = 8;
/** Of a line's width. What is longer, such as a rule, is squeezed. */
const MAX_STEPS = 200;
/** What may stand on a receipt, by its number. The network knows thousands of Chinese signs besides. */
const LATIN = SIGNS.flatMap((sign, index) => (/^[\x20-\x7e£€¥§°·×éèÜüäíáóúòàìÉÓ]?$/.test(sign) ? index : []));
const SPACE = SIGNS.length - 1;
/** Most spaces lose against no sign at all, but never by as much as where there is none. */
const MIN_SPACE = 0.05;

/** Cuts a piece of print out, level and as high as the network wants it. */
function cut({ width, height, pixels }: View, print: Print, columns: number, values: Float32Array) {
  const [cos, sin] = [Math.cos(print.angle), Math.sin(print.angle)];
  const within = (place: number, length: number) => Math.min(length - 1.001, Math.max(0, place));
  for (let row = 0; row < HEIGHT; row++) {
    const below = ((row + 0.5) / HEIGHT - 0.5) * print.height;
    for (let column = 0; column < columns; column++) {
      const after = ((column + 0.5) / columns - 0.5) * print.width;
      const x = within(print.x + after * cos - below * sin - 0.5, width);
      const y = within(print.y + after * sin + below * cos - 0.5, height);
      const [partX, partY] = [x % 1, y % 1];
      const upper = (Math.floor(y) * width + Math.floor(x)) * 3;
      const lower = upper + width * 3;
      for (let channel = 0; channel < 3; channel++) {
        const color = 2 - channel;
        const above = pixels[upper + color]! * (1 - partX) + pixels[upper + color + 3]! * partX;
        const beneath = pixels[lower + color]! * (1 - partX) + pixels[lower + color + 3]! * partX;
        values[(channel * HEIGHT + row) * columns + column] = (above * (1 - partY) + beneath * partY) / 127.5 - 1;
      }
    }
  }
}

/** Reads a piece of print, and says how sure it is, from 0 to 1. */
export async function readPrint(view: View, print: Print) {
  const steps = Math.round((HEIGHT * print.width) / print.height / STEP);
  const columns = STEP * Math.min(MAX_STEPS, Math.max(2, steps));
  const likely = await findSigns({ width: columns, height: HEIGHT }, (values) => cut(view, print, columns, values));
  let [text, last, sure, count, space] = ['', 0, 0, 0, 0];
  for (let start = 0; start < likely.length; start += SIGNS.length) {
    let best = 0;
    for (const index of LATIN) if (likely[start + index]! > likely[start + best]!) best = index;
    space = Math.max(space, likely[start + SPACE]!);
    if (best && best !== last) {
      if (space > MIN_SPACE && !text.endsWith(' ')) text += ' ';
      if (best !== SPACE) text += SIGNS[best]!;
      sure += likely[start + best]!;
      count++;
      space = 0;
    }
    last = best;
  }
  return { text: text.trim(), sure: count > 0 ? sure / count : 0 };
}
