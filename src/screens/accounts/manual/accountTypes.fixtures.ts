/**
 * Builds account types in the shape of the query's answer, for stories and tests. Subtype names
 * are the lower-cased labels, so 'CD' becomes { name: 'cd', display: 'CD' }.
 */
const type = (name: string, display: string, group: string, subtypes: string[] = [], showForSyncedAccounts = true) => ({
  name,
  display,
  group,
  showForSyncedAccounts,
  possibleSubtypes: subtypes.map((subtype) => ({ name: subtype.toLowerCase(), display: subtype })),
});

export const ACCOUNT_TYPES = [
  type('depository', 'Cash', 'asset', ['Checking', 'Savings', 'CD']),
  type('brokerage', 'Investments', 'asset'),
  type('real_estate', 'Real estate', 'asset', [], false),
  type('credit', 'Credit cards', 'liability'),
  type('loan', 'Loans', 'liability'),
];
