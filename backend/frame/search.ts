import { sql, type SqlBool } from 'kysely';
import { Refusal } from './refusal.ts';

export const MAX_SEARCH_LENGTH = 1000;

export const tooLongSearch = () => new Refusal('This search is too long.');

/**
 * Whether a column holds the text. Only ASCII letters ignore case. `like` would take hours for a long text that nearly matches
 * at each place of a long note.
 */
export function containsText(column: string, text: string) {
  if (text.length > MAX_SEARCH_LENGTH) throw tooLongSearch();
  return sql<SqlBool>`instr(lower(${sql.ref(column)}), lower(${text})) > 0`;
}

/** `in` for a list of any length: it travels as one parameter. */
export const isAmong = (column: string, values: readonly (string | { id: string })[]) => {
  const texts = values.map((value) => (typeof value === 'string' ? value : value.id));
  return sql<SqlBool>`${sql.ref(column)} in (select value from json_each(${JSON.stringify(texts)}))`;
};
