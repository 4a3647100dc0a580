/** What people call each type of security, in the order in which holdings are listed. */
export const SECURITY_TYPES = {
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
