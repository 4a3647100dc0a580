import { chunk } from 'es-toolkit';
import { sql, type SelectQueryBuilder, type SqlBool } from 'kysely';
import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import type { Tables } from '../frame/tables.ts';

/** Everybody else in the household waits while one step writes. */
const ROWS_PER_STEP = 100;
const ROWS_PER_PAGE = 2000;

type Rows = SelectQueryBuilder<Tables, 'fileImportRow', object>;

/** Reads a long list page by page, each in a transaction of its own. */
export async function readAll<Item>(
  transact: Transact<JobScope>,
  readAfter: (scope: Scope, limit: number, last?: Item) => Promise<Item[]>,
) {
  const items: Item[] = [];
  for (;;) {
    const page = await transact((scope) => readAfter(scope, ROWS_PER_PAGE, items.at(-1)));
    for (const item of page) items.push(item);
    if (page.length < ROWS_PER_PAGE) return items;
  }
}

export const isAmongLines = (lines: readonly number[]) =>
  sql<SqlBool>`line in (select value from json_each(${JSON.stringify(lines)}))`;

/** The rows of a file that bring something, before it has come and afterwards. */
export const selectNew = ({ db }: Scope, importId: string) =>
  db
    .selectFrom('fileImportRow')
    .where('importId', '=', importId)
    .where('knownId', 'is', null)
    .where('problem', 'is', null);

/**
 * Goes through the rows of a file, the latest day first, in steps that let others write in between. Each is done as a whole.
 * After a restart, `select` finds those that are left.
 */
export async function inSteps(
  transact: Transact<JobScope>,
  select: (scope: Scope) => Rows,
  work: (scope: JobScope, lines: number[]) => Promise<unknown>,
) {
  const rows = await readAll(transact, (scope, limit, last?: { line: number; date: string }) =>
    select(scope)
      .select(['line', 'date'])
      .where('line', '>', last?.line ?? 0)
      .orderBy('line')
      .limit(limit)
      .execute(),
  );
  rows.sort((one, other) => (one.date < other.date ? 1 : one.date > other.date ? -1 : one.line - other.line));
  for (const step of chunk(rows, ROWS_PER_STEP)) {
    await transact((scope) =>
      work(
        scope,
        step.map(({ line }) => line),
      ),
    );
  }
}
