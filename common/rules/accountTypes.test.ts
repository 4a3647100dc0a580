import { ASSET_TYPES, isDebtPayment } from './accountTypes.ts';

test('only what is owned can be set aside', () => {
  expect(ASSET_TYPES).toEqual(['depository', 'brokerage', 'real_estate', 'vehicle', 'valuables', 'other_asset']);
});

test.each([
  ['credit', 20, true],
  ['loan', 20, true],
  ['loan', -20, false],
  ['loan', 0, false],
  ['other_liability', 20, false],
  ['depository', 20, false],
])('in an account of type %s, %d pays a debt down: %s', (accountType, amount, isPayment) => {
  expect(isDebtPayment(accountType, amount)).toBe(isPayment);
});
