/*
 * Derives from an account's raw fields the flags that tell what it is and supports. Investment
 * accounts are the special case: synced ones have holdings, while manual ones have either
 * transactions or holdings, depending on the tracking method.
 */
import {
  APPLE_CARD_DATA_PROVIDER,
  AccountTypeName,
  ManualInvestmentAccountTrackingMode as TrackingMode,
} from '@common/constants/accounts';
import { isInvestmentAccount } from '@common/lib/accounts/accountKinds';
import type { Maybe } from '@common/lib/guards';

interface FlaggedAccount {
  isManual: boolean;
  type: { name: string };
  /**
   * Matters only for manual investment accounts. If it is missing there, neither transactions nor
   * holdings are supported.
   */
  manualInvestmentsTrackingMethod?: Maybe<string>;
  credential?: Maybe<object>;
  institution?: Maybe<object>;
  dataProvider?: Maybe<string>;
}

/** What an account is, and what can be done with it. */
export function getDerivedAccountFlags(account: FlaggedAccount) {
  const { isManual, type, manualInvestmentsTrackingMethod: tracking } = account;
  const isInvestments = isInvestmentAccount(type.name);
  // Supporting transactions and adding one differ: a manual brokerage account tracked by balances
  // has `areTransactionsSupported` true but `canAddTransaction` false.
  return {
    isSynced: !isManual,
    isInvestments,
    isLoan: type.name === AccountTypeName.LOAN,
    areTransactionsSupported: !isInvestments || (isManual && tracking === TrackingMode.BALANCES),
    areHoldingsSupported: isInvestments && (!isManual || tracking === TrackingMode.HOLDINGS),
    canAddTransaction: !isInvestments,
    canReportIssue: !!account.credential && !!account.institution,
    isAppleCard: account.dataProvider === APPLE_CARD_DATA_PROVIDER,
  };
}

/**
 * Either reason is enough, so a closed account counts as hidden even when `hideFromList` is false.
 */
export const isAccountHidden = (account: { hideFromList?: Maybe<boolean>; deactivatedAt?: Maybe<string> }) =>
  !!account.hideFromList || !!account.deactivatedAt;
