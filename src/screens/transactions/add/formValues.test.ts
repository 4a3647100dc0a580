/*
 * Checks that the same amount moves an asset and a debt in opposite directions: a debit of 25
 * turns 100 held into 75, but 100 owed into 125.
 */
import { AMOUNT_UNIT_CREDIT, AMOUNT_UNIT_DEBIT } from '../transactionAmounts';
import { getNewBalance } from './formValues';

test.each([
  [false, AMOUNT_UNIT_DEBIT, 75],
  [false, AMOUNT_UNIT_CREDIT, 125],
  [true, AMOUNT_UNIT_DEBIT, 125],
  [true, AMOUNT_UNIT_CREDIT, 75],
] as const)('a balance of 100 (owed: %s) and 25 with the sign %d make %d', (isLiability, amountUnit, balance) => {
  expect(getNewBalance({ displayBalance: 100, isLiability }, { amount: 25, amountUnit })).toBe(balance);
});
