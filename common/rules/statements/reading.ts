import { pick, sumBy, without } from 'es-toolkit';
import { toNameKey } from '../names.ts';
import { findDecimalSigns, readCents, type DecimalSign } from './amounts.ts';
import { restoreText, splitNames, splitOthersNames } from './cells.ts';
import { FIELDS, type Columns, type Field } from './columns.ts';
import { cellsOf, isNumber, readNamed } from './contents.ts';
import { createCurrencyFinder, findCurrencyInHeading } from './currencies.ts';
import { areLatestFirst, findDayOrders, findLastDay, readDay, type DayOrder } from './days.ts';
import { createMoneyReader, findDirection, findOutWord, type Signs } from './money.ts';
import { findHeadings, recognizeColumns } from './recognizing.ts';
import { createSplitLabeller, isWhole, toOwnNotes } from './splits.ts';
import { areNewestPending, isUnbooked, isPending, tellsBalance, tellsOpening } from './status.ts';
import { BrokenFile, chooseDelimiter, readLines, readSample, type Line } from './table.ts';

/** How a file is to be read. All of it can be corrected by the person whose file it is. */
export interface Reading {
  delimiter: string;
  /** The line with the headings, counted from 1; 0 for a file without. What stands before it is no transaction. */
  headingLine: number;
  columns: Columns;
  dayOrder: DayOrder;
  /** The last day of a file that names no years. */
  lastDay?: string;
  decimal: DecimalSign;
  signs: Signs;
  outWord?: string;
  /** Whether the file writes what was spent as an amount above 0, or in the column for money in. */
  isReversed: boolean;
  /** Whether nothing says which of two columns is money in. */
  areSidesGuessed: boolean;
  /** Whether what is pending has no balance, as all that is booked has one. */
  isPendingUnbalanced?: boolean;
  /** The currency that each heading names, if it does. */
  headingCurrencies: string[];
  /** Whether amounts in another currency come in with the same numbers, as dollars. Otherwise they are left out. */
  takesForeign: boolean;
  /** Whether this app wrote it, so that each name in it is one that a member has seen. */
  isOwn: boolean;
}

/** What the file itself doesn't tell, so that its owner has to. */
export type Doubt = 'takesForeign' | 'dayOrder' | 'lastDay' | 'decimal' | 'isReversed';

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
  /** The day from which its account's balance includes it, null if it moves none, and absent where the file doesn't say. */
  inBalanceFrom?: string | null;
  /** Whether it says how many shares were bought or sold. */
  hasShares?: true;
  /** Its place in a split: see `toSplitLabel`. */
  split: string;
}

export interface Unreadable {
  line: number;
  reason: string;
  /** Whether it could be read, but is no transaction, or none that its owner wants. Many rows have the same reason then. */
  isLeftOut?: boolean;
  /**
   * For a row that only tells what was left in an account: whether that was before the day's first transaction. Without a day, it
   * was after the last one.
   */
  left?: { account: string; date: string; isOpening: boolean; cents?: number };
}

const PENDING = 'Pending, and come with a later file';
const YES = /^(yes|true|1|everything)$/i;
/** Whether a file tells what was in accounts, and not what was paid. */
export const holdsBalances = ({ amount, debit, credit, balance }: Columns) =>
  balance !== undefined && [amount, debit, credit].every((column) => column === undefined);

const hasMoney = ({ amount, debit, credit, balance }: Columns) =>
  [amount, debit, credit, balance].some((column) => column !== undefined);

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
  const find = (lines: readonly Line[]) => {
    const heading = findHeadings(lines, thisYear);
    const headings = heading?.cells.map((cell) => cell.trim()) ?? [];
    const below = lines.filter(({ number }) => number > (heading?.number ?? 0));
    return { headingLine: heading?.number ?? 0, headings, ...recognizeColumns(headings, below, thisYear) };
  };
  const delimiter = chooseDelimiter(text, (lines) => {
    const { columns } = find(lines);
    if (columns.date === undefined || !hasMoney(columns)) return 0;
    return sumBy(lines, ({ cells }) => Object.values(columns).filter((column) => cells[column]?.trim()).length);
  });
  const { headingLine, headings } = find(readSample(text, delimiter));
  const lines = readAll(text, { delimiter, headingLine });
  const table = recognizeColumns(headings, lines, thisYear);
  const reading = { ...table, delimiter, headingLine, headingCurrencies: headings.map(findCurrencyInHeading) };
  return { headings, lines, ...decide(lines, reading, thisYear) };
}

const nameOf = (cells: readonly string[], { merchant, statement, method }: Columns) =>
  [merchant, statement, method].map((column = -1) => cells[column]?.trim()).find(Boolean) ?? '';

