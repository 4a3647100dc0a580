import { AsyncLocalStorage } from 'node:async_hooks';
import { tookTooLong } from './refusal.ts';
import type { Db } from './tables.ts';

/** Waiting for the connection counts, and so does what a request waits for while it holds it. */
const MAX_TRANSACTION_MS = 10_000;

const current = new AsyncLocalStorage<{ isOpen: boolean } | undefined>();

function requireNoTransaction() {
  if (current.getStore()?.isOpen) {
    throw new Error("A request's transaction holds the only connection: use the request's own db");
  }
}

/** Turns what would wait for itself for ever, the use of this database inside a transaction, into an error. */
export function guardConnection(database: Db): Db {
  return database.withPlugin({
    transformQuery({ node }) {
      requireNoTransaction();
      return node;
    },
    transformResult: ({ result }) => Promise.resolve(result),
  });
}

/** Starts work that a transaction leads to but doesn't contain. */
export const outsideTransaction = <T>(work: () => T) => current.run(undefined, work);

/**
 * Runs work as one transaction: on disk when this resolves, undone when it rejects. Everybody waits for it meanwhile,
 * so it is ended when it takes too long; what it still tries to write after that fails.
 */
export async function inTransaction<T>(database: Db, work: (db: Db) => T | Promise<T>) {
  requireNoTransaction();
  const transaction = { isOpen: true };
  const deadline = Promise.withResolvers<never>();
  const timer = setTimeout(() => {
    console.error('A transaction was undone after ten seconds. What is slow belongs outside it, or into a job.');
    deadline.reject(tookTooLong());
  }, MAX_TRANSACTION_MS);
  const done = database
    .withoutPlugins()
    .transaction()
    .execute((db) => {
      // Its turn may come when its caller has been sent away.
      if (!transaction.isOpen) throw tookTooLong();
      return Promise.race([current.run(transaction, () => work(db)), deadline.promise]);
    });
  try {
    return await Promise.race([done, deadline.promise]);
  } finally {
    transaction.isOpen = false;
    clearTimeout(timer);
  }
}
