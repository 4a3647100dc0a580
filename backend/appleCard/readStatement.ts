import { mapValues } from 'es-toolkit';
import { createReader, type Entry } from '../../common/rules/statements/reading.ts';
import { BrokenFile, decodeText, readLines } from '../../common/rules/statements/table.ts';
import { Refusal } from '../frame/refusal.ts';

const MAX_ROWS = 5000;

const HEADINGS = {
  date: 'Transaction Date',
  statement: 'Description',
  merchant: 'Merchant',
  amount: 'Amount (USD)',
  category: 'Category',
  method: 'Type',
  inBalanceFrom: 'Clearing Date',
};
/** Earlier statements have fewer columns. */
const REQUIRED = ['date', 'statement', 'merchant', 'amount'] as const;

function readAll(content: Buffer) {
  try {
    return [...readLines(decodeText(content), ',')].flat();
  } catch (error) {
    if (error instanceof BrokenFile) return [];
    throw error;
  }
}

/** Reads every row or none. All such files are written alike, so there is nothing to recognise. */
export function readStatement(content: Buffer, thisYear: number): Entry[] {
  const [head, ...lines] = readAll(content);
  const places = mapValues(HEADINGS, (heading) => head?.cells.findIndex((cell) => cell.trim() === heading) ?? -1);
  const read = createReader(
    {
      columns: mapValues(places, (place) => (place < 0 ? undefined : place)),
      ...{ delimiter: ',', headingLine: 1, dayOrder: 'mdy', decimal: '.', signs: 'minus', isReversed: true },
      ...{ areSidesGuessed: false, headingCurrencies: [], takesForeign: true, isOwn: false },
    },
    thisYear,
  );
  const entries = lines.slice(0, MAX_ROWS + 1).map(read);
  const isWhole = REQUIRED.every((field) => places[field] >= 0) && entries.length > 0 && entries.length <= MAX_ROWS;
  const readable = entries.flatMap((entry) => ('reason' in entry ? [] : entry));
  if (!isWhole || readable.length < entries.length) {
    throw new Refusal("This isn't a statement that the Wallet app exported.");
  }
  return readable;
}
