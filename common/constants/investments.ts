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

export type SecurityType = (typeof SecurityType)[keyof typeof SecurityType];

export const HoldingGroupByValues = {
  AssetClass: 'assetClass',
  Type: 'type',
  Account: 'account',
  Institution: 'institution',
  Security: 'security',
  Holding: 'holding',
} as const;

export type HoldingGroupByValues = (typeof HoldingGroupByValues)[keyof typeof HoldingGroupByValues];

const SECURITY_TYPE_DISPLAYS: Record<SecurityType, string> = {
  etf: 'ETF',
  fixed_income: 'Fixed Income',
  mutual_fund: 'Mutual Fund',
  loan: 'Loan',
  derivative: 'Derivative',
  equity: 'Stock',
  cryptocurrency: 'Cryptocurrency',
  cash: 'Cash',
  other: 'Other',
};

export const SECURITY_TYPE_TABLE_ORDER: readonly string[] = Object.keys(SECURITY_TYPE_DISPLAYS);

/** The section titles of the holdings list, in their order. */
export const SECURITY_DISPLAY_TYPE_TABLE_ORDER: readonly string[] = Object.values(SECURITY_TYPE_DISPLAYS);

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
].map((value) => ({ value, label: SECURITY_TYPE_DISPLAYS[value], title: SECURITY_TYPE_DISPLAYS[value] }));
