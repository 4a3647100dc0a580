import { sql, type SqlBool } from 'kysely';
import { straightenApostrophes, toSearchKey } from '../../common/rules/names.ts';
import { Refusal } from './refusal.ts';

export const MAX_SEARCH_LENGTH = 1000;

export const tooLongSearch = () => new Refusal('This search is too long.');

function refuseLong(text: string) {
  if (text.length > MAX_SEARCH_LENGTH) throw tooLongSearch();
}

/**
 * Whether a column holds the text, with either apostrophe. Only ASCII letters ignore case. `like` would take hours for a
 * long text that nearly matches at each place of a long note.
 */
export function containsText(column: string, text: string) {
  refuseLong(text);
  const part = straightenApostrophes(text);
  // Only a search for one pays for reading the column so.
  const whole = part.includes("'") ? sql`replace(${sql.ref(column)}, '’', '''')` : sql.ref(column);
  return sql<SqlBool>`instr(lower(${whole}), lower(${part})) > 0`;
}

/** Whether a column of names holds the text, whatever its case and accents. It takes too long for each transaction. */
export function containsName(column: string, text: string) {
  refuseLong(text);
  return sql<SqlBool>`instr(toSearchKey(${sql.ref(column)}), ${toSearchKey(text)}) > 0`;
}

/** `in` for a list of any length: it travels as one parameter. */
export const isAmong = (column: string, values: readonly (string | { id: string })[]) => {
  const texts = values.map((value) => (typeof value === 'string' ? value : value.id));
  return sql<SqlBool>`${sql.ref(column)} in (select value from json_each(${JSON.stringify(texts)}))`;
};
