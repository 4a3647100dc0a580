import { DatabaseSync, type SQLInputValue, type SQLOutputValue, type StatementSync } from 'node:sqlite';
import type { CompiledQuery, QueryResult } from 'kysely';
import { toSearchKey } from '../../common/rules/names.ts';
import { createUndoLog } from './undo.ts';

const MAX_PREPARED_STATEMENTS = 500;

/** SQLite has neither booleans nor JSON: a column declared with one of these types is converted as it is read. */
const READERS: Record<string, (value: unknown) => unknown> = {
  boolean: (value) => value !== 0,
  json_text: (value): unknown => JSON.parse(String(value)),
};

const toParameters = (values: readonly unknown[]) =>
  values.map((value) => (typeof value === 'boolean' ? Number(value) : value)) as SQLInputValue[];

export type Answer<Row = unknown> = QueryResult<Row>;
type Run = (values: readonly unknown[]) => Answer;

function prepare(statement: StatementSync): Run {
  const columns = statement.columns();
  if (columns.length === 0) {
    return (values) => {
      const { changes, lastInsertRowid } = statement.run(...toParameters(values));
      return { insertId: BigInt(lastInsertRowid), numAffectedRows: BigInt(changes), rows: [] };
    };
  }
  const converted = columns.flatMap(({ name, type }) => {
    const read = READERS[type?.toLowerCase() ?? ''];
    return read ? [{ name, read }] : [];
  });
  return (values) => {
    const rows: Record<string, unknown>[] = statement.all(...toParameters(values));
    for (const { name, read } of converted) {
      for (const row of rows) if (row[name] !== null) row[name] = read(row[name]);
    }
    return { rows };
  };
}

/** One connection to the database file, which runs the queries that Kysely writes. */
export interface Sqlite {
  run: (query: Pick<CompiledQuery, 'sql' | 'parameters'>) => Answer;
  isInTransaction: () => boolean;
  undoLog: ReturnType<typeof createUndoLog>;
  close: () => void;
}

/** What SQLite calls for `text regexp pattern`, in any case. A query compares thousands of texts with the same pattern. */
function createMatcher() {
  let last = { source: '', pattern: /^/ };
  return (source: SQLOutputValue, text: SQLOutputValue) => {
    if (source !== last.source) last = { source: String(source), pattern: new RegExp(String(source), 'i') };
    return Number(last.pattern.test(String(text)));
  };
}

export function adapt(sqlite: DatabaseSync): Sqlite {
  sqlite.function('regexp', { deterministic: true }, createMatcher());
  sqlite.function('toSearchKey', { deterministic: true }, (name) => toSearchKey(String(name)));
  const prepared = new Map<string, Run>();
  return {
    run({ sql, parameters }) {
      if (prepared.size >= MAX_PREPARED_STATEMENTS) prepared.clear();
      const run = prepared.get(sql) ?? prepare(sqlite.prepare(sql));
      prepared.set(sql, run);
      return run(parameters);
    },
    isInTransaction: () => sqlite.isTransaction,
    undoLog: createUndoLog(sqlite),
    close: () => sqlite.close(),
  };
}

/** SQLite's code for a write over a connection that only reads. */
export const isReadOnlyError = (error: unknown) => (error as { errcode?: number }).errcode === 8;
