/*
 * Translates between categories or groups as loaded, the values of their forms, and the inputs for
 * the server. An editor opens with the initial values, and on saving either the whole input is
 * built for a new entry or just the changes for an existing one. Changes are found by turning both
 * the current and the opened values into inputs first, so the opened values must be kept untouched
 * until the save. The validation schemas cover the required text fields.
 */
import { omit } from 'es-toolkit';
import { object, string } from 'yup';
import { getChanges } from '@/components/forms/getChanges';
import type { Category, CategoryGroup } from '../shared/useCategories';
import { DEFAULT_BUDGET_VARIABILITY_IF_UNSET } from '@common/constants/budget';
import {
  BudgetRolloverFrequency,
  BudgetVariability,
  CategoryGroupType,
  type CreateCategoryGroupInput,
  type CreateCategoryInput,
  type UpdateCategoryInput,
} from '@common/generated/graphql';
import {
  BudgetRolloverPeriodType,
  completeRolloverChanges,
  getRolloverSuggestedBudgetAmount,
} from '@common/lib/budget/rollover';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { ensureEnumValue, type Maybe } from '@common/lib/guards';
import { getDefaultRolloverFrequency } from '@common/rules/rollovers';

/**
 * Being a non-empty string, it also satisfies the required emoji when nobody picks one.
 */
const NEW_CATEGORY_ICON = '❓';

/** What a category and a group have in common. */
interface BudgetOwnerValues {
  name: string;
  type: CategoryGroupType;
  budgetVariability: BudgetVariability;
  rolloverEnabled: boolean;
  /**
   * An ISO date, which is the start of the current month when there is no rollover yet.
   */
  rolloverStartMonth: string;
  /**
   * Null stands for an emptied field and is sent as 0.
   */
  rolloverStartingBalance: number | null;
}

export interface CategoryFormValues extends BudgetOwnerValues {
  icon: string;
  /** The group's id. */
  group: string;
  excludeFromBudget: boolean;
  rolloverFrequency: string;
  rolloverTargetAmount: number | null;
  rolloverType: string | null;
  /**
   * Known to the form only. toCategoryInput turns it into an amount for
   * rolloverFutureBudgetAllocation.
   */
  applyRolloverBudgetToFutureMonths: boolean;
}

export interface CategoryGroupFormValues extends BudgetOwnerValues {
  groupLevelBudgetingEnabled: boolean;
}

/** Only a non-monthly expense can fall due every few months, or at no fixed time. */
export function getFrequencyFor(budgetVariability: BudgetVariability, frequency: Maybe<string>): string {
  const isNonMonthly = budgetVariability === BudgetVariability.NON_MONTHLY;
  // A non-monthly expense with "every_6_months" keeps it, while a fixed one with the same value
  // gets the default, "monthly".
  if (!isNonMonthly || !frequency || frequency === BudgetRolloverFrequency.MONTHLY) {
    return getDefaultRolloverFrequency(budgetVariability);
  }
  return frequency;
}

/**
 * Without a period the rollover is off, yet month and balance still get usable values for when it
 * is switched on.
 */
const getRolloverValues = (period: Category['rolloverPeriod']) => ({
  rolloverEnabled: !!period,
  rolloverStartMonth: period?.startMonth ?? getStartOfCurrentMonthISO(),
  rolloverStartingBalance: period?.startingBalance ?? 0,
});

/** For the category, or for a new one, with what the caller gives. */
export function getCategoryFormInitialValues(
  category?: Category,
  given?: Partial<CategoryFormValues>,
): CategoryFormValues {
  const { rolloverPeriod, group } = category ?? {};
  const budgetVariability = category?.budgetVariability ?? DEFAULT_BUDGET_VARIABILITY_IF_UNSET;
  // Worked out ahead of the other values, because a transfer starts out excluded from the budget.
  // A given type beats that of the category's group.
  const type = given?.type ?? group?.type ?? CategoryGroupType.INCOME;
  // What the caller gives is spread last and so overrides everything above it. An empty icon
  // counts as none and is replaced, too.
  return {
    name: category?.name ?? '',
    icon: category?.icon || NEW_CATEGORY_ICON,
    type,
    group: group?.id ?? '',
    budgetVariability,
    excludeFromBudget: category?.excludeFromBudget || type === CategoryGroupType.TRANSFER,
    ...getRolloverValues(rolloverPeriod),
    rolloverFrequency: getFrequencyFor(budgetVariability, rolloverPeriod?.frequency),
    rolloverTargetAmount: rolloverPeriod?.targetAmount ?? null,
    rolloverType: rolloverPeriod?.type ?? null,
    applyRolloverBudgetToFutureMonths: false,
    ...given,
  };
}

