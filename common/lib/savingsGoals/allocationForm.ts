/*
 * Defines the values of the form that moves money between accounts and savings goals, and the
 * schema that validates them. Most rules look at one field, but the amount is checked against both
 * chosen sides, which it reads from its sibling fields.
 */
import { boolean, mixed, number, object, string, type TestContext } from 'yup';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getTodayISODate } from '../dates';
import { roundToNearestCent } from '../money';
import { getIdFromValue, type GoalAllocationOption } from './allocationOptions';

const { ERRORS } = SAVINGS_GOALS.GOAL_ALLOCATION;

export interface GoalAllocationFormValues {
  from?: GoalAllocationOption;
  to?: GoalAllocationOption;
  amount?: number | null;
  date: string;
  includeInBudget: boolean;
}

/** Why so much can't be moved, or null. An empty amount and a missing side have messages of their own. */
function getAmountError(amount: number, { from, to }: Pick<GoalAllocationFormValues, 'from' | 'to'>) {
  if (!amount || !from || !to) return null;
  // The limit is rounded to cents first, so a balance of 299.9999999 still lets 300 through.
  const isAbove = (limit: number) => amount > roundToNearestCent(limit);

  if (from.type === 'account') return isAbove(from.currentBalance) ? ERRORS.AMOUNT_TOO_LARGE_FOR_ACCOUNT : null;
  // An account without an entry for this goal gives no share, and then only the goal's whole
  // balance limits the amount.
  const share = to.type === 'account' ? to.balancesByGoal[getIdFromValue(from.value)] : undefined;
  if (share && isAbove(share.amount)) return ERRORS.AMOUNT_TOO_LARGE_FOR_ALLOCATION;
  return isAbove(from.currentBalance) ? ERRORS.AMOUNT_TOO_LARGE_FOR_GOAL : null;
}

function validateAmount(amount: number | undefined, context: TestContext) {
  // `context.parent` holds the sibling fields. The error made here replaces the test's fixed
  // "Invalid amount".
  const message = getAmountError(amount ?? 0, context.parent as GoalAllocationFormValues);
  return message ? context.createError({ message }) : true;
}

/**
 * An empty choice passes this test and is left to `required`, so it gets the message of its own
 * side.
 */
const option = () =>
  mixed<GoalAllocationOption>().test(
    'is-active',
    ERRORS.GOAL_ARCHIVED,
    (choice) => choice?.type !== 'goal' || !choice.isArchived,
  );

/**
 * Dates are compared as text, which gives the right order only for ISO dates such as "2025-03-15".
 * Today itself is allowed.
 */
export const goalAllocationValidationSchema = object({
  from: option().required(ERRORS.FROM_REQUIRED),
  to: option().required(ERRORS.TO_REQUIRED),
  amount: number()
    .required(ERRORS.AMOUNT_REQUIRED)
    .min(0.01, ERRORS.AMOUNT_REQUIRED)
    .test('amount-validation', 'Invalid amount', validateAmount),
  date: string()
    .required(ERRORS.DATE_REQUIRED)
    .test('not-in-future', ERRORS.DATE_IN_FUTURE, (date) => date <= getTodayISODate()),
  includeInBudget: boolean().required(),
});
