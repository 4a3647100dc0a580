/*
 * Works out how rows and month totals will read after a plan is edited, before the stored result
 * is known. The row's entries in the edit's range get the new amount, and the totals move by the
 * difference from the old one. Both return new objects and leave their input as it was, so the old
 * row remains available for the totals.
 */
import type { DateTime } from 'luxon';
import {
  BudgetVariability,
  CategoryGroupType,
  type BudgetRowAmountsFieldsFragment as MonthlyAmounts,
  type BudgetTotalsByMonthFieldsFragment as MonthTotals,
} from '../../generated/graphql';
import { parseISODate, toISODate } from '../dates';
import type { Maybe } from '../guards';

type BudgetRow = { monthlyAmounts: readonly MonthlyAmounts[] };

/** A category, or a category group. */
type BudgetRecord = { budgetVariability?: Maybe<BudgetVariability> } & (
  { group: { type: CategoryGroupType } } | { type: CategoryGroupType }
);

/**
 * Leads from a bucket to the field that holds its total.
 */
const BUCKET_TOTALS = {
  [BudgetVariability.FIXED]: 'totalFixedExpenses',
  [BudgetVariability.FLEXIBLE]: 'totalFlexibleExpenses',
  [BudgetVariability.NON_MONTHLY]: 'totalNonMonthlyExpenses',
} as const;

type TotalName = 'totalIncome' | 'totalExpenses' | (typeof BUCKET_TOTALS)[BudgetVariability];

/**
 * An edit for the future covers its start month and all later ones: started in March, it reaches
 * April but not February. Any other edit needs an exact match of the date string, so `startDate`
 * must be the day that the entries carry.
 */
export const shouldApplyUpdateToMonth = (edit: { month: string; startDate: DateTime; applyToFuture?: boolean }) =>
  edit.applyToFuture ? parseISODate(edit.month) >= edit.startDate : edit.month === toISODate(edit.startDate);

/** A row as it will read once the new plan is stored. */
export const getOptimisticMonthlyAmounts = <Row extends BudgetRow>(
  row: Row,
  amount: number,
  startDate: DateTime,
  applyToFuture?: boolean,
): Row => ({
  ...row,
  monthlyAmounts: row.monthlyAmounts.map((entry) =>
    shouldApplyUpdateToMonth({ month: entry.month, startDate, applyToFuture })
      ? {
          ...entry,
          plannedCashFlowAmount: amount,
          nextPlannedAmount: applyToFuture ? amount : entry.nextPlannedAmount,
          // Without a plan there is none, and then what was spent counts from the start.
          remainingAmount:
            (entry.remainingAmount ?? -(entry.actualAmount ?? 0)) + amount - (entry.plannedCashFlowAmount ?? 0),
        }
      : entry,
  ),
});

/**
 * Raising a plan from 200 to 250 gives 50, and a month without a plan counts as 0. On a row that
 * already holds the new amount the result would be 0, and the totals wouldn't move.
 */
export const calculateAmountDifference = ({ monthlyAmounts }: BudgetRow, amount: number, month: string) =>
  amount - (monthlyAmounts.find((entry) => entry.month === month)?.plannedCashFlowAmount ?? 0);

/**
 * Plan and remainder move together, since an edit leaves the spending alone. With 1600 planned and
 * 500 remaining, a difference of 50 gives 1650 and 550.
 */
const moveTotals = (totals: MonthTotals, difference: number, names: readonly TotalName[]): MonthTotals => ({
  ...totals,
  ...Object.fromEntries(
    names.map((name) => {
      const { plannedAmount, remainingAmount, ...rest } = totals[name];
      return [
        name,
        {
          ...rest,
          plannedAmount: (plannedAmount ?? 0) + difference,
          remainingAmount: (remainingAmount ?? 0) + difference,
        },
      ];
    }),
  ),
});

/**
 * A category carries its group, while a group has the type itself, so the presence of `group`
 * tells them apart.
 */
const isIncomeItem = (item: BudgetRecord) =>
  ('group' in item ? item.group.type : item.type) === CategoryGroupType.INCOME;

/** A month's totals after the edit of a category or group. The row is the one from before it. */
export const getOptimisticTotalsAmounts = (
  item: BudgetRecord,
  totals: MonthTotals,
  row: BudgetRow,
  amount: number,
  month: string,
) =>
  moveTotals(totals, calculateAmountDifference(row, amount, month), [
    isIncomeItem(item) ? 'totalIncome' : 'totalExpenses',
    ...(item.budgetVariability ? [BUCKET_TOTALS[item.budgetVariability]] : []),
  ]);

/**
 * The flexible budget belongs to no single category or group, so the two totals that it moves are
 * fixed.
 */
export const getOptimisticTotalsAmountsForFlexibleBudget = (
  totals: MonthTotals,
  row: BudgetRow,
  amount: number,
  month: string,
) => moveTotals(totals, calculateAmountDifference(row, amount, month), ['totalExpenses', 'totalFlexibleExpenses']);
