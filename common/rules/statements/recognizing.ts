import { countBy, isEqual, maxBy, omit, omitBy, range } from 'es-toolkit';
import { findDecimalSigns } from './amounts.ts';
import { readName } from './bankTexts.ts';
import { nameSpending } from './categoryNames.ts';
import { findColumns, OWN_BALANCE_HEADINGS, OWN_HEADINGS, type Columns, type Field } from './columns.ts';
import {
  cellsOf,
  describeColumns,
  holdsDays,
  holdsNumbers,
  holdsWords,
  isNumber,
  namesMost,
  readNamed,
  type Content,
} from './contents.ts';
import { areCurrencies } from './currencies.ts';
import { areLatestFirst, isDay } from './days.ts';
import { isUnbooked, isPending } from './status.ts';
import { areDirections, areMethods, areOfAmounts, findMoney, listAmounts } from './money.ts';
import type { Line } from './table.ts';

/** How many lines are read to find out what the columns are. */
const DESCRIBED_LINES = 500;
/** How many times as many names the column with who was paid has as another one. */
const MUCH_MORE = 2;

/** "Account 12345", "Date: 13/09/2026" */
const HAS_VALUE = /\d{3}|\d[./-]\d/;
const IS_ACCOUNT_NUMBER = /^account ?(number|no\.?|#)$/i;
const IS_KIND = /\b(type|kind|action)\b/i;

/** The headings of this app's own files, also of those that earlier releases wrote. */
const OWN_FILES = [
  OWN_HEADINGS,
  omit(OWN_HEADINGS, ['inBalanceFrom']),
  omit(OWN_HEADINGS, ['inBalanceFrom', 'business']),
  OWN_BALANCE_HEADINGS,
];
const isOwnFile = (headings: readonly string[]) => OWN_FILES.some((own) => isEqual(Object.values(own), headings));

/** Whether a line has a day and an amount, and so is no heading, whatever stands in its texts. */
function isRow({ cells }: Line, thisYear: number, date?: number) {
  const texts = cells.map((cell) => cell.trim());
  const day = date ?? texts.findIndex((text) => isDay(text, thisYear));
  return isDay(texts[day] ?? '', thisYear) && texts.some((text, column) => column !== day && isNumber(text));
}

/** Finds the line with the headings, if there is one: above the first row, the one that names most. */
export function findHeadings(lines: readonly Line[], thisYear: number): Line | undefined {
  const width = lines.reduce((most, { cells }) => Math.max(most, cells.length), 0);
  const countRows = (column: number) => lines.filter((line) => isRow(line, thisYear, column)).length;
  // What an account has today may stand above, with a date elsewhere.
  const date = maxBy(range(width), countRows) ?? 0;
  const first = lines.findIndex((line) => isRow(line, thisYear, date));
  const above = lines.slice(0, first < 0 ? lines.length : first).filter((line) => !isRow(line, thisYear));
  const filled = above.filter(
    ({ cells }) => cells.filter((cell) => cell.trim()).length > 1 && !cells.some((cell) => HAS_VALUE.test(cell)),
  );
  return maxBy(filled.reverse(), ({ cells }) => Object.keys(findColumns(cells)).length);
}

const countPaid = ({ texts }: Content) => texts.filter((text) => /[1-9]/.test(text)).length;

const isLetters = (field: Field) => field === 'merchant' || field === 'statement';

/** Whether a column can be what its heading says. Some files only tell a balance below all rows. */
function createFit(contents: readonly Content[], all: readonly Content[]) {
  const mostDays = Math.max(0, ...contents.map(({ days }) => days));
  return (field: Field, column: number) => {
    const inRows = contents[column];
    const content = field === 'balance' && inRows?.texts.length === 0 ? all[column] : inRows;
    // Who has no tags yet could have some.
    if (!content?.texts.length) return field === 'tags';
    // Not every kind of row has a day on which it was settled.
    if (field === 'date') return holdsDays(content) && content.days >= mostDays * 0.9;
    if (field === 'inBalanceFrom') return holdsDays(content);
    if (field === 'debit' || field === 'credit' || field === 'balance') return holdsNumbers(content);
    // Of several amounts, a fee that is nearly always 0 isn't the one.
    if (field === 'amount') return holdsNumbers(content) && 2 * countPaid(content) >= content.texts.length;
    // Some banks give only the number of the other account as "counterparty".
    if (field === 'merchant' && content.letters === 0) return false;
    if (isLetters(field)) return holdsWords(content) && !areMethods(content.texts);
    return true;
  };
}

/** Finds who was paid. A heading alone doesn't tell: in some files, a "description" is "Withdrawal" in all rows. */
function findNames(known: Columns, headings: readonly string[], contents: readonly Content[], rows: readonly Line[]) {
  const columns = { ...known };
  const namesIn = (column: number) => contents[column]?.names ?? 0;
  const lettersIn = (column: number) => contents[column]?.letters ?? 0;
  const listWords = () => {
    const taken = new Set(Object.values(columns));
    return contents.flatMap((content, column) =>
      !taken.has(column) && holdsWords(content) && !areCurrencies(content.texts) ? column : [],
    );
  };
  const listFree = () => listWords().filter((column) => !areMethods(contents[column]?.texts ?? []));
  const { merchant, tags } = columns;
  // A tag in some files, and in others the bank's own text.
  const isText =
    tags !== undefined && /^label$/i.test(headings[tags] ?? '') && lettersIn(tags) > lettersIn(merchant ?? -1);
  if (columns.statement === undefined && isText) {
    columns.statement = tags;
    delete columns.tags;
  }
  const { notes, statement } = columns;
  const isKind = (column: number) => IS_KIND.test(headings[column] ?? '');
  if (merchant === undefined) {
    const free = listFree().filter((column) => statement === undefined || !isKind(column));
    const isNamed = statement !== undefined && namesMost(contents[statement]!);
    // Notes of somebody's own differ more than shops do.
    const others = [...(notes !== undefined && namesIn(notes) > 0 && !isNamed ? [notes] : []), ...free];
    const most = Math.max(0, ...others.map(namesIn));
    const telling = others.filter((column) => namesIn(column) * MUCH_MORE > most);
    const best = telling.includes(notes ?? -1)
      ? notes
      : maxBy(telling, (column) => namesIn(column) + lettersIn(column) / 1e6);
    const isBetter = statement === undefined || most > Math.max(1, (isNamed ? MUCH_MORE : 1) * namesIn(statement));
    if (best !== undefined && isBetter) {
      if (best === notes) delete columns.notes;
      if (statement !== undefined) columns.method = statement;
      columns.statement = best;
    }
  }
  // What nobody was paid for, such as a withdrawal, is only told by its kind.
  const textsOf = ({ cells }: Line) =>
    [columns.merchant, columns.statement].flatMap((column = -1) => readNamed(cells[column]) || []);
  const nameless = rows.filter((row) => textsOf(row).every((text) => readName(text).isNobody));
  if (columns.method === undefined && nameless.length > 0) {
    const countLetters = (column: number) => cellsOf(nameless, column).join('').length;
    const told = [listFree(), listWords()].map((free) => free.filter((column) => countLetters(column) > 0));
    const [best = []] = told.filter(({ length }) => length > 0);
    const isUntold = nameless.some((row) => textsOf(row).length === 0);
    const method = best.find(isKind) ?? (isUntold ? maxBy(best, countLetters) : undefined);
    if (method !== undefined) columns.method = method;
  }
  return columns;
}

/**
 * Finds the categories that people wrote under another heading, as "Type", "What for" or "Description": in any column of texts but
 * that with who was paid, and what is called notes or tags.
 */
function findCategory(columns: Columns, contents: readonly Content[]): Columns {
  if (columns.category !== undefined) return columns;
  const { merchant, method, statement, ...others } = columns;
  const taken = new Set([...Object.values(others), merchant ?? statement]);
  const category = contents.findIndex(({ texts }, column) => !taken.has(column) && nameSpending(texts));
  return category < 0 ? columns : { ...omitBy(columns, (column) => column === category), category };
}

/** Finds the column that says of each row whether it is booked, where its heading doesn't tell: most say the same there. */
const findStatus = (contents: readonly Content[]) =>
  contents.findIndex(
    ({ days, texts }) =>
      days === 0 && texts.some(isPending) && 2 * Math.max(...Object.values(countBy(texts, String))) >= texts.length,
  );

export interface Table {
  columns: Columns;
  isOwn: boolean;
  /** Whether neither a heading nor a balance tells money in from money out. */
  areSidesGuessed: boolean;
}

/** Recognises the columns of a file: by what stands in them, and where that says nothing, by their headings. */
export function recognizeColumns(headings: readonly string[], all: readonly Line[], thisYear: number): Table {
  if (isOwnFile(headings)) return { columns: findColumns(headings), isOwn: true, areSidesGuessed: false };
  const some = all.slice(0, DESCRIBED_LINES);
  const isRowOf = (column: number) => (line: Line) => isDay(line.cells[column]?.trim() ?? '', thisYear);
  const widest = some.reduce((most, { cells }) => Math.max(most, cells.length), 0);
  const fullest = maxBy(range(widest), (column) => some.filter(isRowOf(column)).length) ?? 0;
  const dated = some.filter(isRowOf(fullest));
  const status = findColumns(headings).status ?? findStatus(describeColumns(dated, thisYear));
  const booked = dated.filter(({ cells }) => !isUnbooked(cells[status]));
  const rows = booked.length > 0 ? booked : some;
  const contents = describeColumns(rows, thisYear);
  const direction = contents.findIndex(({ texts }) => texts.length > 0 && areDirections(texts));
  const named = findColumns(headings, createFit(contents, describeColumns(some, thisYear)), {
    ...(direction >= 0 && { direction }),
    ...(status >= 0 && { status }),
  });
  // Some banks call an account by its owner, who may have several.
  const numbers = headings.findIndex((heading) => IS_ACCOUNT_NUMBER.test(heading));
  const countDifferent = (column = -1) => new Set(contents[column]?.texts).size;
  if (countDifferent(numbers) > countDifferent(named.account)) named.account = numbers;
  if (booked.length === 0) return { columns: named, isOwn: false, areSidesGuessed: false };
  const date = named.date ?? fullest;
  const taken = new Set([date, ...Object.values(named)]);
  const free = listAmounts(contents, headings).filter((column) => !taken.has(column));
  const [decimal = '.'] = findDecimalSigns(contents.filter(holdsNumbers).flatMap(({ texts }) => texts));
  const isLatestFirst = areLatestFirst(cellsOf(rows, date), thisYear);
  const columns = findMoney({ ...named, date }, free, { lines: rows, decimal, isLatestFirst });
  if (!areOfAmounts(rows, { columns, decimal })) delete columns.direction;
  return {
    columns: findCategory(findNames(columns, headings, contents, dated), contents),
    isOwn: false,
    areSidesGuessed: columns.debit !== undefined && named.debit === undefined && named.credit === undefined,
  };
}
