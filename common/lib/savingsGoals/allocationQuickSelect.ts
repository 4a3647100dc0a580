import { getTodayISODate, isoDateToMonthAbbreviation } from '../dates';
import type { Maybe } from '../guards';
import { roundToNearestCent } from '../money';
import type { GoalAllocationFormValues } from './allocationForm';
import { getIdFromValue } from './allocationOptions';

interface Contribution {
  goal: {
    /** What was saved, whether it has been spent since or not. */
    netContribution: number;
    targetAmount?: Maybe<number>;
    /** What is still to come of this month's plan. */
    currentMonthRemainingBudgetAmount?: Maybe<number>;
  };
  account: { availableBalanceForGoalsUnmemoized?: Maybe<number> };
}

/** The pair for which amounts are suggested: only while money goes from an account into a goal. */
export function getQuickSelectIds({ from, to }: Pick<GoalAllocationFormValues, 'from' | 'to'>) {
  if (from?.type !== 'account' || to?.type !== 'goal') return null;
  return { goalId: getIdFromValue(to.value), accountId: getIdFromValue(from.value) };
}

/** Amounts to choose with one press. One that the account can't cover is left out. */
export function getQuickSelectOptions({ goal, account }: Contribution) {
  const limit = account.availableBalanceForGoalsUnmemoized ?? 0;
  const leftToSave = goal.targetAmount ? goal.targetAmount - goal.netContribution : 0;

  return [
    {
      label: `Remaining ${isoDateToMonthAbbreviation(getTodayISODate())} budget`,
      amount: goal.currentMonthRemainingBudgetAmount ?? 0,
    },
    { label: 'Left to save', amount: leftToSave },
    { label: 'Total available', amount: limit },
  ]
    .map(({ label, amount }) => ({ label, amount: roundToNearestCent(amount) }))
    .filter(({ amount }) => amount > 0 && amount <= roundToNearestCent(limit));
}
