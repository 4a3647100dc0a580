import { AccountTypeName, ManualInvestmentAccountTrackingMode } from '@common/constants/accounts';
import type { Maybe } from '@common/lib/guards';

export const isInvestmentAccount = (typeName: Maybe<string>) => typeName === AccountTypeName.BROKERAGE;

export const isVehicleAccount = (typeName: Maybe<string>) => typeName === AccountTypeName.VEHICLE;

export const isManualHoldingsAccount = (typeName: Maybe<string>, trackingMode: Maybe<string>) =>
  isInvestmentAccount(typeName) && trackingMode === ManualInvestmentAccountTrackingMode.HOLDINGS;
