/*
 * Carries a goal's settings form from the stored goal to the update sent to the server. The
 * initial values are built from the goal and kept as what the form opened with, the schema checks
 * what is entered, and the submitted values are compared with the opened ones so that the input
 * holds the changes. The monthly contribution goes out either per account or as one amount, and
 * only where its field is shown. A reset sends it even when it equals the opening value.
 */
import { DateTime } from 'luxon';
import { boolean, number, object, string } from 'yup';
import { getChanges } from '@/components/forms/getChanges';
import type { GoalSummaryFieldsFragment, UpdateSavingsGoalInput } from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';
import { roundToCents } from '@common/rules/money';
import type { ContributionValue, PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';

export interface SettingsValues {
  name: string;
  /** Empty once the later months have been reset, or where it isn't asked for. */
  budgetToApplyToFutureMonths: number | null;
  isSinkingFund: boolean | null;
  targetAmount: number | null;
  /** From "1" to "12", or empty. */
  targetDateMonth: string;
  targetDateYear: string;
  accountBudgetAmounts: ContributionValue[];
}

export function getInitialValues(
  goal: GoalSummaryFieldsFragment,
  showMonthlyContributionField: boolean,
  accountBudgetAmounts: ContributionValue[],
): SettingsValues {
  // The form keeps only the month and year, so the day is dropped here: 2026-06-15 opens as "6"
  // and "2026".
  const targetDate = goal.targetDate ? parseISODate(goal.targetDate) : undefined;
  return {
    name: goal.name,
    budgetToApplyToFutureMonths: showMonthlyContributionField ? goal.currentMonthPlannedContributionAmount : null,
    isSinkingFund: goal.isSinkingFund,
    targetAmount: goal.targetAmount ?? null,
    targetDateMonth: targetDate ? String(targetDate.month) : '',
    targetDateYear: targetDate ? String(targetDate.year) : '',
    accountBudgetAmounts,
  };
}

/** Where the coming months differ from this one, there is no one amount to start from. */
export const getInitialAmounts = (goal: GoalSummaryFieldsFragment, contributions: readonly PlannedContribution[]) =>
  contributions.map(({ accountId, plannedAmount }) => ({
    accountId,
    amount: goal.hasFutureBudgetDifferentFromCurrentMonth ? 0 : plannedAmount,
  }));

/**
 * An empty string in the other field is falsy and leaves this one optional, so both may be empty
 * but not just one.
 */
const requiredWith = (other: string, message: string) =>
  string()
    .nullable()
    .when(other, { is: Boolean, then: (schema) => schema.required(message) });

/**
 * Month and year each depend on the other, so the pair is listed at the end to exempt it from
 * yup's ordering of fields. Without that, yup throws on the cyclic dependency as the schema is
 * built.
 */
export const getValidationSchema = (showMonthlyContributionField: boolean) =>
  object().shape(
    {
      name: string().trim().required('Name is required'),
      budgetToApplyToFutureMonths: showMonthlyContributionField
        ? // Null counts as absent, and absent as 0.
          number()
            .transform((value: number | null) => value ?? 0)
            .default(0)
            .required('Monthly contribution is required')
        : number().nullable(),
      isSinkingFund: boolean().nullable(),
      targetAmount: number().nullable(),
      targetDateMonth: requiredWith('targetDateYear', 'When target year is provided, target month is required'),
      targetDateYear: requiredWith('targetDateMonth', 'When target month is provided, target year is required'),
    },
    [['targetDateMonth', 'targetDateYear']],
  );

/** The amounts to save: after a reset all of them, otherwise those that differ from the initial ones. */
function getAccountBudgetAmountsInputValue(
  entered: readonly ContributionValue[],
  initial: readonly ContributionValue[],
  isResetting: boolean,
) {
  if (isResetting) return [...entered];
  return entered.filter(({ accountId, amount }) => {
    // An account that has no initial amount is left out, since there is nothing to compare it
    // with.
    const before = initial.find((value) => value.accountId === accountId);
    return before && roundToCents(before.amount) !== roundToCents(amount);
  });
}

interface Circumstances {
  /** What the form opened with. */
  opened: SettingsValues;
  showMonthlyContributionField: boolean;
  isGrowthRatesEnabled: boolean;
  isResetting: boolean;
}

/** A goal's target is the last day of its month. */
function toGoalFields({ name, isSinkingFund, targetAmount, targetDateMonth, targetDateYear }: SettingsValues) {
  // Month "2" of "2028" gives 2028-02-29. An empty field becomes 0 and makes an invalid date,
  // which is why both strings are checked before it is used.
  const targetMonth = DateTime.fromObject({ year: Number(targetDateYear), month: Number(targetDateMonth) });
  return {
    name: name.trim(),
    isSinkingFund,
    targetAmount,
    targetDate: targetDateMonth && targetDateYear ? targetMonth.endOf('month').toISODate() : null,
  };
}

/** What a submitted form changes. */
export function toUpdateInput(
  values: SettingsValues,
  circumstances: Circumstances,
): Omit<UpdateSavingsGoalInput, 'id'> {
  const { opened, showMonthlyContributionField, isGrowthRatesEnabled, isResetting } = circumstances;
  // Both sides go through the same conversion, so a goal stored with 2026-06-15 gives 2026-06-30
  // twice and its date doesn't count as changed.
  const input = getChanges(toGoalFields(values), toGoalFields(opened));
  if (!showMonthlyContributionField) return input;

  if (isGrowthRatesEnabled) {
    const accountBudgetAmounts = getAccountBudgetAmountsInputValue(
      values.accountBudgetAmounts,
      opened.accountBudgetAmounts,
      isResetting,
    );
    // An empty list is left out, so that an untouched form adds no amounts to the input.
    return accountBudgetAmounts.length > 0 ? { ...input, accountBudgetAmounts } : input;
  }
  const { budgetToApplyToFutureMonths } = values;
  const isChanged = budgetToApplyToFutureMonths !== opened.budgetToApplyToFutureMonths;
  // A cleared amount is sent as 0: 200 opened and null entered gives 0.
  return isChanged || isResetting ? { ...input, budgetToApplyToFutureMonths: budgetToApplyToFutureMonths ?? 0 } : input;
}
