import type { Context } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import type { AccountDisplayBalanceArgs, AccountDisplayBalancePreviewArgs } from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { imageUrl } from '../images/images.ts';
import { institutionLogoUrl, loadCredential, loadInstitution } from '../institutions/institutions.ts';
import { requireSubtype, requireType } from './accountTypes.ts';
import { isHidden, type Account } from './accounts.ts';
import { canInvertBalance, canUseAvailableBalance } from './editing.ts';
import { readBalanceCents, readDisplayCents } from './netWorth.ts';

export const CONNECTION_LOST = {
  connectionStatusCode: 'CONNECTION_LOST',
  copyTitle: 'Account disconnected',
  inAppCopy: 'We lost the connection to your institution. Until it is back, you see the last known balance.',
  inAppSmallCopy: 'Reconnect to keep this account up to date.',
  helpCenterUrl: null,
};

/** The fields of `Account` that aren't plain columns. */
export const accountFields = {
  displayName: ({ name }: Account) => name,
  type: ({ type }: Account) => requireType(type),
  subtype: ({ type, subtype }: Account) => requireSubtype(type, subtype),
  icon: ({ type }: Account) => requireType(type).icon,
  isLiability: ({ isAsset }: Account) => !isAsset,
  isHidden,
  deactivatedAt: ({ closedOn }: Account) => closedOn,
  manualInvestmentsTrackingMethod: ({ isManual, trackingMethod }: Account) => (isManual ? trackingMethod : null),
  ownedByUser: ({ ownerUserId }: Account, _: unknown, context: Context) => loadUser(context, ownerUserId),
  businessEntity: ({ businessEntityId }: Account, _: unknown, context: Context) =>
    loadBusinessEntity(context, businessEntityId),

  hasCustomizedLogo: ({ logoId }: Account) => logoId !== null,
  /** Lists that select no institution still show its logo. */
  async logoUrl({ logoId, credentialId }: Account, _: unknown, context: Context) {
    if (logoId) return imageUrl(context, logoId);
    const institution = await loadInstitution(context, credentialId);
    return institution && institutionLogoUrl(context, institution);
  },

  currentBalance: async (account: Account, _: unknown, context: Context) =>
    fromCents(await readBalanceCents(context, account)),
  displayBalance: async (account: Account, { date }: AccountDisplayBalanceArgs, context: Context) =>
    fromCents(await readDisplayCents(context, account, date)),
  async displayBalancePreview(account: Account, wanted: AccountDisplayBalancePreviewArgs, context: Context) {
    const invertSyncedBalance =
      canInvertBalance(account) && (wanted.invertSyncedBalance ?? account.invertSyncedBalance);
    const useAvailableBalance =
      canUseAvailableBalance(account) && (wanted.useAvailableBalance ?? account.useAvailableBalance);
    return fromCents(await readDisplayCents(context, { ...account, invertSyncedBalance, useAvailableBalance }));
  },
  displayLastUpdatedAt: ({ balanceUpdatedAt }: Account) => balanceUpdatedAt,
  includeBalanceInNetWorth: ({ includeInNetWorth }: Account) => includeInNetWorth,
  canInvertBalance,
  canUseAvailableBalance,

  limit: ({ limitCents, providerLimitCents }: Account) => fromCents(limitCents ?? providerLimitCents),
  dataProviderCreditLimit: ({ providerLimitCents }: Account) => fromCents(providerLimitCents),
  minimumPayment: ({ minimumPaymentCents }: Account) => fromCents(minimumPaymentCents),
  plannedPayment: ({ plannedPaymentCents }: Account) => fromCents(plannedPaymentCents),

  credential: ({ credentialId }: Account, _: unknown, context: Context) => loadCredential(context, credentialId),
  institution: ({ credentialId }: Account, _: unknown, context: Context) => loadInstitution(context, credentialId),
  dataProvider: async ({ credentialId }: Account, _: unknown, context: Context) =>
    (await loadCredential(context, credentialId))?.dataProvider.toLowerCase() ?? null,
  dataProviderAccountId: ({ id, isManual }: Account) => (isManual ? null : id),
  connectionStatus: async ({ credentialId, closedOn }: Account, _: unknown, context: Context) =>
    !closedOn && (await loadCredential(context, credentialId))?.updateRequired ? CONNECTION_LOST : null,
  syncDisabled: ({ isManual, closedOn }: Account) => !isManual && closedOn !== null,

  // The stand-in provider reports no loan terms, and there are no earlier goals.
  originalProviderData: () => null,
  goalAllocations: () => [],
};
