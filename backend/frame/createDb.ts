import { Kysely, SqliteAdapter, SqliteIntrospector, SqliteQueryCompiler, type CompiledQuery } from 'kysely';
import type { Answer } from './sqlite.ts';
import type { Db, Tables } from './tables.ts';

/** Kysely has queries that share a connection wake each other whenever one is done. Ours wait for their turn by themselves. */
class Adapter extends SqliteAdapter {
  override get supportsMultipleConnections() {
    return true;
  }
}

/** A query builder whose queries go where the caller sends them. */
export function createDb(execute: (query: CompiledQuery) => Promise<Answer>): Db {
  const connection = {
    executeQuery: execute as <Row>(query: CompiledQuery) => Promise<Answer<Row>>,
    streamQuery() {
      throw new Error('Answers are read as a whole');
    },
  };
  const refuse = () => Promise.reject(new Error('Transactions begin with inTransaction'));
  const doNothing = () => Promise.resolve();
  const driver = {
    init: doNothing,
    acquireConnection: () => Promise.resolve(connection),
    releaseConnection: doNothing,
    beginTransaction: refuse,
    commitTransaction: refuse,
    rollbackTransaction: refuse,
    destroy: doNothing,
  };
  return new Kysely<Tables>({
    dialect: {
      createAdapter: () => new Adapter(),
      createDriver: () => driver,
      createIntrospector: (db) => new SqliteIntrospector(db),
      createQueryCompiler: () => new SqliteQueryCompiler(),
    },
  });
}
