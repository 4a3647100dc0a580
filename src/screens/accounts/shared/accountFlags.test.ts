/*
 * Pins how account type, manual entry and tracking method together decide on transactions and
 * holdings. The first three columns are input, and the rest are compared in the order of the array
 * in the assertion.
 */
import { getDerivedAccountFlags } from './accountFlags';

test.each([
  // type, manual, tracked by, has transactions, can add one, has holdings
  ['depository', true, null, true, true, false],
  ['brokerage', true, 'balances', true, false, false],
  ['brokerage', true, 'holdings', false, false, true],
  ['brokerage', false, null, false, false, true],
])('%s, manual %j, tracked by %s', (name, isManual, tracking, ...expected) => {
  const flags = getDerivedAccountFlags({ type: { name }, isManual, manualInvestmentsTrackingMethod: tracking });
  expect([flags.areTransactionsSupported, flags.canAddTransaction, flags.areHoldingsSupported]).toEqual(expected);
});
