import { sumBy } from 'es-toolkit';
import { toNameKey } from '../names.ts';
import { readCents } from './amounts.ts';
import { listWords, readName } from './bankTexts.ts';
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
  /** How many of these texts name a person or a shop, and how many different ones. */
  named: number;
  names: number;
  letters: number;
}

const DECIMAL = /[.,]\d\d?\)?\D{0,10}$/;
/** An amount in whole dollars. Numbers of checks, cards and accounts are longer, or may begin with a zero. */
const WHOLE = /^[-+(]?\p{Sc}?[1-9]\d{0,2}(\d{3}|([, ]\d{3})+)?\)?$|^0$/u;

/** "CHF 12", but not "CAFE 12". */
export const isNumber = (text: string) =>
  /\d/.test(text) &&
  !/\p{L}{4}/u.test(text) &&
  (readCents(text, '.') !== undefined || readCents(text, ',') !== undefined);

const isAmount = (text: string) => isNumber(text) && (DECIMAL.test(text) || WHOLE.test(text));

/** Some banks write this where they know no more. */
const NO_NAME = /^no description$/i;
/** The name in a cell, or an empty text where the bank writes that it knows none. */
export const readNamed = (text = '') => (NO_NAME.test(text.trim()) ? '' : text.trim());

export const cellsOf = (lines: readonly Line[], column: number | undefined) =>
  column === undefined ? [] : lines.flatMap(({ cells }) => cells[column]?.trim() || []);

const countLetters = (text: string) => listWords(text).join('').length;

function findName(text: string) {
  const { name, isNobody } = readName(text);
  return isNobody ? [] : toNameKey(name);
}

function describe(texts: string[], thisYear: number): Content {
  const count = (fits: (text: string) => boolean) => texts.filter(fits).length;
  const names = texts.flatMap(findName);
  return {
    texts,
    days: count((text) => isDay(text, thisYear)),
    numbers: count(isNumber),
    amounts: count(isAmount),
    named: names.length,
    names: new Set(names).size,
    letters: sumBy(texts, countLetters),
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
export const namesMost = (content: Content) => isMost(content.named, content);
export const holdsWords = (content: Content) =>
  content.texts.length > 0 && !holdsDays(content) && !holdsNumbers(content);
