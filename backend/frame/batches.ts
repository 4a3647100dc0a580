import { chunk } from 'es-toolkit';
import type { DeleteResult } from 'kysely';

/** Everybody waits for a statement to end, so one that writes many rows is done for some hundred at a time. */
const ROWS_PER_STATEMENT = 500;

export async function inBatches<Item>(items: readonly Item[], write: (batch: Item[]) => Promise<unknown>) {
  for (const batch of chunk(items, ROWS_PER_STATEMENT)) await write(batch);
}

/** Deletes some rows after the other until there are none left. */
export async function deleteInBatches(deleteSome: (max: number) => Promise<DeleteResult>) {
  while ((await deleteSome(ROWS_PER_STATEMENT)).numDeletedRows > 0n);
}
