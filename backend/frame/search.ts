import { sql, type SqlBool } from 'kysely';
import { Refusal } from './refusal.ts';

/** SQLite looks for patterns of up to 50,000 bytes. */
const MAX_SEARCH_LENGTH = 10_000;

/** The form in which names are compared: "  CAFÉ  Luna" and "Café Luna" are the same name. */
export const toNameKey = (name: string) => name.normalize('NFKC').trim().replace(/\s+/g, ' ').toLowerCase();

/** Whether a column holds the text, in which % and _ are plain characters. Only ASCII letters ignore case. */
export function containsText(column: string, text: string) {
  if (text.length > MAX_SEARCH_LENGTH) throw new Refusal('This search is too long.');
  return sql<SqlBool>`${sql.ref(column)} like ${`%${text.replace(/[\\%_]/g, '\\$&')}%`} escape '\\'`;
}

/** `in` for a list of any length: it travels as one parameter. */
export const isAmong = (column: string, values: readonly string[]) =>
  sql<SqlBool>`${sql.ref(column)} in (select value from json_each(${JSON.stringify(values)}))`;
