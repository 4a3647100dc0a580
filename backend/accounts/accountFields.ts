import type { Context } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import type {
  AccountDisplayBalanceArgs,
  AccountDisplayBalancePreviewArgs,
  AccountIncludeBalanceInNetWorthArgs,
} from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { imageUrl } from '../images/images.ts';
import {
  findInstitution,
  institutionLogoUrl,
  isSyncDisabled,
  loadCredential,
  loadInstitution,
  logoOf,
} from '../institutions/institutions.ts';
import { getAccountIcon, requireSubtype, requireType } from './accountTypes.ts';
import { fundsGoals, isHidden, mayBeClosedSince, withCountedTime, type Account } from './accounts.ts';
import { readUpdatedAt } from './balances.ts';
import { describeConnection } from './connectionStatus.ts';
import { canInvertBalance, canUseAvailableBalance } from './editing.ts';
import { loadIsSum } from './manualBalances.ts';
import { readBalanceCents, readDisplayCents, readHeldSince } from './netWorth.ts';

/** Whether nothing will arrive any more, whatever the person does at the institution. */
async function isSyncOver({ isManual, closedOn, credentialId }: Account, _: unknown, context: Context) {
  if (isManual) return false;
  const credential = await loadCredential(context, credentialId);
  return closedOn !== null || (credential !== null && isSyncDisabled(credential));
}

/** The fields of `Account` that aren't plain columns. */
export const accountFields = {
  displayName: ({ name }: Account) => name,
  type: ({ type }: Account) => requireType(type),
  subtype: ({ type, subtype }: Account) => requireSubtype(type, subtype),
  icon: ({ type, subtype }: Account) => getAccountIcon(type, subtype),
  isLiability: ({ isAsset }: Account) => !isAsset,
  isHidden,
  deactivatedAt: ({ closedOn }: Account) => closedOn,
  heldSince: readHeldSince,
  manualInvestmentsTrackingMethod: ({ isManual, trackingMethod }: Account) => (isManual ? trackingMethod : null),
  ownedByUser: ({ ownerUserId }: Account, _: unknown, context: Context) => loadUser(context, ownerUserId),
  businessEntity: ({ businessEntityId }: Account, _: unknown, context: Context) =>
    loadBusinessEntity(context, businessEntityId),

  hasCustomizedLogo: ({ logoId }: Account) => logoId !== null,
  /** The account's own logo, or else its institution's, for lists that don't select that. */
  async logoUrl({ logoId, credentialId, dataProvider }: Account, _: unknown, context: Context) {
    if (logoId) return imageUrl(context, logoId);
    const institution =
      (await loadInstitution(context, credentialId)) ?? findInstitution(dataProvider?.replace('_', '-'));
    return institution && logoOf(institution) !== null ? institutionLogoUrl(context, institution) : null;
  },

  currentBalance: async (account: Account, _: unknown, context: Context) =>
    fromCents(await readBalanceCents(context, account)),
  /** Of an account that may be closed: what was told last, or on a given day what the net worth counts of it. */
  async displayBalance(account: Account, { date }: AccountDisplayBalanceArgs, context: Context) {
    const [counted = account] = date ? withCountedTime(context, [account]) : [];
    return fromCents(await readDisplayCents(context, counted, date));
  },
  async displayBalancePreview(account: Account, wanted: AccountDisplayBalancePreviewArgs, context: Context) {
    const invertSyncedBalance =
      canInvertBalance(account) && (wanted.invertSyncedBalance ?? account.invertSyncedBalance);
    const useAvailableBalance =
      canUseAvailableBalance(account) && (wanted.useAvailableBalance ?? account.useAvailableBalance);
    return fromCents(await readDisplayCents(context, { ...account, invertSyncedBalance, useAvailableBalance }));
  },
  isBalanceSum: async ({ id }: Account, _: unknown, context: Context) => (await loadIsSum(context, id)) ?? false,
  displayLastUpdatedAt: (account: Account, _: unknown, context: Context) => readUpdatedAt(context, account),
  includeInGoalContributions: fundsGoals,
  includeBalanceInNetWorth(account: Account, { date }: AccountIncludeBalanceInNetWorthArgs, context: Context) {
    const since = mayBeClosedSince(context, account);
    return account.includeInNetWorth && (since === null || (date ?? context.today()) < since);
  },
  mayBeClosedSince: (account: Account, _: unknown, context: Context) => mayBeClosedSince(context, account),
  canInvertBalance,
  canUseAvailableBalance,

  limit: ({ limitCents, providerLimitCents }: Account) => fromCents(limitCents ?? providerLimitCents),
  dataProviderCreditLimit: ({ providerLimitCents }: Account) => fromCents(providerLimitCents),
  minimumPayment: ({ minimumPaymentCents }: Account) => fromCents(minimumPaymentCents),
  plannedPayment: ({ plannedPaymentCents }: Account) => fromCents(plannedPaymentCents),

  credential: ({ credentialId }: Account, _: unknown, context: Context) => loadCredential(context, credentialId),
  institution: ({ credentialId }: Account, _: unknown, context: Context) => loadInstitution(context, credentialId),
  dataProvider: async ({ credentialId, dataProvider }: Account, _: unknown, context: Context) =>
    (await loadCredential(context, credentialId))?.dataProvider.toLowerCase() ?? dataProvider,
  dataProviderAccountId: ({ id, isManual, dataProviderAccountId }: Account) =>
    dataProviderAccountId ?? (isManual ? null : id),
  connectionStatus: async (account: Account, _: unknown, context: Context) =>
    describeConnection(context, account, await loadCredential(context, account.credentialId)),
  syncDisabled: isSyncOver,
  // The stand-in provider reports no loan terms.
  originalProviderData: () => null,
};
