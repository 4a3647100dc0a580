import { MAX_BULK_UPLOAD_COUNT } from '../../common/rules/limits.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { toPage } from '../frame/input.ts';
import { defineListLoader, defineLoader, defineRowLoader } from '../frame/loaders.ts';
import { defineJob } from '../frame/jobs.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type { QueryRetailSyncsWithTotalArgs, RetailSyncVendor } from '../generated/resolvers.ts';
import { deleteImage } from '../images/images.ts';
import { loadTransaction } from '../transactions/transactions.ts';
import type { Updateable } from 'kysely';

export type Receipt = Row<'receipt'>;

const DEFAULT_PAGE_SIZE = 25;

export const loadReceipt = defineRowLoader(({ db }, ids) =>
  db.selectFrom('receipt').selectAll().where('id', 'in', ids).execute(),
);

export const requireReceipt = async (scope: Scope, id: string | null | undefined) =>
  found(await loadReceipt(scope, id), 'receipt');

export const loadItems = defineListLoader(
  ({ db }, receiptIds) =>
    db.selectFrom('receiptItem').selectAll().where('receiptId', 'in', receiptIds).orderBy('position').execute(),
  (item) => item.receiptId,
);

/** Those that wait although the purchase has its receipt: somebody took two pictures, or one of the card's slip. */
export const loadIsCopy = defineLoader(async ({ db }, ids) => {
  const rows = await db
    .selectFrom('receipt')
    .innerJoin('receipt as matched', (join) =>
      join
        .onRef('matched.totalCents', '=', 'receipt.totalCents')
        .onRef('matched.date', '=', 'receipt.date')
        .onRef('matched.merchantName', '=', 'receipt.merchantName')
        .on('matched.transactionId', 'is not', null),
    )
    .select('receipt.id')
    .where('receipt.id', 'in', ids)
    .where('receipt.status', '=', 'pending_matches')
    .execute();
  return new Map(rows.map(({ id }) => [id, true]));
});

/** Whether a total was read. Until then there is nothing to show or to correct. */
export const hasOrder = ({ totalCents }: Receipt) => totalCents !== null;

/** Saves changes and gives the receipt as it is now. */
export async function changeReceipt({ db, now }: Scope, id: string, changes: Updateable<Tables['receipt']>) {
  return db
    .updateTable('receipt')
    .set({ ...changes, updatedAt: now().toISOString() })
    .where('id', '=', id)
    .returningAll()
    .executeTakeFirstOrThrow();
}

/** A new receipt is without a match too while it is read, and when that fails: it would seem lost otherwise. */
const WITHOUT_MATCH = ['in_progress', 'failed', 'pending_matches'] as const;

/** The newest first, without those that nobody has started. */
export async function listReceipts({ db }: Scope, { filters, ...wanted }: QueryRetailSyncsWithTotalArgs) {
  const { size, start } = toPage(wanted, DEFAULT_PAGE_SIZE);
  const vendors = filters?.vendors ?? (filters?.vendor ? [filters.vendor] : undefined);
  const matching = db
    .selectFrom('receipt')
    .where('status', '!=', 'pending')
    .$if(Boolean(vendors?.length), (query) => query.where(isAmong('vendor', vendors ?? [])))
    .$if(Boolean(filters?.status), (query) =>
      query.where(
        'status',
        'in',
        filters?.status === 'pending_matches' ? WITHOUT_MATCH : [filters?.status ?? 'pending'],
      ),
    );
  const results = await matching
    .selectAll()
    .orderBy('createdAt', 'desc')
    .orderBy('id', 'desc')
    .limit(size)
    .offset(start)
    .execute();
  const { count } = await matching.select((eb) => eb.fn.countAll<number>().as('count')).executeTakeFirstOrThrow();
  return { results, totalCount: count };
}

/** Makes jobs for receipts whose pictures are yet to come. */
export async function createReceipts({ db, now }: Scope, count: number, vendor: RetailSyncVendor = 'user_import') {
  if (vendor !== 'user_import') throw new Refusal('Only receipts of your own can be added here.');
  if (!(count >= 1 && count <= MAX_BULK_UPLOAD_COUNT)) {
    throw new Refusal(`Please add from 1 to ${MAX_BULK_UPLOAD_COUNT} receipts at a time.`);
  }
  const createdAt = now().toISOString();
  return db
    .insertInto('receipt')
    .values(Array.from({ length: count }, () => ({ id: newId(), vendor, createdAt, updatedAt: createdAt })))
    .returningAll()
    .execute();
}

async function remove(scope: Scope, { id, pictureId, thumbnailId }: Receipt) {
  await scope.db.deleteFrom('receipt').where('id', '=', id).execute();
  await deleteImage(scope, pictureId);
  await deleteImage(scope, thumbnailId);
}

export async function deleteReceipt(scope: Scope, id: string) {
  const receipt = await requireReceipt(scope, id);
  if (await loadTransaction(scope, receipt.transactionId)) {
    throw new Refusal("This receipt belongs to a transaction, so it can't be deleted.");
  }
  await remove(scope, receipt);
}

/** Removes what an upload that broke off has left behind. */
export const forgetUnstarted = defineJob({
  name: 'receipts.forgetUnstarted',
  everyMs: HOUR_MS,
  run: ({ transact }) =>
    transact(async (scope) => {
      const unstarted = await scope.db
        .selectFrom('receipt')
        .selectAll()
        .where('status', '=', 'pending')
        .where('createdAt', '<', stampAfter(scope.now(), -DAY_MS))
        .execute();
      for (const receipt of unstarted) await remove(scope, receipt);
    }),
});
