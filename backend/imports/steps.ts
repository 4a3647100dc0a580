import { sql, type SelectQueryBuilder, type SqlBool } from 'kysely';
import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import type { Tables } from '../frame/tables.ts';

/** How many rows one step writes, while everybody else in the household waits. */
const ROWS_PER_STEP = 100;
/** How many rows are read at a time, since each may lie on a page of the database that nobody has read for long. */
const ROWS_PER_PAGE = 500;

type Rows = SelectQueryBuilder<Tables, 'fileImportRow', object>;

/** Reads a long list page by page, each in a transaction of its own. */
export async function readAll<Item>(
  transact: Transact<Scope>,
  readAfter: (scope: Scope, limit: number, last?: Item) => Promise<Item[]>,
) {
  const items: Item[] = [];
  for (;;) {
    const page = await transact((scope) => readAfter(scope, ROWS_PER_PAGE, items.at(-1)));
    for (const item of page) items.push(item);
    if (page.length < ROWS_PER_PAGE) return items;
  }
}

/** Selects a page of the rows that could be read, new or not, with all that the file says. */
export const selectEntries = ({ db }: Scope, importId: string, limit: number, last?: { line: number }) =>
  db
    .selectFrom('fileImportRow')
    .select(['line', (eb) => eb.ref('entry').$notNull().as('entry')])
    .where('importId', '=', importId)
    .where('line', '>', last?.line ?? 0)
    .where('entry', 'is not', null)
    .orderBy('line')
    .limit(limit);

export const isAmongLines = (lines: readonly number[]) =>
  sql<SqlBool>`line in (select value from json_each(${JSON.stringify(lines)}))`;

/** Selects the new rows of a file, before their transactions are there and afterwards. */
export const selectNew = ({ db }: Scope, importId: string) =>
  db
    .selectFrom('fileImportRow')
    .where('importId', '=', importId)
    .where('knownId', 'is', null)
    .where('problem', 'is', null);

/**
 * Goes through the rows of a file in steps that let others write in between. Each is done as a whole. After a restart,
 * `select` finds those that are left.
 */
export async function inSteps(
  transact: Transact<JobScope>,
  select: (scope: Scope) => Rows,
  work: (scope: JobScope, lines: number[]) => Promise<unknown>,
) {
  let last: number | undefined = 0;
  while (last !== undefined) {
    const after: number = last;
    last = await transact(async (scope) => {
      const rows = await select(scope)
        .select('line')
        .where('line', '>', after)
        .orderBy('line')
        .limit(ROWS_PER_STEP)
        .execute();
      const lines = rows.map(({ line }) => line);
      if (lines.length > 0) await work(scope, lines);
      return lines.at(-1);
    });
  }
}
