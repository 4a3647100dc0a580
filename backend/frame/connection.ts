import { AsyncLocalStorage } from 'node:async_hooks';
import { SelectQueryNode } from 'kysely';
import { createDb } from './createDb.ts';
import { createPool, type Pool } from './pool.ts';
import { tookTooLong } from './refusal.ts';
import { isReadOnlyError, type Sqlite } from './sqlite.ts';
import type { Db } from './tables.ts';
import { createLane, inTurn } from './turns.ts';

/** Waiting for a connection counts, and so does what a request waits for while it holds one. */
const MAX_TRANSACTION_MS = 10_000;
/** For a slow machine that is still at work, such as on a change to a whole history. */
const MAX_WORKING_MS = 30_000;
const MAX_READERS = 8;

interface TransactionOptions {
  /** Whose it is: nobody has to wait for all that another household wants. */
  householdId?: string;
  /** Sees the database as it is now, and nobody waits for it. Should it come to write, it begins anew as one that may. */
  isReading?: boolean;
  maxMs?: number;
}

/** Runs work as one transaction: on disk when this resolves, undone when it rejects or takes too long. */
export type InTransaction = <T>(work: (db: Db) => T | Promise<T>, options?: TransactionOptions) => Promise<T>;

const current = new AsyncLocalStorage<{ isOpen: boolean } | undefined>();

function requireNoTransaction() {
  if (current.getStore()?.isOpen) {
    throw new Error("A request's transaction holds the only connection that writes: use the request's own db");
  }
}

/** Starts work that a transaction leads to but doesn't contain. */
export const outsideTransaction = <T>(work: () => T) => current.run(undefined, work);

/** Ends a transaction that was only expected to read. */
class NeedsWriting extends Error {}

async function attempt<T>(pool: Pool<Sqlite>, work: (db: Db) => T | Promise<T>, options: TransactionOptions) {
  const { householdId, maxMs = MAX_TRANSACTION_MS } = options;
  const transaction = { isOpen: true };
  const lane = createLane();
  const interruption = Promise.withResolvers<never>();
  const endLate = () => {
    console.error('A transaction was undone because it took too long. What is slow belongs outside it, or into a job.');
    interruption.reject(tookTooLong());
  };
  let timer = setTimeout(() => {
    const isWorking = performance.now() - lane.lastUsedAt < maxMs / 2;
    if (isWorking) timer = setTimeout(endLate, MAX_WORKING_MS - maxMs);
    else endLate();
  }, maxMs);

  const openDb = (sqlite: Sqlite) =>
    createDb(async (query) => {
      try {
        return await inTurn(lane, () => {
          if (!transaction.isOpen) throw new Error('The transaction has ended');
          return sqlite.run(query);
        });
      } catch (error) {
        if (isReadOnlyError(error)) {
          transaction.isOpen = false;
          interruption.reject(new NeedsWriting());
        }
        if (transaction.isOpen) throw error;
        // Nobody waits for this work any more. It is forgotten where it stands, so that it tells of no further errors.
        return new Promise(() => {});
      }
    });

  async function runAll() {
    const sqlite = await pool.take(householdId);
    const run = (sql: string) => sqlite.run({ sql, parameters: [] });
    try {
      // Its turn may come when its caller has been sent away.
      if (!transaction.isOpen) throw tookTooLong();
      run('begin');
      const result = await Promise.race([current.run(transaction, () => work(openDb(sqlite))), interruption.promise]);
      run('commit');
      return result;
    } finally {
      transaction.isOpen = false;
      if (sqlite.isInTransaction()) run('rollback');
      pool.release(sqlite);
    }
  }

  try {
    return await Promise.race([runAll(), interruption.promise]);
  } finally {
    transaction.isOpen = false;
    clearTimeout(timer);
  }
}

/** One connection writes, and as many as are needed read beside it. */
export function connect(writer: Sqlite, openReader: () => Sqlite) {
  const writers = createPool(() => writer, 1);
  const readers = createPool(openReader, MAX_READERS);

  const inTransaction: InTransaction = async (work, options = {}) => {
    requireNoTransaction();
    try {
      if (options.isReading) return await attempt(readers, work, options);
    } catch (error) {
      if (!(error instanceof NeedsWriting)) throw error;
    }
    return attempt(writers, work, options);
  };

  /** For use outside of transactions: each query stands for itself. To read, nobody waits for a write to end. */
  const database = createDb(async (query) => {
    requireNoTransaction();
    const pool = writers.isBusy() && SelectQueryNode.is(query.query) ? readers : writers;
    const sqlite = await pool.take();
    try {
      return await inTurn(createLane(), () => sqlite.run(query));
    } finally {
      pool.release(sqlite);
    }
  });

  return {
    database,
    inTransaction,
    async untilWritten() {
      writers.release(await writers.take());
    },
    close() {
      for (const sqlite of [...readers.list(), writer]) sqlite.close();
    },
  };
}
