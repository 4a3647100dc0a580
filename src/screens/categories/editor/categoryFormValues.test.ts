/*
 * Checks the pure functions between the form and the server input: the starting values, the choice
 * of a frequency and the planned budget for later months.
 */
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import { getCategoryFormInitialValues, getFrequencyFor, toCategoryInput } from './categoryFormValues';

test('a new category starts as income without a rollover, and its name is sent without spaces around it', () => {
  const values = getCategoryFormInitialValues();
  expect(values).toMatchObject({ type: CategoryGroupType.INCOME, icon: '❓', group: '', rolloverEnabled: false });
  expect(toCategoryInput({ ...values, name: ' Garden ' })).toMatchObject({ name: 'Garden', rolloverEnabled: false });
});

// A non-monthly expense keeps a longer interval, but "monthly" or nothing becomes "variable". A
// fixed one falls back to "monthly" whatever it had before.
test.each([
  [BudgetVariability.NON_MONTHLY, 'monthly', 'variable'],
  [BudgetVariability.NON_MONTHLY, undefined, 'variable'],
  [BudgetVariability.NON_MONTHLY, 'every_6_months', 'every_6_months'],
  [BudgetVariability.FIXED, 'every_6_months', 'monthly'],
])('a %s expense that fell due %s falls due %s', (variability, before, after) => {
  expect(getFrequencyFor(variability, before)).toBe(after);
});

// The first row spreads 1200 over six months, which is 200 each. With 400 at hand for a target of
// 100 there is nothing left to save, so no amount is sent.
test.each([
  // target, starting balance, wanted, planned
  [1200, 0, true, 200],
  [1200, 0, false, undefined],
  // The balance already covers it.
  [100, 400, true, undefined],
  [null, 0, true, undefined],
])('a target of %s with %d at hand plans later months when asked (%s): %s', (target, balance, isWanted, planned) => {
  const input = toCategoryInput({
    ...getCategoryFormInitialValues(),
    rolloverEnabled: true,
    rolloverFrequency: 'every_6_months',
    rolloverTargetAmount: target,
    rolloverStartingBalance: balance,
    applyRolloverBudgetToFutureMonths: isWanted,
  });
  expect(input.rolloverFutureBudgetAllocation).toBe(planned);
  // The switch exists in the form only and must not reach the server input.
  expect(input).not.toHaveProperty('applyRolloverBudgetToFutureMonths');
});
