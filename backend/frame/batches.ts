import { chunk } from 'es-toolkit';
import type { DeleteResult } from 'kysely';

/** Everybody waits for a statement to end, so one that writes many rows is done for some hundred at a time. */
const ROWS_PER_STATEMENT = 500;

/** One that only sums them up keeps nobody waiting with so many. */
export const ROWS_PER_SUM = 5000;

export async function inBatches<Item>(
  items: readonly Item[],
  write: (batch: Item[]) => Promise<unknown>,
  size = ROWS_PER_STATEMENT,
) {
  for (const batch of chunk(items, size)) await write(batch);
}

/** Deletes some rows after the other until there are none left. */
export async function deleteInBatches(deleteSome: (max: number) => Promise<DeleteResult>) {
  while ((await deleteSome(ROWS_PER_STATEMENT)).numDeletedRows > 0n);
}
