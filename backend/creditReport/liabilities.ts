import { requireAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { defineLoader, defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';

/** Those whose bills their member lets the household follow. */
const selectLiabilities = ({ db }: Scope) =>
  db
    .selectFrom('liability')
    .innerJoin('creditReportLink', 'creditReportLink.id', 'liability.linkId')
    .where('isBillSyncTrackingEnabled', '=', true)
    .selectAll('liability')
    .orderBy('liability.id');

/** A card of a credit report as the schema's `CreditReportLiabilityAccount`. */
export const listLiabilities = (scope: Scope) => selectLiabilities(scope).execute();

export type Liability = Awaited<ReturnType<typeof listLiabilities>>[number];

export const loadLiability = defineRowLoader((scope, ids) =>
  selectLiabilities(scope).where('liability.id', 'in', ids).execute(),
);

export const loadLiabilityOfAccount = defineLoader(async (scope, accountIds) => {
  const rows = await selectLiabilities(scope).where('accountId', 'in', accountIds).execute();
  return new Map(rows.map((row) => [row.accountId ?? '', row]));
});

/** Says which account a liability is; null for none. */
export async function linkToAccount(scope: Scope, liabilityId: string, accountId: string | null) {
  const liability = found(await loadLiability(scope, liabilityId), 'liability');
  if (liability.accountId === accountId) return;
  if (accountId !== null) {
    const field = 'accountId';
    if ((await requireAccount(scope, accountId)).isAsset)
      throw new Refusal('Please choose a card or a loan.', { field });
    const taken = scope.db.selectFrom('liability').select('id').where('accountId', '=', accountId);
    if (await taken.executeTakeFirst())
      throw new Refusal('This account already has the bills of another card.', { field });
  }
  await scope.db.updateTable('liability').set({ accountId }).where('id', '=', liabilityId).execute();
}

/** A deleted account's card is reported no longer, and no bill stays linked to it. */
export const accountReferences: References = {
  count: () => Promise.resolve(0),
  async move({ db }, accountId) {
    await db.deleteFrom('liability').where('cardId', '=', accountId).execute();
    await db.updateTable('liability').set({ accountId: null }).where('accountId', '=', accountId).execute();
  },
};
