import Papa from 'papaparse';

/** What a spreadsheet would run, and what already has the sign that keeps it from that. */
const FORMULA = /^'*[=+\-@\t\r]/;

/** A text that no spreadsheet takes for a formula. `restoreText` gives it back as it was. */
export const protectText = (text: string) => (FORMULA.test(text) ? `'${text}` : text);

export const restoreText = (cell: string) => (cell.startsWith("'") && FORMULA.test(cell) ? cell.slice(1) : cell);

/** Several names in one cell. A name may hold a comma itself. */
export const joinNames = (names: readonly string[]) => Papa.unparse([names], { delimiter: ',' });

/** The names in a cell of another app's file, which may part them by other signs. */
export const splitOthersNames = (cell: string) =>
  cell
    .split(/[,;|]/)
    .map((name) => name.trim().replace(/^["#]|"$/g, ''))
    .filter(Boolean);

export function splitNames(cell: string) {
  const names = cell.includes('"') ? Papa.parse<string[]>(cell, { delimiter: ',' }).data[0] : cell.split(',');
  return (names ?? []).map((name) => name.trim()).filter(Boolean);
}

/** Signs at which a spreadsheet may begin another cell, and so a formula. */
const OTHER_DELIMITER = /[;\t]/;

/** Rows of a CSV file. */
export const writeRows = (rows: string[][]) =>
  rows.length > 0
    ? `${Papa.unparse(rows, { newline: '\r\n', quotes: (cell) => OTHER_DELIMITER.test(String(cell)) })}\r\n`
    : '';
