import { requireAccount, type Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { defineLoader, defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { loadInstitution } from '../institutions/institutions.ts';

/**
 * Those whose bills their member lets the household follow, and those of members who have left. What belongs to a
 * deleted account stays, out of sight, in case the account is restored.
 */
const selectLiabilities = ({ db }: Scope) =>
  db
    .selectFrom('liability')
    .leftJoin('creditReportLink', 'creditReportLink.id', 'liability.linkId')
    .innerJoin('account as card', 'card.id', 'liability.cardId')
    .leftJoin('account as linked', (join) =>
      join.onRef('linked.id', '=', 'liability.accountId').on('linked.deletedAt', 'is', null),
    )
    .where(({ eb, or }) => or([eb('linkId', 'is', null), eb('isBillSyncTrackingEnabled', '=', true)]))
    .where('card.deletedAt', 'is', null)
    .select(['liability.id', 'linkId', 'card.id as cardId', 'linked.id as accountId'])
    .orderBy('liability.id');

/** A card of a credit report as the schema's `CreditReportLiabilityAccount`. */
export const listLiabilities = (scope: Scope) => selectLiabilities(scope).execute();

export type Liability = Awaited<ReturnType<typeof listLiabilities>>[number];

export const loadLiability = defineRowLoader((scope, ids) =>
  selectLiabilities(scope).where('liability.id', 'in', ids).execute(),
);

/** Only one that a report still has, so that there are bills to come. */
export const loadLiabilityOfAccount = defineLoader(async (scope, accountIds) => {
  const rows = await selectLiabilities(scope)
    .where('linkId', 'is not', null)
    .where('linked.id', 'in', accountIds)
    .execute();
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
    const taken = scope.db
      .selectFrom('liability')
      .innerJoin('account as card', 'card.id', 'cardId')
      .select('liability.id')
      .where('accountId', '=', accountId)
      .where('card.deletedAt', 'is', null);
    if (await taken.executeTakeFirst())
      throw new Refusal('This account already has the bills of another card.', { field });
    // A card that is deleted lets go of it.
    await scope.db.updateTable('liability').set({ accountId: null }).where('accountId', '=', accountId).execute();
  }
  await scope.db.updateTable('liability').set({ accountId }).where('id', '=', liabilityId).execute();
}

/** What a card is still known by when its bank is linked anew, and all its ids are others. */
export async function describeCard(scope: Scope, { credentialId, mask, name }: Account) {
  const institution = await loadInstitution(scope, credentialId);
  return [institution?.id, mask ?? name].join(' ');
}

/** Call it before the cards go with their connection, for their bills to find them again. */
export async function rememberCards(scope: Scope, credentialId: string) {
  const { db } = scope;
  const accounts = await db.selectFrom('account').selectAll().where('credentialId', '=', credentialId).execute();
  for (const account of accounts) {
    const formerCard = await describeCard(scope, account);
    await db.updateTable('liability').set({ formerCard }).where('cardId', '=', account.id).execute();
  }
}