/** For the group, or for a new one. */
export function getCategoryGroupFormInitialValues(group?: CategoryGroup): CategoryGroupFormValues {
  return {
    name: group?.name ?? '',
    type: group?.type ?? CategoryGroupType.INCOME,
    budgetVariability: group?.budgetVariability ?? DEFAULT_BUDGET_VARIABILITY_IF_UNSET,
    groupLevelBudgetingEnabled: group?.groupLevelBudgetingEnabled ?? false,
    ...getRolloverValues(group?.rolloverPeriod),
  };
}

/** The monthly budget by which the target is reached in time, if the values ask for one. */
export function getSuggestedMonthlyBudget(values: CategoryFormValues): number | undefined {
  const frequency = ensureEnumValue(BudgetRolloverFrequency, values.rolloverFrequency);
  // A target of 0 is treated like no target at all.
  if (!values.rolloverEnabled || !values.rolloverTargetAmount || !frequency) return undefined;
  const amount = getRolloverSuggestedBudgetAmount(
    frequency,
    values.rolloverTargetAmount,
    values.rolloverStartingBalance,
  );
  // A target of 1200 every six months from a balance of 0 gives 200. With 400 at hand for a target
  // of 100 the result is not positive, so there is no suggestion.
  return amount && amount > 0 ? amount : undefined;
}

/**
 * Builds the complete input, with the form-only switch left out and the name trimmed. The amount
 * for later months stays undefined unless the switch is on and there is a suggestion.
 */
export function toCategoryInput(values: CategoryFormValues): CreateCategoryInput {
  return {
    ...omit(values, ['applyRolloverBudgetToFutureMonths']),
    name: values.name.trim(),
    rolloverStartingBalance: values.rolloverStartingBalance ?? 0,
    rolloverFutureBudgetAllocation: values.applyRolloverBudgetToFutureMonths
      ? getSuggestedMonthlyBudget(values)
      : undefined,
  };
}

export function getCategoryChanges(values: CategoryFormValues, opened: CategoryFormValues): UpdateCategoryInput {
  const input = toCategoryInput(values);
  // Both sides pass through the same conversion, so " Garden " against "Garden", or an emptied
  // balance against 0, is no change.
  const changes = getChanges(input, toCategoryInput(opened));
  return {
    ...completeRolloverChanges(input, changes),
    // In another group, it would take over that group's.
    ...(changes.group && { budgetVariability: values.budgetVariability }),
  };
}

/**
 * Works like getCategoryChanges. The type is dropped on both sides and so never shows up as a
 * change.
 */
export function getCategoryGroupChanges(values: CategoryGroupFormValues, opened: CategoryGroupFormValues) {
  const input = toCategoryGroupInput(values);
  return completeRolloverChanges(input, getChanges(input, toCategoryGroupInput(opened)));
}

/** A new group comes first among those of its type. */
export function toNewCategoryGroupInput(
  values: CategoryGroupFormValues,
  groups: readonly CategoryGroup[],
): CreateCategoryGroupInput {
  // The type is put back, since a new group needs it. The first group of that type in the given
  // order is the one to precede; if there is none, orderBefore is undefined.
  return {
    ...toCategoryGroupInput(values),
    type: values.type,
    orderBefore: groups.find(({ type }) => type === values.type)?.id,
  };
}

/** Without the type, which a group keeps for good. */
export function toCategoryGroupInput({ type: _, ...values }: CategoryGroupFormValues) {
  return {
    ...values,
    name: values.name.trim(),
    rolloverStartingBalance: values.rolloverStartingBalance ?? 0,
    rolloverType: BudgetRolloverPeriodType.Monthly,
  };
}

/**
 * Trims before it checks, so a name of nothing but spaces is refused.
 */
const required = (label: string) => string().trim().required(`${label} is required.`);

/**
 * A new category opens with an empty group unless the caller gives one, so it cannot pass until a
 * group is chosen.
 */
export const categoryFormValidationSchema = object({
  name: required('Name'),
  icon: required('Emoji'),
  type: required('Type of category'),
  group: required('Group'),
});

export const categoryGroupFormValidationSchema = object({ name: required('Name'), type: required('Type of group') });
