/*
 * Checks how filters narrow the type options and that subtype lookup stays independent of them,
 * using the fixture's types.
 */
import { ACCOUNT_TYPES } from './accountTypes.fixtures';
import { getAccountTypeOptions, type AccountTypeFilters } from './useCachedAccountTypeOptions';

// The last row names 'loan' as both allowed and excluded: exclusion wins.
test.each<[AccountTypeFilters, string[]]>([
  [{ synced: true, asset: true }, ['depository', 'brokerage']],
  [{ synced: false, asset: true }, ['depository', 'brokerage', 'real_estate']],
  [{ asset: false }, ['credit', 'loan']],
  [{ allowedTypes: ['loan', 'brokerage'], excludedTypes: ['loan'] }, ['brokerage']],
])('%j offers %j', (filters, names) => {
  expect(getAccountTypeOptions(ACCOUNT_TYPES, filters).typeOptions.map(({ value }) => value)).toEqual(names);
});

// The filter leaves liabilities alone, yet the subtypes of 'depository', an asset, are still
// found.
test('subtypes are sorted, and found whatever the filters', () => {
  const { getSubtypeOptions } = getAccountTypeOptions(ACCOUNT_TYPES, { asset: false });
  expect(getSubtypeOptions('depository').map(({ label }) => label)).toEqual(['CD', 'Checking', 'Savings']);
  expect(getSubtypeOptions('unknown')).toEqual([]);
});