/** Whether a line can be a transaction. */
const createFilter =
  (columns: Columns) =>
  ({ cells }: Line) =>
    /\d/.test(cells[columns.date ?? -1] ?? '') &&
    !isUnbooked(cells[columns.status ?? -1]) &&
    !tellsBalance(nameOf(cells, columns));

/** How many lines are read to find out which way money went. */
const TELLING_LINES = 2000;

type Known = Omit<Reading, Doubt | 'signs'>;

/**
 * Settles what the content tells of dates and amounts. Call it again when a person has chosen other columns, with what they
 * have answered: that holds as long as it is in doubt.
 */
export function decide(
  lines: readonly Line[],
  known: Known,
  thisYear: number,
  answers: Partial<Pick<Reading, Doubt>> = {},
): { reading: Reading; doubts: Doubt[] } {
  const { date, amount, debit, credit, balance } = known.columns;
  const days = cellsOf(lines, date);
  const decimals = findDecimalSigns([amount, debit, credit, balance].flatMap((column) => cellsOf(lines, column)));
  const possible = findDayOrders(days, thisYear);
  // Nobody who writes "4,50" begins a date with its month.
  const dayOrders = possible.length > 1 && !decimals.includes('.') ? without(possible, 'mdy') : possible;
  const dayOrder = dayOrders.find((order) => order === answers.dayOrder) ?? dayOrders[0] ?? 'ymd';
  const [decimal = '.'] = decimals;
  const outWord = findOutWord(cellsOf(lines, known.columns.direction));
  const { isSure, signs, isReversed } =
    known.isOwn || holdsBalances(known.columns)
      ? { isSure: true, signs: 'minus' as const, isReversed: false }
      : findDirection(lines.slice(0, TELLING_LINES).filter(createFilter(known.columns)), {
          ...known,
          outWord,
          decimal,
          isLatestFirst: areLatestFirst(days, thisYear),
        });
  const lastDay = findLastDay(days, dayOrder, thisYear);
  const has = (cells: readonly string[], column = -1) => /\d/.test(cells[column] ?? '');
  const isPendingUnbalanced =
    balance !== undefined &&
    areNewestPending(
      lines
        .filter(createFilter(known.columns))
        .filter(({ cells }) => [amount, debit, credit].some((column) => has(cells, column)))
        .map(({ cells }) => ({ day: cells[date ?? -1] ?? '', isBalanced: has(cells, balance) })),
      (day) => Date.parse(readDay(day, dayOrder, thisYear, lastDay) ?? ''),
    );
  const doubts: Doubt[] = [];
  const findCurrency = createCurrencyFinder(known.columns, known.headingCurrencies);
  if (!known.isOwn && lines.some(({ cells }) => findCurrency(cells))) doubts.push('takesForeign');
  if (dayOrders.length > 1) doubts.push('dayOrder');
  if (lastDay) doubts.push('lastDay');
  if (decimals.length > 1) doubts.push('decimal');
  if (!isSure) doubts.push('isReversed');
  const assumed = { dayOrder, lastDay, decimal, signs, outWord, isReversed, isPendingUnbalanced, takesForeign: true };
  return { reading: { ...known, ...assumed, ...pick(answers, doubts) }, doubts };
}

