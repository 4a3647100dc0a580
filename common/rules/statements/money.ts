import { countBy, difference, maxBy } from 'es-toolkit';
import { readCents, readMark, type DecimalSign } from './amounts.ts';
import type { Columns } from './columns.ts';
import { cellsOf, holdsAmounts, type Content } from './contents.ts';
import type { Line } from './table.ts';

/**
 * What tells money in from money out, unless a column does: that the one has a minus, that the other has a plus, or the balance
 * of the line above or below, from which it has moved.
 */
export const SIGNS = ['minus', 'plus', 'above', 'below'] as const;
export type Signs = (typeof SIGNS)[number];

interface Money {
  cents: number;
  /** Whether the row itself says which way that went, whatever the file's owner says of the others. */
  isTold: boolean;
}

interface Way {
  columns: Columns;
  decimal: DecimalSign;
  signs: Signs;
  /** What stands beside money that went out, where nobody knows the file's words for that. */
  outWord?: string;
}

const OUT =
  /^([-−–]|debit|dbit|dr|d|withdrawal|expenses?|exp\.?|e|out|outflow|transfer-out|soll|s|af|cargo|sa[ií]da|ausgang|d[ée]bito?)$/i;
const IN =
  /^([+]|credit|crdt|cr|c|k|deposit|income|i|in|inflow|transfer-in|haben|h|bij|abono|entrada|eingang|cr[ée]dito?)$/i;
/** Words of a card's statement for money out, and for money in. From a bank account, a payment goes out. */
const BOUGHT = /^(purchase|sale|charge)$/i;
const PAID_BACK = /^(payment|refund|return)$/i;

const sideOf = (direction: string) =>
  OUT.test(direction) || BOUGHT.test(direction) ? -1 : IN.test(direction) || PAID_BACK.test(direction) ? 1 : 0;

/** The share of rows that have to say debit or credit, since some of a card's are fees. */
const NEARLY_ALL = 0.8;

/** Whether a column says which way money went. A single letter does so only beside its opposite: "S" may stand for a split. */
export function areDirections(texts: readonly string[]) {
  const told = texts.filter((text) => sideOf(text) !== 0);
  const outs = told.filter((text) => sideOf(text) < 0);
  const areBoth = outs.length > 0 && outs.length < told.length;
  if (told.length < texts.length * (areBoth ? NEARLY_ALL : 1)) return false;
  const isOfCard = outs.some((text) => BOUGHT.test(text));
  return outs.some((text) => text.length > 1 || areBoth) && (isOfCard || !told.some((text) => PAID_BACK.test(text)));
}

/** The word for money out in a column that a person has chosen for that: money goes out more often than it comes in. */
export function findOutWord(texts: readonly string[]) {
  const counts = countBy(texts, (text) => text);
  return texts.some((text) => sideOf(text) !== 0) ? undefined : maxBy(Object.keys(counts), (text) => counts[text] ?? 0);
}

/** Whether a column mostly says how something was paid: "DEBIT", "CREDIT", "CHECK". Some banks call that its details. */
export const areMethods = (texts: readonly string[]) =>
  texts.filter((text) => OUT.test(text) || IN.test(text)).length > texts.length / 2;

