import Papa from 'papaparse';
import { guessCodePage } from './codePages.ts';

export interface Line {
  /** Where it begins in the file, counted from 1. */
  number: number;
  cells: string[];
  /** The cells of the lines beside it, whose balances may tell which way its money went. */
  above?: string[];
  below?: string[];
}

/** Of a text, so much is read at once, and more only where a line is longer. */
const PIECE_LENGTH = 50_000;
/** A cell whose quotation mark is never closed would go on to the end of the file. */
const MAX_LINE_LENGTH = 8 * PIECE_LENGTH;
/** Far more than any bank has, and few enough to go through. */
const MAX_CELLS = 500;
/** Blank ones included. */
const MAX_LINES = 300_000;
const DELIMITERS = [',', ';', '\t', '|'];
const SAMPLE_LINES = 50;
const SAMPLE_LENGTH = 30_000;

/** For a file that can't be read from a line on. */
export class BrokenFile extends Error {
  readonly line: number;

  constructor(line: number, reason: string) {
    super(`${reason} Nothing from here on could be read.`);
    this.line = line;
  }
}

const MARKS = { 'utf-8': [0xef, 0xbb, 0xbf], 'utf-16le': [0xff, 0xfe], 'utf-16be': [0xfe, 0xff] };

/** Recognises UTF-16 without a mark at its start: in Latin letters, every second byte is a zero. */
function guessWide(bytes: Uint8Array) {
  const start = bytes.subarray(0, 1000);
  const zerosAt = (rest: number) => start.filter((byte, index) => byte === 0 && index % 2 === rest).length;
  const [even, odd] = [zerosAt(0), zerosAt(1)];
  if (even + odd < start.length / 4) return undefined;
  return odd > even ? 'utf-16le' : 'utf-16be';
}

function* decode(bytes: Uint8Array, encoding: string, options?: { fatal: boolean }): Generator<void, string> {
  const decoder = new TextDecoder(encoding, options);
  let text = '';
  for (let at = 0; at < bytes.length; at += PIECE_LENGTH) {
    text += decoder.decode(bytes.subarray(at, at + PIECE_LENGTH), { stream: true });
    yield;
  }
  return text + decoder.decode();
}

/** Decodes a file piece by piece, so that whoever has a large one can let others have their turn. */
export function* decodeInSteps(bytes: Uint8Array): Generator<void, string> {
  const marked = Object.entries(MARKS).find(([, mark]) => mark.every((byte, index) => bytes[index] === byte));
  const encoding = marked?.[0] ?? guessWide(bytes);
  if (encoding) return yield* decode(bytes, encoding);
  try {
    return yield* decode(bytes, 'utf-8', { fatal: true });
  } catch {
    return yield* decode(bytes, guessCodePage(bytes));
  }
}

/** The text of a file in any of the encodings that spreadsheets and banks write. */
export function decodeText(bytes: Uint8Array): string {
  const work = decodeInSteps(bytes);
  let step = work.next();
  while (!step.done) step = work.next();
  return step.value;
}

const countBreaks = (cells: string[], lineBreak: string) =>
  cells.reduce((count, cell) => count + (cell.includes(lineBreak) ? cell.split(lineBreak).length - 1 : 0), 0);

const findLineBreak = (text: string) => {
  const end = text.search(/[\r\n]/);
  if (text[end] !== '\r') return '\n';
  return text[end + 1] === '\n' ? '\r\n' : '\r';
};

/**
 * Reads a text piece by piece, so that whoever goes through a long one can let others have their turn. Throws a
 * `BrokenFile` where a line has no end, after all that came before it.
 */
export function* readLines(text: string, delimiter: string): Generator<Line[], undefined> {
  const newline = findLineBreak(text);
  let [at, number, length] = [0, 1, PIECE_LENGTH];
  /** The last line of a piece waits for the one below it. */
  let waiting: Line[] = [];
  while (at < text.length) {
    const piece = text.slice(at, at + length);
    const isLast = at + length >= text.length;
    const lines: Line[] = [];
    /** Where the last whole line ends. */
    let [end, next] = [0, number];
    let held: { cells: string[]; cursor: number; isOpen: boolean } | undefined;
    const take = () => {
      if (!held) return;
      const { cells, cursor, isOpen } = held;
      if (isOpen) throw new BrokenFile(next, 'A quotation mark is never closed.');
      if (next > MAX_LINES) throw new BrokenFile(next, 'This file has too many lines.');
      if (cells.length > MAX_CELLS) throw new BrokenFile(next, 'This line has too many columns.');
      if (cells.some((cell) => cell.trim() !== '')) lines.push({ number: next, cells });
      next += 1 + countBreaks(cells, newline);
      end = cursor;
    };
    let broken: BrokenFile | undefined;
    try {
      Papa.parse<string[]>(piece, {
        delimiter,
        newline,
        fastMode: false,
        step({ data, meta, errors }) {
          take();
          held = { cells: data, cursor: meta.cursor, isOpen: errors.some(({ code }) => code === 'MissingQuotes') };
        },
      });
      // The last line of a piece may go on in the next one.
      if (isLast) take();
      else if (end === 0 && length >= MAX_LINE_LENGTH)
        throw new BrokenFile(next, 'This line is too long, or a quotation mark in it is never closed.');
    } catch (error) {
      if (!(error instanceof BrokenFile)) throw error;
      broken = error;
    }
    const known = [...waiting, ...lines];
    for (const [index, line] of known.entries()) {
      line.above ??= known[index - 1]?.cells;
      line.below = known[index + 1]?.cells;
    }
    waiting = broken || isLast ? [] : known.splice(-1);
    yield known;
    if (broken) throw broken;
    if (isLast) return undefined;
    length = end === 0 ? 2 * length : PIECE_LENGTH;
    at += end;
    number = next;
  }
  return undefined;
}

/** The first lines, as far as they can be read. */
export function readSample(text: string, delimiter: string): Line[] {
  const start = text.slice(0, SAMPLE_LENGTH);
  try {
    const { value = [] } = readLines(start, delimiter).next();
    return value.slice(0, start.length < text.length ? Math.min(SAMPLE_LINES, value.length - 1) : SAMPLE_LINES);
  } catch (error) {
    if (error instanceof BrokenFile) return [];
    throw error;
  }
}

/** Chooses the delimiter by which the first lines make the best table. */
export const chooseDelimiter = (text: string, rate: (lines: Line[]) => number) =>
  DELIMITERS.map((delimiter) => ({ delimiter, rating: rate(readSample(text, delimiter)) })).reduce((best, each) =>
    each.rating > best.rating ? each : best,
  ).delimiter;
