/*
 * Tests the two pure steps around the settings form: reducing its values to the input that is
 * sent, and validating them. Each case names only its differences from `VALUES`, which also stands
 * for the form as it was opened, so the expected input shows exactly what a change brings about.
 */
import { getValidationSchema, toUpdateInput, type SettingsValues } from './settingsValues';

/**
 * The name has spaces around it in the opened values too, so it counts as unchanged and no case
 * expects it in the input.
 */
const VALUES: SettingsValues = {
  name: ' Canoe ',
  budgetToApplyToFutureMonths: 50,
  isSinkingFund: false,
  targetAmount: 1500,
  targetDateMonth: '2',
  targetDateYear: '2028',
  accountBudgetAmounts: [
    { accountId: 'savings', amount: 20 },
    { accountId: null, amount: 30 },
  ],
};
/**
 * Compared with `VALUES`, the first amount is off by 0.001, less than a cent, and is not sent; the
 * second goes from 30 to 45 and is.
 */
const AMOUNTS = [
  { accountId: 'savings', amount: 20.001 },
  { accountId: null, amount: 45 },
];

const WITH_GROWTH = { isGrowthRatesEnabled: true, showMonthlyContributionField: true };
const WITHOUT_GROWTH = { isGrowthRatesEnabled: false, showMonthlyContributionField: true };
const RESET = { isResetting: true };

// In the date case only the year changes, yet a whole date is sent: February 2029 ends on the
// 28th, whereas the opened year, 2028, is a leap year.
test.each([
  ['nothing that is unchanged', {}, WITHOUT_GROWTH, {}],
  ['a new date, as the last day of its month', { targetDateYear: '2029' }, WITH_GROWTH, { targetDate: '2029-02-28' }],
  ['the new monthly amount', { budgetToApplyToFutureMonths: 60 }, WITHOUT_GROWTH, { budgetToApplyToFutureMonths: 60 }],
  [
    'no monthly amount after a reset',
    { budgetToApplyToFutureMonths: null },
    { ...WITHOUT_GROWTH, ...RESET },
    { budgetToApplyToFutureMonths: 0 },
  ],
  [
    'only the accounts whose amounts differ by a cent',
    { accountBudgetAmounts: AMOUNTS },
    WITH_GROWTH,
    { accountBudgetAmounts: [{ accountId: null, amount: 45 }] },
  ],
  [
    'every account after a reset',
    {},
    { ...WITH_GROWTH, ...RESET },
    { accountBudgetAmounts: VALUES.accountBudgetAmounts },
  ],
  [
    'no plan where it is not asked for',
    { budgetToApplyToFutureMonths: 60, accountBudgetAmounts: AMOUNTS },
    { ...WITH_GROWTH, showMonthlyContributionField: false },
    {},
  ],
  [
    'no target date without a month and year',
    { targetDateMonth: '', targetDateYear: '' },
    WITH_GROWTH,
    { targetDate: null },
  ],
])('saving sends %s', (_what, changes, circumstances, expected) => {
  // `isResetting` stands before the spread, so a row that includes `RESET` overrides it.
  const input = toUpdateInput({ ...VALUES, ...changes }, { opened: VALUES, isResetting: false, ...circumstances });
  expect(input).toEqual(expected);
});

test.each([
  [{}, null],
  [{ budgetToApplyToFutureMonths: null }, null],
  [{ name: '  ' }, 'Name is required'],
  [{ targetDateYear: '' }, 'When target month is provided, target year is required'],
  [{ targetDateMonth: '' }, 'When target year is provided, target month is required'],
  [{ targetDateMonth: '', targetDateYear: '' }, null],
])('with %j the form says %j', async (changes, message) => {
  // A null message marks values that must pass, where `validate` resolves with the values. A
  // missing monthly amount is among them, even with that field shown.
  const check = getValidationSchema(true).validate({ ...VALUES, ...changes });
  await (message ? expect(check).rejects.toThrow(message) : expect(check).resolves.toBeDefined());
});
