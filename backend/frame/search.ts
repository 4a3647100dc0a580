import { sql, type SqlBool } from 'kysely';

/** The form in which names are compared: "  CAFÉ  Luna" and "Café Luna" are the same name. */
export const toNameKey = (name: string) => name.normalize('NFKC').trim().replace(/\s+/g, ' ').toLowerCase();

/** Whether a column holds the text, in which % and _ are plain characters. Only ASCII letters ignore case. */
export const containsText = (column: string, text: string) =>
  sql<SqlBool>`${sql.ref(column)} like ${`%${text.replace(/[\\%_]/g, '\\$&')}%`} escape '\\'`;

/** `in` for a list of any length: it travels as one parameter. */
export const isAmong = (column: string, values: readonly string[]) =>
  sql<SqlBool>`${sql.ref(column)} in (select value from json_each(${JSON.stringify(values)}))`;
