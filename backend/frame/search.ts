import { sql, type SqlBool } from 'kysely';
import { straightenApostrophes, toPlainText, toSearchKey } from '../../common/rules/names.ts';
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

/**
 * Whether a column of names holds the text, whatever its case, accents and apostrophes. It takes too long for each
 * transaction.
 */
export function containsName(column: string, text: string) {
  refuseLong(text);
  // Of an apostrophe alone, nothing would be left to look for.
  return sql<SqlBool>`instr(toSearchKey(${sql.ref(column)}), ${toSearchKey(text) || text}) > 0`;
}

/** The same for a column of longer texts, such as notes. One in plain English is read at once, without its search key. */
export function containsWords(column: string, text: string) {
  const words = sql.ref(column);
  const plain = toPlainText(text) || text;
  return sql<SqlBool>`case when octet_length(${words}) > length(${words}) then ${containsName(column, text)}
    else instr(replace(lower(${words}), '''', ''), lower(${plain})) > 0 end`;
}

/** `in` for a list of any length: it travels as one parameter. */
export const isAmong = (column: string, values: readonly (string | { id: string })[]) => {
  const texts = values.map((value) => (typeof value === 'string' ? value : value.id));
  return sql<SqlBool>`${sql.ref(column)} in (select value from json_each(${JSON.stringify(texts)}))`;
};
