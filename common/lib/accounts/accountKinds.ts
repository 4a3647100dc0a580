/*
 * Answers yes or no questions about an account's type and how a manual account is tracked. A
 * missing type name matches no kind, whereas a missing account passes the last check, because only
 * a manual account can fail it.
 */
import { AccountTypeName, ManualInvestmentAccountTrackingMode } from '@common/constants/accounts';
import type { Account } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

type Tracking = Pick<Account, 'isManual' | 'manualInvestmentsTrackingMethod'>;

export const isInvestmentAccount = (typeName: Maybe<string>) => typeName === AccountTypeName.BROKERAGE;

export const isVehicleAccount = (typeName: Maybe<string>) => typeName === AccountTypeName.VEHICLE;

/**
 * Needs both a brokerage type and tracking by holdings; `supportsManualHoldings` doesn't look at
 * the type.
 */
export const isManualHoldingsAccount = (typeName: Maybe<string>, trackingMode: Maybe<string>) =>
  isInvestmentAccount(typeName) && trackingMode === ManualInvestmentAccountTrackingMode.HOLDINGS;

/** False only for a manual account that isn't tracked by its holdings. */
export const supportsManualHoldings = (account: Maybe<Tracking>) =>
  !account?.isManual || account.manualInvestmentsTrackingMethod === ManualInvestmentAccountTrackingMode.HOLDINGS;
