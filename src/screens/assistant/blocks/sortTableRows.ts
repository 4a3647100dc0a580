import { DateTime } from 'luxon';
import type { TableCell } from './blockDefinitions';

export type SortDirection = 'asc' | 'desc';

const ISO_DATE = /^\s*\d{4}-\d{2}/;
const MONTH = /^[A-Z][a-z]+ \d{4}$/;
const SIGNS = /[$,%+−-]/g;
const NUMBER = /^\s*(\d+\.?\d*|\.\d+)/;
const MINUS_BEFORE_FIRST_DIGIT = /^[^\d−-]*[−-]/;

/** The number that a cell shows: "-$1,200.50" is -1200.5, and "Mar 2025" a point in time. */
function readCellNumber(text: string): number | undefined {
  // These sort well as they are, and their hyphens are no signs.
  if (ISO_DATE.test(text)) return undefined;
  if (MONTH.test(text)) {
    const month = [DateTime.fromFormat(text, 'MMM yyyy'), DateTime.fromFormat(text, 'MMMM yyyy')].find(
      ({ isValid }) => isValid,
    );
    if (month) return month.toMillis();
  }
  const digits = NUMBER.exec(text.replace(SIGNS, ''))?.[1];
  if (digits === undefined) return undefined;
  return MINUS_BEFORE_FIRST_DIGIT.test(text) ? -Number(digits) : Number(digits);
}

/** Rows ordered by the texts of one column. Those that compare equal keep their order. */
export function sortTableRows(rows: readonly TableCell[][], column: number, direction: SortDirection) {
  const keyed = rows.map((row) => {
    const text = row[column]?.value ?? '';
    return { row, text, number: readCellNumber(text) };
  });
  const sign = direction === 'asc' ? 1 : -1;
  return keyed
    .sort((a, b) => {
      const areNumbers = a.number !== undefined && b.number !== undefined;
      return sign * (areNumbers ? a.number! - b.number! : a.text.localeCompare(b.text));
    })
    .map(({ row }) => row);
}
