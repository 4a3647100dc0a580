import type { Insertable } from 'kysely';
import type { Db, Tables } from './tables.ts';

const ROWS_PER_STATEMENT = 250;

/** Inserts any number of rows, none included: SQLite limits the parameters of one statement. */
export async function insertMany<Table extends keyof Tables>(
  db: Db,
  table: Table,
  rows: readonly Insertable<Tables[Table]>[],
) {
  for (let start = 0; start < rows.length; start += ROWS_PER_STATEMENT) {
    await db
      .insertInto(table)
      .values(rows.slice(start, start + ROWS_PER_STATEMENT))
      .execute();
  }
}
