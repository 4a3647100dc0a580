/** How wide a character is at most, as a share of the font size, in Android's own face and in the browser's. */
const WIDTHS: Partial<Record<string, number>> = { ',': 0.3, '.': 0.3, '-': 0.5, '%': 0.95 };
const DIGIT_WIDTH = 0.65;

/** The most that an amount takes, as a multiple of its font size. */
export const measureAmount = (text: string) =>
  [...text].reduce((width, character) => width + (WIDTHS[character] ?? DIGIT_WIDTH), 0);

/** The font size, up to the largest, at which each of these amounts has room on a line of its own. */
export const fitFontSize = (amounts: readonly string[], room: number, largest: number) =>
  Math.min(largest, Math.floor(room / Math.max(...amounts.map(measureAmount))));
