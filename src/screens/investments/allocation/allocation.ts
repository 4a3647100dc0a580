/*
 * Prepares a portfolio's allocation for display: it finds the asset class of a security type and
 * turns a list full of possible nulls into a plain, sorted one. The input is left unchanged.
 */
import { SecurityType } from '@common/constants/investments';

import { isNotNil, type Maybe } from '@common/lib/guards';

export interface AllocationEntry {
  type: string;
  typeDisplay: string;
  /** 45.5 means 45.5%. */
  allocationPercent: number;
  totalValue: number;
}

const ASSET_CLASSES: Partial<Record<string, string>> = {
  [SecurityType.EQUITY]: 'Equity',
  [SecurityType.ETF]: 'Equity',
  [SecurityType.MUTUAL_FUND]: 'Equity',
  [SecurityType.FIXED_INCOME]: 'Fixed Income',
  [SecurityType.LOAN]: 'Alternatives',
  [SecurityType.CRYPTOCURRENCY]: 'Alternatives',
  [SecurityType.DERIVATIVE]: 'Alternatives',
  [SecurityType.CASH]: 'Cash & Equivalents',
};

/**
 * A given assetClass wins over the table, and an empty one counts as missing. A type that the
 * table lacks becomes 'Unclassified'.
 */
export const getAssetClass = (type?: Maybe<string>, assetClass?: Maybe<string>) =>
  assetClass || (ASSET_CLASSES[type ?? ''] ?? 'Unclassified');

/**
 * A null portfolio or a null list gives an empty array, so callers can sort and map without
 * checks.
 */
export const getCleanedAllocationData = ({
  portfolio,
}: {
  portfolio: Maybe<{ allocationSimple: Maybe<readonly Maybe<AllocationEntry>[]> }>;
}) => portfolio?.allocationSimple?.filter(isNotNil) ?? [];

/** The largest share first. */
export const sortAllocationData = (entries: readonly AllocationEntry[]) =>
  [...entries].sort((one, other) => other.allocationPercent - one.allocationPercent);
