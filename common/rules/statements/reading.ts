import { isEqual, maxBy, omit, pick } from 'es-toolkit';
import { toNameKey } from '../names.ts';
import { findDecimalSigns, readCents, type DecimalSign } from './amounts.ts';
import { restoreText, splitNames } from './cells.ts';
import { findColumns, OWN_BALANCE_HEADINGS, OWN_HEADINGS, type Columns, type Field } from './columns.ts';
import { createCurrencyFinder, findCurrencyInHeading } from './currencies.ts';
import { findDayOrders, readDay, type DayOrder } from './days.ts';
import { BrokenFile, chooseDelimiter, readLines, readSample, type Line } from './table.ts';

/** How a file is to be read. All of it can be corrected by the person whose file it is. */
export interface Reading {
  delimiter: string;
  /** The line with the headings, counted from 1; 0 for a file without. What stands before it is no transaction. */
  headingLine: number;
  columns: Columns;
  dayOrder: DayOrder;
  decimal: DecimalSign;
  /** Whether the file writes what was spent as an amount above 0. */
  isReversed: boolean;
  /** The currency that each heading names, if it does. */
  headingCurrencies: string[];
  /** Whether amounts in another currency come in with the same numbers, as dollars. Otherwise they are left out. */
  takesForeign: boolean;
  /** Whether this app wrote it, so that each name in it is one that a member has seen. */
  isOwn: boolean;
}

/** What the file itself doesn't tell, so that its owner has to. */
export type Doubt = 'takesForeign' | 'dayOrder' | 'decimal' | 'isReversed';

export interface Entry {
  line: number;
  date: string;
  /** Negative for money that leaves the household. */
  cents: number;
  merchant: string;
  statement: string;
  /** How money moved, in the bank's words. */
  method: string;
  category: string;
  categoryGroup: string;
  categoryType: string;
  account: string;
  accountType: string;
  notes: string;
  tags: string[];
  /** Absent where the file doesn't say. */
  isHidden?: boolean;
  needsReview?: boolean;
  /** Empty for what is the household's own, and absent where the file doesn't say. */
  business?: string;
  /** Its place in a split: see `toSplitLabel`. */
  split: string;
}

export interface Unreadable {
  line: number;
  reason: string;
  /** For a row that only tells what was left in an account: whether that was before the day's first transaction. */
  left?: { account: string; date: string; isOpening: boolean };
}

const OUT = /^(debit|dr|d|withdrawal|expense|out|outflow|transfer-out|soll|s|af|cargo)$/i;
const IN = /^(credit|cr|c|deposit|income|in|inflow|transfer-in|haben|h|bij|abono)$/i;
/** Such a row is there although no money has moved. */
const NEVER_PAID = /^(reverted|declined|failed|cancell?ed|denied|void(ed)?|rejected|expired)$/i;
const YES = /^(yes|true|1)$/i;
const OPENING =
  /\b(opening|beginning|starting|previous|brought forward|anterior|initial|pr[ée]c[ée]dent|anfangssaldo)\b/i;

const WHOLE = 'Split ';
const PART = ', part ';

/** "Split 3" for what was split, whose row has no amount of its own, and "Split 3, part 1" for what came of it. */
export const toSplitLabel = (split: number, part?: number) => `${WHOLE}${split}${part ? PART + part : ''}`;

/** The split that a label belongs to, and the place among its parts: 0 for the whole. */
export function readSplitLabel(label: string) {
  const [split = '', part] = label.split(PART);
  return { split, part: Number(part ?? 0) };
}

/** Whether an entry only says what was split, and the amounts are those of the parts that follow it. */
export const isWhole = ({ split }: Pick<Entry, 'split'>) => split.startsWith(WHOLE) && readSplitLabel(split).part === 0;

/** A single letter says it only beside its opposite: "S" may stand for a split as well. */
const isDirection = (texts: readonly string[]) =>
  texts.every((text) => OUT.test(text) || IN.test(text)) &&
  texts.some((text) => OUT.test(text) && (text.length > 1 || texts.some((other) => IN.test(other))));

/** Whether a column mostly says how something was paid: "DEBIT", "CREDIT", "CHECK". Some banks call that its details. */
const isMethod = (texts: readonly string[]) =>
  texts.filter((text) => OUT.test(text) || IN.test(text)).length > texts.length / 2;

/** Whether a file tells what was in accounts, and not what was paid. */
export const holdsBalances = ({ amount, debit, credit, balance }: Columns) =>
  balance !== undefined && [amount, debit, credit].every((column) => column === undefined);

const hasMoney = ({ amount, debit, credit, balance }: Columns) =>
  [amount, debit, credit, balance].some((column) => column !== undefined);

