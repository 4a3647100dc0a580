/*
 * Names the security types and the ways to group holdings, and derives the table orders and picker
 * options from them. Labels come from the shared `SECURITY_TYPES` table, so a wording changed
 * there shows up here too.
 */
import { SECURITY_TYPES } from '../rules/securityTypes';

export const SecurityType = {
  ETF: 'etf',
  FIXED_INCOME: 'fixed_income',
  MUTUAL_FUND: 'mutual_fund',
  LOAN: 'loan',
  DERIVATIVE: 'derivative',
  EQUITY: 'equity',
  CASH: 'cash',
  CRYPTOCURRENCY: 'cryptocurrency',
  OTHER: 'other',
} as const;

export const HoldingGroupByValues = {
  AssetClass: 'assetClass',
  Type: 'type',
  Account: 'account',
  Institution: 'institution',
  Security: 'security',
  Holding: 'holding',
} as const;

export type HoldingGroupByValues = (typeof HoldingGroupByValues)[keyof typeof HoldingGroupByValues];

/**
 * Follows the order in which `SECURITY_TYPES` declares its entries, so moving one there reorders
 * the table.
 */
export const SECURITY_TYPE_TABLE_ORDER: readonly string[] = Object.keys(SECURITY_TYPES);

/** The section titles of the holdings list, in their order. */
export const SECURITY_DISPLAY_TYPE_TABLE_ORDER: readonly string[] = Object.values(SECURITY_TYPES);

/**
 * This order is written out by hand, so a new type can't be picked until it is added here as well.
 */
export const HOLDING_SECURITY_TYPE_SELECT_OPTIONS = [
  SecurityType.CASH,
  SecurityType.DERIVATIVE,
  SecurityType.EQUITY,
  SecurityType.ETF,
  SecurityType.FIXED_INCOME,
  SecurityType.MUTUAL_FUND,
  SecurityType.CRYPTOCURRENCY,
  SecurityType.LOAN,
  SecurityType.OTHER,
].map((value) => ({ value, label: SECURITY_TYPES[value], title: SECURITY_TYPES[value] }));