/** Reads the lines of a file as entries. */
export function createReader(reading: Reading, thisYear: number) {
  const { columns, dayOrder, lastDay, decimal, signs, isReversed, isOwn } = reading;
  const textOf = (cells: readonly string[], field: Field) => {
    const column = columns[field];
    const cell = column === undefined ? '' : (cells[column] ?? '');
    // Banks keep spreadsheets from changing a text or a number by the same sign.
    return isOwn ? restoreText(cell) : restoreText(cell.trim()).replace(/^'(?=\w)/, '');
  };

  const toNamed = isOwn ? (text: string) => text : readNamed;
  const isOfBalances = holdsBalances(columns);
  const findLeftOut = reading.takesForeign ? () => undefined : createCurrencyFinder(columns, reading.headingCurrencies);

  const readMoney = createMoneyReader(reading);
  const readPart = createMoneyReader({ ...reading, columns: { ...columns, amount: columns.splitAmount } });
  const labelSplit = createSplitLabeller(columns);
  function readAmount(line: Line, split: string) {
    if (isOfBalances) return readCents(textOf(line.cells, 'balance'), decimal);
    if (isWhole({ split })) return 0;
    const money = columns.splitAmount !== undefined && split ? readPart(line) : readMoney(line);
    return money && (isReversed && !money.isTold ? 0 - money.cents : money.cents);
  }

  const readBalance = (cells: readonly string[] = []) => readCents(textOf(cells, 'balance'), decimal);
  /** What has moved the balance from a row beside it is booked, whatever its bank calls that. */
  function isInBalance(line: Line) {
    const [balance, cents] = [readBalance(line.cells), readAmount(line, '')];
    if (balance === undefined || !cents) return false;
    return [line.above, line.below].some((cells) => readBalance(cells) === balance - cents);
  }

  const days = new Map<string, string | undefined>();
  function toDay(text: string) {
    if (!days.has(text)) days.set(text, readDay(text, dayOrder, thisYear, lastDay));
    return days.get(text);
  }

  function toDayInBalance(cells: readonly string[]) {
    const bookedOn = toDay(textOf(cells, 'inBalanceFrom'));
    if (isOwn && columns.inBalanceFrom !== undefined) return bookedOn ?? null;
    const source = textOf(cells, 'source');
    // A wallet passes on what it takes from a bank or a card.
    return source && !/\bbalance\b/i.test(source) ? null : bookedOn;
  }

  /** Some files begin and end with what was in the account, on lines of their own. */
  const isTotal = (cells: readonly string[]) =>
    FIELDS.every((field) => field === 'balance' || !textOf(cells, field)) &&
    (/\d/.test(textOf(cells, 'balance')) || cells.every((cell) => !cell.trim() || isNumber(cell.trim())));

  const flag = (cells: readonly string[], field: 'hidden' | 'needsReview') =>
    columns[field] === undefined ? undefined : YES.test(textOf(cells, field));

  return (whole: Line): Entry | Unreadable => {
    const { number: line, cells } = whole;
    const leaveOut = (reason: string, left?: Unreadable['left']) => ({ line, reason, isLeftOut: true, left });
    const status = textOf(cells, 'status');
    if (isPending(textOf(cells, 'date'))) return leaveOut(PENDING);
    if (isUnbooked(status) && !isInBalance(whole)) return leaveOut(isPending(status) ? PENDING : `Marked "${status}"`);
    const date = toDay(textOf(cells, 'date'));
    const account = textOf(cells, 'account');
    if (!date && isTotal(cells)) return leaveOut('Balances alone', { account, date: '', isOpening: false });
    if (!date) return { line, reason: textOf(cells, 'date') ? "The date can't be read." : 'There is no date.' };
    const split = isOwn ? textOf(cells, 'split') : labelSplit(whole);
    const hasAmount = (['amount', 'debit', 'credit', ...(isOfBalances ? (['balance'] as const) : [])] as const).some(
      (field) => /\d/.test(textOf(cells, field)),
    );
    const name = nameOf(cells, columns);
    const isOpening = tellsOpening(name);
    if (!hasAmount && !isWhole({ split })) {
      return /\d/.test(textOf(cells, 'balance'))
        ? leaveOut('Balances alone', { account, date, isOpening })
        : { line, reason: 'There is no amount.' };
    }
    if (reading.isPendingUnbalanced && !status && !/\d/.test(textOf(cells, 'balance'))) return leaveOut(PENDING);
    const currency = findLeftOut(cells);
    if (currency) return leaveOut(`In ${currency}`);
    const cents = readAmount(whole, split);
    if (cents === undefined) {
      const isOneSided = signs === 'above' || signs === 'below';
      return {
        line,
        reason: isOneSided ? 'Nothing says whether this was spent or received.' : "The amount can't be read.",
      };
    }
    if (!isOfBalances && !isOwn && tellsBalance(name))
      return leaveOut('Balances alone', { account, date, isOpening, cents });
    const [given, text] = [textOf(cells, 'merchant'), textOf(cells, 'statement')];
    const merchant = (cents > 0 && textOf(cells, 'payer')) || toNamed(given);
    const method = textOf(cells, 'method');
    // What nobody was paid for has a kind, or at least a category.
    const statement =
      toNamed(text) ||
      (merchant ? '' : method || textOf(cells, 'category') || given || text || textOf(cells, 'direction'));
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
      account,
      accountType: textOf(cells, 'accountType'),
      notes: isOwn ? textOf(cells, 'notes') : toOwnNotes(textOf(cells, 'notes')),
      tags: (isOwn ? splitNames : splitOthersNames)(textOf(cells, 'tags')),
      isHidden: flag(cells, 'hidden'),
      needsReview: flag(cells, 'needsReview'),
      business: columns.business === undefined ? undefined : textOf(cells, 'business'),
      inBalanceFrom: toDayInBalance(cells),
      split,
      ...(/[1-9]/.test(textOf(cells, 'shares')) && { hasShares: true }),
    };
  };
}
