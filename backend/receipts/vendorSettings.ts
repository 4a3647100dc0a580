/*
 * Reads and stores what a household wants done with its receipts, and translates between the
 * stored columns and the schema's names. Reading never writes: without a row, it gives defaults
 * whose dates are null, and `configuredByUser` is derived from that.
 */
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type { UpdateRetailVendorSettingsInput } from '../generated/resolvers.ts';

/** What the household wants done with a transaction that has its receipt: nothing, unless told otherwise. */
export async function readSettings({ db }: Scope) {
  const settings = await db.selectFrom('receiptSettings').selectAll().executeTakeFirst();
  return settings ?? { splitsTransactions: false, addsNotes: false, createdAt: null, updatedAt: null };
}

/** The settings as the schema's `RetailVendorSettings`. They hold for every receipt, however it came. */
export async function toVendorSettings(scope: Scope) {
  const { splitsTransactions, addsNotes, createdAt, updatedAt } = await readSettings(scope);
  return {
    id: scope.householdId,
    vendor: 'user_import',
    shouldCategorizeAndSplitTransactions: splitsTransactions,
    shouldUpdateTransactionsNotes: addsNotes,
    configuredByUser: createdAt !== null,
    createdAt,
    updatedAt,
    merchant: null,
    ordersPerSyncLimit: null,
    updateTransactionsAfterDate: null,
  };
}

/**
 * An absent or null choice keeps what held before, while false is stored as a choice of its own.
 */
export async function updateVendorSettings(scope: Scope, input: UpdateRetailVendorSettingsInput) {
  if (input.vendor !== 'user_import') throw new Refusal('Only receipts have settings here.', { field: 'vendor' });
  if (input.merchantName || input.shouldUpdatePastTransactions) {
    throw new Refusal('These settings are for receipts that are yet to be matched.');
  }
  const now = scope.now().toISOString();
  const before = await readSettings(scope);
  const values = {
    splitsTransactions: input.shouldCategorizeAndSplitTransactions ?? before.splitsTransactions,
    addsNotes: input.shouldUpdateTransactionsNotes ?? before.addsNotes,
    updatedAt: now,
  };
  // The first change inserts a row and later ones update it. `values` leaves out `createdAt`, so
  // an update keeps the date of the first change.
  await scope.db
    .insertInto('receiptSettings')
    .values({ ...values, createdAt: now })
    .onConflict((conflict) => conflict.column('householdId').doUpdateSet(values))
    .execute();
  // Read back, as `createdAt` may be older than `now`.
  return toVendorSettings(scope);
}
