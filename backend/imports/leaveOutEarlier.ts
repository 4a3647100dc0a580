import type { Scope } from '../frame/context.ts';
import { keepWithoutFile } from '../transactions/arrivals.ts';
import { findKnown } from '../transactions/known.ts';
import type { BankEntry } from '../transactions/sync.ts';
import { noteToldByOthers } from './imports.ts';

/**
 * Leaves out the duplicates among a bank's entries, which files had brought before. Those transactions are the bank's
 * from now on: they stay when the file is taken back, and no later purchase is taken for them.
 */
export async function leaveOutEarlier(scope: Scope, accountId: string, entries: readonly BankEntry[]) {
  const { db } = scope;
  const brought = await db
    .selectFrom('transaction')
    .innerJoin('fileImport', 'fileImport.id', 'arrivalId')
    .select(['transaction.id', 'date', 'cents', 'statement'])
    .where('accountId', '=', accountId)
    .where('arrivalId', '!=', '')
    .where('parentId', 'is', null)
    .execute();
  if (brought.length === 0) return entries;
  const found = await findKnown(
    entries.map(({ date, bookedOn = date, cents, statement: words }, index) => ({
      id: String(index),
      date: bookedOn,
      cents,
      words,
    })),
    brought.map(({ statement, ...row }) => ({ ...row, words: statement ?? undefined })),
  );
  const ids = [...found.values()];
  await keepWithoutFile(scope, ids);
  await noteToldByOthers(scope, ids);
  return entries.filter((_, index) => !found.has(String(index)));
}
