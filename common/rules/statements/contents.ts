import { readCents } from './amounts.ts';
import { listWords } from './bankTexts.ts';
import { isDay } from './days.ts';
import type { Line } from './table.ts';

/** What stands in a column below its heading. */
export interface Content {
  /** All that isn't blank. */
  texts: string[];
  days: number;
  /** Numbers in any form, and those that can hardly be anything but money. */
  numbers: number;
  amounts: number;
  /** How many different texts there are, whatever numbers stand in them: references differ in each row. */
  names: number;
  letters: number;
}

const DECIMAL = /[.,]\d\d?\)?\D{0,10}$/;
/** Numbers of checks, cards and accounts have no sign and no fraction, and may begin with a zero. */
const WHOLE = /^[-+(]?\p{Sc}?[1-9]\d{0,2}(\d{3}|([, ]\d{3})+)?\)?$|^0$/u;

/** "CHF 12", but not "CAFE 12". */
export const isNumber = (text: string) =>
  /\d/.test(text) &&
  !/\p{L}{4}/u.test(text) &&
  (readCents(text, '.') !== undefined || readCents(text, ',') !== undefined);

const isAmount = (text: string) => isNumber(text) && (DECIMAL.test(text) || WHOLE.test(text));

/** Some banks write this where they know no more. */
const NO_NAME = /^no description$/i;
export const readNamed = (text = '') => (NO_NAME.test(text.trim()) ? '' : text.trim());

export const cellsOf = (lines: readonly Line[], column: number | undefined) =>
  column === undefined ? [] : lines.flatMap(({ cells }) => cells[column]?.trim() || []);

const toWords = (text: string) => listWords(text).join(' ').toLowerCase();

function describe(texts: string[], thisYear: number): Content {
  const count = (fits: (text: string) => boolean) => texts.filter(fits).length;
  const words = texts.map(toWords).filter(Boolean);
  return {
    texts,
    days: count((text) => isDay(text, thisYear)),
    numbers: count(isNumber),
    amounts: count(isAmount),
    names: new Set(words).size,
    letters: words.join('').length,
  };
}

/** Says what each column of these lines holds. */
export function describeColumns(lines: readonly Line[], thisYear: number): Content[] {
  const width = lines.reduce((most, { cells }) => Math.max(most, cells.length), 0);
  return Array.from({ length: width }, (_, column) => describe(cellsOf(lines, column), thisYear));
}

const isMost = (count: number, { texts }: Content) => count > texts.length / 2;

export const holdsDays = (content: Content) => isMost(content.days, content);
export const holdsNumbers = (content: Content) => isMost(content.numbers, content) && !holdsDays(content);
export const holdsAmounts = (content: Content) => isMost(content.amounts, content) && !holdsDays(content);
export const holdsWords = (content: Content) =>
  content.texts.length > 0 && !holdsDays(content) && !holdsNumbers(content);