const tellsAmount = (cells: readonly string[], { amount = -1, debit = -1, credit = -1 }: Columns) =>
  [amount, debit, credit].some((column) => /\d/.test(cells[column] ?? ''));

const cellsOf = (lines: readonly Line[], column: number | undefined) =>
  column === undefined ? [] : lines.flatMap(({ cells }) => cells[column]?.trim() || []);

const isDay = (thisYear: number) => (text: string) => findDayOrders([text], thisYear).length > 0;
const isAmount = (text: string) =>
  /[.,]\d\d\)?$/.test(text) && (['.', ','] as const).some((decimal) => readCents(text, decimal) !== undefined);
const countLetters = (texts: readonly string[]) => texts.join('').match(/\p{L}/gu)?.length ?? 0;

const IS_BALANCE = /balance|saldo|solde/i;
/** A tag in some files, and in others the bank's own text. */
const IS_LABEL = /^label$/i;
const IS_ACCOUNT_NUMBER = /^account ?(number|no\.?|#)$/i;

/** Adds what the headings don't tell, by what stands below them: the amounts, and what each of them was for. */
function complete(known: Columns, headings: readonly string[], lines: readonly Line[], thisYear: number): Columns {
  const columns = { ...known };
  const width = Math.max(0, ...lines.map(({ cells }) => cells.length));
  const listFree = () => {
    const taken = new Set(Object.values(columns));
    return Array.from({ length: width }, (_, column) => column).filter((column) => !taken.has(column));
  };
  const countDays = (column: number) => cellsOf(lines, column).filter(isDay(thisYear)).length;
  const { date } = columns;
  if (date !== undefined && cellsOf(lines, date).length < lines.length) {
    // Not every kind of row has a day on which it was settled.
    columns.date = maxBy([date, ...listFree()], countDays);
  }
  // Some banks call an account by its owner, who may have several.
  const countNames = (column: number | undefined) => new Set(cellsOf(lines, column)).size;
  const numbers = headings.findIndex((heading) => IS_ACCOUNT_NUMBER.test(heading.trim()));
  if (countNames(numbers) > countNames(columns.account)) columns.account = numbers;
  if ([columns.amount, columns.debit, columns.credit].every((column) => column === undefined)) {
    const [first, second] = listFree().filter((column) => {
      const texts = cellsOf(lines, column);
      return texts.length > 0 && texts.every(isAmount) && !IS_BALANCE.test(headings[column] ?? '');
    });
    const isEmpty = ({ cells }: Line, column: number) => !cells[column]?.trim();
    // Of what went out and what came in, each line has one.
    const isPair =
      first !== undefined &&
      second !== undefined &&
      lines.every((line) => isEmpty(line, first) !== isEmpty(line, second));
    if (isPair) Object.assign(columns, { debit: first, credit: second });
    else if (first !== undefined) columns.amount = first;
  }
  const { tags } = columns;
  const isText = (column: number) =>
    countLetters(cellsOf(lines, column)) > countLetters(cellsOf(lines, columns.merchant));
  if (columns.statement === undefined && tags !== undefined && IS_LABEL.test(headings[tags] ?? '') && isText(tags)) {
    columns.statement = tags;
    delete columns.tags;
  }
  if (columns.merchant === undefined && columns.statement === undefined && !holdsBalances(columns)) {
    const { notes } = columns;
    const longest = maxBy(listFree(), (column) => countLetters(cellsOf(lines, column)));
    if (notes !== undefined) delete columns.notes;
    const statement = notes ?? longest;
    if (statement !== undefined && countLetters(cellsOf(lines, statement)) > 0) columns.statement = statement;
  } else if (columns.merchant !== undefined && columns.statement === undefined) {
    // What nobody was paid for, such as a withdrawal, is only told by another column.
    const nameless = lines.filter(({ cells }) => tellsAmount(cells, columns) && !cells[columns.merchant ?? -1]?.trim());
    const best = maxBy(listFree(), (column) => countLetters(cellsOf(nameless, column)));
    if (best !== undefined && countLetters(cellsOf(nameless, best)) > 0) columns.statement = best;
  }
  return columns;
}

/** The columns of a file whose headings say nothing, if it has any, by its first lines with a date. */
function findUnnamed(lines: readonly Line[], thisYear: number) {
  const findDate = ({ cells }: Line) => cells.findIndex((cell) => isDay(thisYear)(cell.trim()));
  const isDated = (line: Line) => findDate(line) >= 0;
  const dates = lines.map(findDate);
  // What an account has today may stand above, with a date elsewhere.
  const isLikeMost = (date: number) =>
    2 * dates.filter((each) => each === date).length >= dates.filter((each) => each >= 0).length;
  const below = lines.slice(
    lines.findIndex(
      (line) => isDated(line) && isLikeMost(findDate(line)) && line.cells.some((cell) => isAmount(cell.trim())),
    ),
  );
  const [first] = below;
  const date = first ? findDate(first) : -1;
  if (!first || date < 0) return { headingLine: 0, columns: {} };
  const heading = lines.findLast((line) => line.number < first.number && !isDated(line));
  const columns = complete({ date }, heading?.cells ?? [], below, thisYear);
  return { headingLine: heading?.number ?? 0, columns: hasMoney(columns) ? columns : {} };
}

/** Where the headings stand, and what the columns below them hold. */
function findTable(lines: readonly Line[], thisYear: number) {
  const tables = lines.map(({ number, cells }, index) => {
    const width = cells.length;
    const below = lines.slice(index + 1).filter((line) => line.cells.length >= width - 1);
    const direction = cells.findIndex((_, column) => isDirection(cellsOf(below, column)));
    const methods = cells.flatMap((_, column) => (isMethod(cellsOf(below, column)) ? column : []));
    const columns = findColumns(cells, direction < 0 ? {} : { direction }, methods);
    return {
      headingLine: number,
      columns: columns.date === undefined ? columns : complete(columns, cells, below, thisYear),
    };
  });
  const whole = tables.filter(({ columns }) => columns.date !== undefined && hasMoney(columns));
  const rate = ({ columns }: { columns: Columns }) => Object.keys(columns).length;
  const best = Math.max(...whole.map(rate));
  return whole.find((table) => rate(table) === best) ?? findUnnamed(lines, thisYear);
}

/** Earlier files named no businesses. */
const isOwnFile = (headings: readonly string[]) =>
  [OWN_HEADINGS, omit(OWN_HEADINGS, ['business']), OWN_BALANCE_HEADINGS].some((own) =>
    isEqual(Object.values(own), headings),
  );

/** Goes through all that can be read of a file, below its headings. */
function readAll(text: string, { delimiter, headingLine }: Pick<Reading, 'delimiter' | 'headingLine'>) {
  const lines: Line[] = [];
  try {
    for (const some of readLines(text, delimiter)) {
      for (const line of some) if (line.number > headingLine) lines.push(line);
    }
  } catch (error) {
    if (!(error instanceof BrokenFile)) throw error;
  }
  return lines;
}

/** Recognises how a file is written, with what can't be told from it. */
export function recognize(text: string, thisYear: number) {
  const delimiter = chooseDelimiter(text, (lines) => Object.keys(findTable(lines, thisYear).columns).length);
  const sample = readSample(text, delimiter);
  const { headingLine, columns } = findTable(sample, thisYear);
  const headings = sample.find(({ number }) => number === headingLine)?.cells.map((cell) => cell.trim()) ?? [];
  const lines = readAll(text, { delimiter, headingLine });
  const headingCurrencies = headings.map(findCurrencyInHeading);
  const reading = { delimiter, headingLine, columns, headingCurrencies, isOwn: isOwnFile(headings) };
  return { headings, lines, ...decide(lines, reading, thisYear) };
}

/**
 * Settles what the content tells of dates and amounts. Call it again when a person has chosen other columns, with what they
 * have answered: that holds as long as it is in doubt.
 */
export function decide(
  lines: readonly Line[],
  known: Omit<Reading, Doubt>,
  thisYear: number,
  answers: Partial<Pick<Reading, Doubt>> = {},
): { reading: Reading; doubts: Doubt[] } {
  const { date, amount, debit, credit, direction, balance } = known.columns;
  const dayOrders = findDayOrders(cellsOf(lines, date), thisYear);
  const decimals = findDecimalSigns([amount, debit, credit, balance].flatMap((column) => cellsOf(lines, column)));
  const [dayOrder = 'ymd'] = dayOrders;
  const [decimal = '.'] = decimals;
  // With a direction, or in columns of their own, amounts need no sign.
  const hasSides = [direction, debit, credit].some((column) => column !== undefined);
  const signed = !hasSides ? cellsOf(lines, amount).map((cell) => readCents(cell, decimal) ?? 0) : [];
  const [above, below] = [signed.filter((cents) => cents > 0), signed.filter((cents) => cents < 0)];
  const doubts: Doubt[] = [];
  const findCurrency = createCurrencyFinder(known.columns, known.headingCurrencies);
  if (!known.isOwn && lines.some(({ cells }) => findCurrency(cells))) doubts.push('takesForeign');
  if (dayOrders.length > 1) doubts.push('dayOrder');
  if (decimals.length > 1) doubts.push('decimal');
  // Hardly anybody receives money more often than they spend it, unless it is a card's file, or a savings account's.
  if (!known.isOwn && above.length > below.length) doubts.push('isReversed');
  const assumed = { dayOrder, decimal, isReversed: false, takesForeign: true };
  return { reading: { ...known, ...assumed, ...pick(answers, doubts) }, doubts };
}

/** Reads the lines of a file as entries. */
export function createReader(reading: Reading, thisYear: number) {
  const { columns, dayOrder, decimal, isReversed, isOwn } = reading;
  const textOf = (cells: readonly string[], field: Field) => {
    const column = columns[field];
    const cell = column === undefined ? '' : (cells[column] ?? '');
    // Banks keep spreadsheets from changing a text or a number by the same sign.
    return isOwn ? restoreText(cell) : restoreText(cell.trim()).replace(/^'(?=\w)/, '');
  };

  const isOfBalances = holdsBalances(columns);
  const findLeftOut = reading.takesForeign ? () => undefined : createCurrencyFinder(columns, reading.headingCurrencies);

  function readMoney(cells: readonly string[]) {
    if (isOfBalances) return readCents(textOf(cells, 'balance'), decimal);
    const read = (field: Field) => {
      const cell = textOf(cells, field);
      return /\d/.test(cell) ? readCents(cell, decimal) : 0;
    };
    const [amount, debit, credit] = [read('amount'), read('debit'), read('credit')];
    if (amount === undefined || debit === undefined || credit === undefined) return undefined;
    // Some files write a minus in the column for debits, others don't. Some have the same amount once more, with its sign.
    if (debit !== 0 || credit !== 0) return Math.abs(credit) - Math.abs(debit);
    const direction = textOf(cells, 'direction');
    const signed = OUT.test(direction) ? -Math.abs(amount) : IN.test(direction) ? Math.abs(amount) : amount;
    return (isReversed ? -signed : signed) + 0;
  }

  const days = new Map<string, string | undefined>();
  function toDay(text: string) {
    if (!days.has(text)) days.set(text, readDay(text, dayOrder, thisYear));
    return days.get(text);
  }

  const flag = (cells: readonly string[], field: 'hidden' | 'needsReview') =>
    columns[field] === undefined ? undefined : YES.test(textOf(cells, field));

  return ({ number: line, cells }: Line): Entry | Unreadable => {
    const date = toDay(textOf(cells, 'date'));
    if (!date) return { line, reason: textOf(cells, 'date') ? "The date can't be read." : 'There is no date.' };
    const status = textOf(cells, 'status');
    if (NEVER_PAID.test(status)) return { line, reason: `Its status is "${status}".` };
    const split = textOf(cells, 'split');
    const hasAmount = (['amount', 'debit', 'credit', ...(isOfBalances ? (['balance'] as const) : [])] as const).some(
      (field) => /\d/.test(textOf(cells, field)),
    );
    if (!hasAmount && !isWhole({ split })) {
      const isOpening = OPENING.test(`${textOf(cells, 'merchant')} ${textOf(cells, 'statement')}`);
      const left = /\d/.test(textOf(cells, 'balance')) && { account: textOf(cells, 'account'), date, isOpening };
      return { line, reason: 'There is no amount.', ...(left && { left }) };
    }
    const currency = findLeftOut(cells);
    if (currency) return { line, reason: `This amount is in ${currency}.` };
    const cents = readMoney(cells);
    if (cents === undefined) return { line, reason: "The amount can't be read." };
    const merchant = (cents > 0 && textOf(cells, 'payer')) || textOf(cells, 'merchant');
    const method = textOf(cells, 'method');
    const statement = textOf(cells, 'statement') || (merchant ? '' : method);
    if (!isOfBalances && !toNameKey(merchant) && !toNameKey(statement))
      return { line, reason: 'There is no merchant or description.' };
    return {
      line,
      date,
      cents,
      merchant,
      statement,
      method,
      category: textOf(cells, 'category'),
      categoryGroup: textOf(cells, 'categoryGroup'),
      categoryType: textOf(cells, 'categoryType'),
      account: textOf(cells, 'account'),
      accountType: textOf(cells, 'accountType'),
      notes: textOf(cells, 'notes'),
      tags: splitNames(textOf(cells, 'tags')),
      isHidden: flag(cells, 'hidden'),
      needsReview: flag(cells, 'needsReview'),
      business: columns.business === undefined ? undefined : textOf(cells, 'business'),
      split,
    };
  };
}
