/*
 * Puts each transaction through both functions in the order that matters: first whether it is
 * refused, then what it does to a goal.
 */
import { findGoalLinkRefusal, getGoalLinkEffect } from './savingsGoals.ts';

test.each([
  // account, category, amount, why it can't have a goal, or what it does to one
  ['depository', 'expense', -20, 'spending'],
  ['depository', 'expense', 20, 'POSITIVE_TRANSACTION_NOT_SUPPORTED'],
  ['depository', 'income', 20, 'contribution'],
  ['valuables', 'transfer', -20, 'withdrawal'],
  ['credit', 'expense', -20, 'spending'],
  ['credit', 'expense', 20, 'POSITIVE_TRANSACTION_NOT_SUPPORTED'],
  ['credit', 'transfer', 20, 'CREDIT_CARD_NOT_SUPPORTED'],
  ['loan', 'expense', -20, 'ACCOUNT_TYPE_NOT_SUPPORTED'],
  ['', null, -20, 'ACCOUNT_TYPE_NOT_SUPPORTED'],
])('a transaction of a %s account, %s of %d: %s', (accountType, categoryType, amount, outcome) => {
  const transaction = { accountType, categoryType, amount };
  // The effect is read only where nothing is refused. It knows no account, so it would call a
  // loan's expense "spending" too.
  expect(findGoalLinkRefusal(transaction)?.errorType ?? getGoalLinkEffect(transaction)).toBe(outcome);
});