const textAt = (cells: readonly string[] | undefined, column: number | undefined) =>
  column === undefined ? '' : (cells?.[column]?.trim().replace(/^'/, '') ?? '');

/** Whether words for debit and credit say the same of most rows as their signs do, or the opposite: a card's kind says neither. */
export function areOfAmounts(lines: readonly Line[], { columns, decimal }: Pick<Way, 'columns' | 'decimal'>) {
  const sides = lines.flatMap(({ cells }) => {
    const cents = readCents(textAt(cells, columns.amount), decimal) ?? 0;
    return Math.sign(cents) * sideOf(textAt(cells, columns.direction)) || [];
  });
  const agreed = sides.filter((side) => side > 0).length / sides.length;
  const isSigned = lines.some(({ cells }) => (readCents(textAt(cells, columns.amount), decimal) ?? 0) < 0);
  return !isSigned || agreed > 0.9 || agreed < 0.1;
}

/** Reads what a line says was paid, below 0 for what went out; undefined where that can't be read. */
export function createMoneyReader({ columns, decimal, signs, outWord }: Way) {
  const read = (cells: readonly string[] | undefined, column: number | undefined) => {
    const text = textAt(cells, column);
    return /\d/.test(text) ? readCents(text, decimal) : 0;
  };
  const readBalance = (cells: readonly string[] | undefined) =>
    /\d/.test(textAt(cells, columns.balance)) ? read(cells, columns.balance) : undefined;

  return (line: Line): Money | undefined => {
    const { cells } = line;
    const [amount, debit, credit] = [columns.amount, columns.debit, columns.credit].map((column) =>
      read(cells, column),
    );
    if (amount === undefined || debit === undefined || credit === undefined) return undefined;
    // Some files write a minus in the column for debits, others don't. Some have the same amount once more, with its sign.
    if (debit !== 0 || credit !== 0) return { cents: Math.abs(credit) - Math.abs(debit), isTold: false };
    const size = Math.abs(amount);
    const mark = readMark(textAt(cells, columns.amount));
    const direction = textAt(cells, columns.direction);
    if (outWord && direction) return { cents: direction === outWord ? 0 - size : size, isTold: false };
    const side =
      sideOf(direction) || (mark === 'out' ? -1 : mark === 'in' || (mark === 'plus' && signs === 'plus') ? 1 : 0);
    if (side !== 0) return { cents: side * size + 0, isTold: true };
    if (signs === 'minus') return { cents: amount, isTold: false };
    if (signs === 'plus') return { cents: 0 - size, isTold: false };
    // An account begins with nothing.
    const [now, before] = [readBalance(cells), readBalance(line[signs]) ?? 0];
    if (now === undefined || Math.abs(now - before) !== size) return undefined;
    return { cents: now - before, isTold: false };
  };
}

/** How the balances of a file follow its amounts. */
interface Followed {
  /** Where the balance stands from which a line has moved. */
  from: 'above' | 'below';
  /** How many went up by their amounts, down by them, and how many there are. */
  up: number;
  down: number;
  all: number;
}

/** The share of balances that have to follow the amounts, since a fee or a line that is missing may come in between. */
const MOST = 0.6;
const isMost = (count: number, { all }: Followed) => count > 0 && count >= all * MOST;

function follow(lines: readonly Line[], way: Way, isLatestFirst: boolean): Followed {
  const readMoney = createMoneyReader(way);
  const rows = lines.flatMap((line) => {
    const text = textAt(line.cells, way.columns.balance);
    const balance = /\d/.test(text) ? readCents(text, way.decimal) : undefined;
    return balance === undefined ? [] : { cents: readMoney(line)?.cents, balance };
  });
  const [above, below] = ([1, -1] as const).map((step) => {
    const moved = rows.flatMap(({ cents, balance }, index) => {
      const before = rows[index - step]?.balance;
      if (cents === undefined || before === undefined || (cents === 0 && balance === before)) return [];
      return { cents, moved: balance - before };
    });
    const count = (sign: number) => moved.filter((each) => each.moved === sign * each.cents).length;
    return {
      from: step > 0 ? ('above' as const) : ('below' as const),
      up: count(1),
      down: count(-1),
      all: moved.length,
    };
  }) as [Followed, Followed];
  const [usual, other] = isLatestFirst ? [below, above] : [above, below];
  return other.up + other.down > usual.up + usual.down ? other : usual;
}

/** Whether hardly any line has an amount in both of two columns, and both are used. */
function areSides(lines: readonly Line[], one: number, other: number) {
  const has = ({ cells }: Line, column: number) => /[1-9]/.test(cells[column] ?? '');
  const [ones, others] = [one, other].map((column) => lines.filter((line) => has(line, column)));
  const both = ones!.filter((line) => has(line, other)).length;
  return ones!.length > 0 && others!.length > 0 && both <= Math.min(ones!.length, others!.length) / 10;
}

/** Columns of numbers that aren't what was paid. */
const IS_NO_MONEY =
  /#$|\b(numbers?|no|nr|num|id|ref|reference|che(ck|que)|code|card|account|zip|phone|item|line|year|month|day)\b|\p{L}(nummer|nr)\b/iu;
/** Headings of other amounts that stand beside what was paid. */
const IS_OTHER_AMOUNT = /\b(fees?|tax|tip|rate|price|quantity|qty|shares|units|exchange|cash ?back|rewards?|points)\b/i;

/** The columns that may hold what was paid, the likeliest first. */
export function listAmounts(contents: readonly Content[], headings: readonly string[]) {
  const columns = contents.flatMap((content, column) =>
    holdsAmounts(content) && !IS_NO_MONEY.test(headings[column] ?? '') ? column : [],
  );
  const isWhole = (column: number) => contents[column]!.texts.every((text) => !/[.,]\d\d?\D*$/.test(text));
  /** Whether a column says nearly the same in each row, as one for fees does. */
  const isIdle = (column: number) => {
    const { texts } = contents[column]!;
    return texts.length > 2 && new Set(texts.filter((text) => /[1-9]/.test(text))).size <= texts.length / 20 + 1;
  };
  const doubtOf = (column: number) =>
    [isIdle(column), IS_OTHER_AMOUNT.test(headings[column] ?? ''), isWhole(column)].map(Number).join('');
  return columns.sort((one, other) => doubtOf(one).localeCompare(doubtOf(other)) || one - other);
}

interface Table {
  lines: readonly Line[];
  decimal: DecimalSign;
  isLatestFirst: boolean;
}

/**
 * Finds the columns that tell what was paid, as far as headings don't: those that the balance follows, or else what looks like
 * money. Of two that nobody has named, which is money in and which is money out is only known by the balance.
 */
export function findMoney(named: Columns, free: readonly number[], table: Table): Columns {
  const { lines, decimal, isLatestFirst } = table;
  const { amount, debit, credit } = named;
  const side = debit ?? credit;
  const listChoices = (): Columns[] => {
    if (side === undefined ? amount !== undefined : debit !== undefined && credit !== undefined) return [{}];
    if (side !== undefined) {
      const partner = free.find((column) => areSides(lines, side, column));
      if (partner !== undefined) return [debit === undefined ? { debit: partner } : { credit: partner }];
      const signs = new Set(cellsOf(lines, side).map((text) => Math.sign(readCents(text, decimal) ?? 0)));
      // A cost below 0 was paid back.
      return [signs.has(1) && signs.has(-1) ? { debit: undefined, credit: undefined, amount: side } : {}];
    }
    const pairs = free.flatMap((one) => {
      const other = free.find((each) => each > one && areSides(lines, one, each));
      return other === undefined ? [] : { debit: one, credit: other };
    });
    return [...pairs, ...free.map((column) => ({ amount: column }))];
  };
  const choices = listChoices().map((choice): Columns => ({ ...named, ...choice }));
  const proven = choices.flatMap((choice) => {
    const sides = [choice.debit, choice.credit];
    // Beside both sides, what is called an amount may be what is owed.
    const paid = sides.includes(undefined) ? [...sides, choice.amount] : sides;
    const others = named.balance === undefined ? [...free, choice.amount] : [named.balance];
    return difference(others, paid).flatMap((balance) => {
      const columns = { ...choice, balance, amount: choice.amount === balance ? undefined : choice.amount };
      const followed = follow(lines, { columns, decimal, signs: 'minus' }, isLatestFirst);
      return isMost(followed.up + followed.down, followed) ? { columns, followed } : [];
    });
  });
  // Some files also tell what there was before.
  const best = proven.find(({ followed }) => (followed.from === 'below') === isLatestFirst) ?? proven[0];
  if (!best) return choices[0] ?? named;
  const { columns, followed } = best;
  const isTurned = side === undefined && columns.debit !== undefined && isMost(followed.down, followed);
  return isTurned ? { ...columns, debit: columns.credit, credit: columns.debit } : columns;
}

/** What a card's bank writes when its owner has paid, and so beside money in. */
const THANKS = /\b(payment|pymt|pmt|autopay)\b.*\bthank ?you\b/i;

const maxOf = (amounts: readonly number[]) => amounts.reduce((most, amount) => Math.max(most, amount), 0);

/** What the amounts of a file say of their direction. */
export interface Direction {
  signs: Signs;
  isReversed: boolean;
  /** Whether that is known, or has to be asked. */
  isSure: boolean;
}

/** Whether a cell says that money came in. "Credit" may be the kind of a card, unless a balance went up. */
const saysIn = (text: string, goesUp: boolean) => (goesUp ? IN.test(text) : /^deposit$/i.test(text));

/** Whether a cell of any column calls its row a debit or a credit. A letter, or "Payment", only does so in a column for that. */
const saysSide = (text: string) => text.length > 1 && (OUT.test(text) || IN.test(text));

/** Adds up the signs of the amounts that are called debits, and of those that are called credits. */
function sumSigns(lines: readonly Line[], { columns, decimal }: Pick<Way, 'columns' | 'decimal'>) {
  const sums = { debits: 0, credits: 0 };
  for (const { cells } of lines) {
    const said = cells.map((cell) => cell.trim()).find(saysSide) ?? '';
    const side = sideOf(textAt(cells, columns.direction)) || sideOf(said);
    const sign = Math.sign(readCents(textAt(cells, columns.amount), decimal) ?? 0);
    if (side < 0) sums.debits += sign;
    if (side > 0) sums.credits += sign;
  }
  return sums;
}

/** How many more rows have to be money out than money in, unless a balance or a plus says which they are. */
const CLEARLY_MORE = 3;

/**
 * Finds which way money went. What a row says itself is sure. For the others, money goes out more often than it comes in, but
 * what comes in is more at once: wages, or what is paid for a card. And what the balance goes up by has come in, unless it is what
 * a card owes.
 */
export function findDirection(
  lines: readonly Line[],
  known: Omit<Way, 'signs'> & { areSidesGuessed: boolean; isLatestFirst: boolean },
): Direction {
  const { columns, decimal, outWord, isLatestFirst, areSidesGuessed } = known;
  const hasSides = columns.debit !== undefined || columns.credit !== undefined;
  const followBy = (signs: Signs) => follow(lines, { ...known, signs }, isLatestFirst);
  const texts = lines.map(({ cells }) => textAt(cells, columns.amount)).filter((text) => /[1-9]/.test(text));
  const marks = texts.flatMap((text) => readMark(text) ?? []);
  let signs: Signs = 'minus';
  let followed = followBy(signs);
  const hasMinus = texts.some((text) => (readCents(text, decimal) ?? 0) < 0);
  if (!hasSides && columns.direction === undefined && !hasMinus) {
    if (marks.length > 0 && marks.length < texts.length) signs = 'plus';
    // In a savings account, or on a card, one may only find what goes up.
    else if (followed.down > 0 && isMost(followed.up + followed.down, followed)) {
      signs = followed.from;
      followed = followBy(signs);
    }
  }
  const readMoney = createMoneyReader({ ...known, signs });
  let thanks = 0;
  const open = lines.flatMap((line) => {
    const money = readMoney(line);
    if (!money || money.isTold || money.cents === 0) return [];
    if (line.cells.some((cell) => THANKS.test(cell))) thanks += Math.sign(money.cents);
    return money.cents;
  });
  if (signs === 'plus' || open.length === 0) return { signs, isReversed: false, isSure: true };
  const areNamed = hasSides && !areSidesGuessed;
  // Where no amount has a sign, those of all others would be money in as well.
  if (thanks !== 0 && !areNamed && open.some((cents) => cents < 0))
    return { signs, isReversed: thanks < 0, isSure: true };
  if (hasMinus && !hasSides && outWord === undefined) {
    const { debits, credits } = sumSigns(lines, known);
    // If a debit has a minus, all signs mean what they say. On some cards, a credit has it.
    if (debits < 0 || (debits > 0 && credits < 0)) return { signs, isReversed: debits > 0, isSure: true };
  }

  const balance = isMost(followed.up, followed) ? 'up' : isMost(followed.down, followed) ? 'down' : undefined;
  const ins = open.filter((cents) => cents > 0);
  const outs = open.flatMap((cents) => (cents < 0 ? -cents : []));
  const areAllIn =
    outs.length === 0 && lines.every(({ cells }) => cells.some((cell) => saysIn(cell.trim(), balance === 'up')));
  if (areAllIn) return { signs, isReversed: false, isSure: true };
  const clearly = balance || marks.includes('plus') ? 1 : CLEARLY_MORE;
  const isUsual = (spent: readonly number[], received: readonly number[]) =>
    spent.length - received.length >= (received.length === 0 || maxOf(received) > maxOf(spent) ? 0 : clearly);
  // Where the balance goes the other way, either the amounts are reversed, or it is what is owed.
  const isReversed = balance === 'down' && !areNamed && !isUsual(outs, ins);
  const isSure =
    (areNamed && balance !== 'down') ||
    (outWord === undefined && (isReversed ? isUsual(ins, outs) : isUsual(outs, ins)));
  return { signs, isReversed, isSure };
}
