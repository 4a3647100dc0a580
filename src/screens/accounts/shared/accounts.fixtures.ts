/*
 * Builds accounts and refresh progress for tests, complete with defaults, so that a test names
 * only the fields it is about. Overrides are spread last and win over every default.
 */
import { AccountFieldsFragmentDoc, type AccountFieldsFragment } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import type { AccountRefreshProgress } from './refresh/refreshProgress';

const CASH = { name: 'depository', display: 'Cash' };
/**
 * Exported to be passed as the `type` override; `isAsset` stays true unless it is overridden as
 * well.
 */
export const CREDIT = { name: 'credit', display: 'Credit Cards' };

/** An open, manual checking account that counts in net worth. */
export const makeAccount = (overrides: Partial<AccountFieldsFragment> = {}): AccountFieldsFragment =>
  answerDocument(AccountFieldsFragmentDoc, {
    id: overrides.displayName ?? 'checking',
    displayName: 'Joint Checking',
    displayBalance: 8412.37,
    displayLastUpdatedAt: new Date().toISOString(),
    type: CASH,
    subtype: { name: 'checking', display: 'Checking' },
    order: 0,
    isAsset: true,
    isManual: true,
    isHidden: false,
    hideFromList: false,
    syncDisabled: false,
    includeInNetWorth: true,
    includeBalanceInNetWorth: true,
    businessEntity: null,
    connectionStatus: null,
    credential: null,
    dataProvider: null,
    deactivatedAt: null,
    institution: null,
    limit: null,
    mayBeClosedSince: null,
    logoUrl: null,
    manualInvestmentsTrackingMethod: null,
    ownedByUser: null,
    ...overrides,
  });

/**
 * A refresh that has only begun, with nothing counted yet. Its `accountId` matches the id that
 * `makeAccount` gives when neither `id` nor `displayName` is overridden; with a display name, that
 * name becomes the id, and the two no longer match.
 */
export const makeProgress = (overrides: Partial<AccountRefreshProgress> = {}): AccountRefreshProgress => ({
  accountId: 'checking',
  accountName: 'Joint Checking',
  institutionLogoUrl: null,
  dataProvider: 'PLAID',
  state: 'requesting_data',
  newTransactionCount: 0,
  updatedTransactionCount: 0,
  startedAt: null,
  completedAt: null,
  timedOut: false,
  errorMessage: null,
  errorDetail: null,
  ...overrides,
});
