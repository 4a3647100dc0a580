/*
 * Rewrites the cached budget so that a changed plan shows in its row, in the sum of its group and
 * in the totals of the months it reaches. The edit of a row happens inside `cache.modify`, which
 * also collects the rows as they were before. The month totals are separate cache entries and are
 * adjusted afterwards from those earlier rows, because the change is the difference between old
 * and new plan. A flexible budget departs from this: its categories leave the totals alone, and
 * the bucket has a function of its own.
 */
import type { ApolloCache, Reference } from '@apollo/client';
import type { DateTime } from 'luxon';
import {
  BudgetCategoryFieldsFragmentDoc,
  BudgetCategoryGroupFieldsFragmentDoc,
  BudgetSystem,
  BudgetTotalsByMonthFieldsFragmentDoc,
  BudgetVariability,
  type BudgetRowAmountsFieldsFragment as MonthlyAmounts,
  type BudgetTotalsByMonthFieldsFragment as MonthTotals,
} from '@common/generated/graphql';
import {
  calculateAmountDifference,
  getOptimisticMonthlyAmounts,
  getOptimisticTotalsAmounts,
  getOptimisticTotalsAmountsForFlexibleBudget,
  shouldApplyUpdateToMonth,
} from '@common/lib/budget/optimisticAmounts';
import { getVariability } from '@common/lib/budget/variability';
import { parseISODate } from '@common/lib/dates';

type Row = { monthlyAmounts: MonthlyAmounts[] };

/** One loaded range of months, as the cache keeps it. */
interface StoredBudget {
  /**
   * Categories and groups are stored as references, so their ids have to be read with `readField`
   * and not as plain properties.
   */
  monthlyAmountsByCategory: (Row & { category: Reference })[];
  monthlyAmountsByCategoryGroup: (Row & { categoryGroup: Reference })[];
  monthlyAmountsForFlexExpense: Row;
}

/**
 * `amount` is the new plan itself, not the change to it.
 */
type Edit = { startDate: DateTime; amount: number; applyToFuture?: boolean };

/**
 * Considers just the months that this row has loaded, so an edit that reaches further ahead stops
 * at the end of the row.
 */
const getReachedMonths = ({ monthlyAmounts }: Row, edit: Edit) =>
  monthlyAmounts.flatMap(({ month }) => (shouldApplyUpdateToMonth({ ...edit, month }) ? [month] : []));

const rewrite = <EditedRow extends Row>(row: EditedRow, { amount, startDate, applyToFuture }: Edit) =>
  getOptimisticMonthlyAmounts(row, amount, startDate, applyToFuture);

/** Moves a group's sum with the plan of one of its categories. */
const followCategory = <GroupRow extends Row>(group: GroupRow, category: Row, edit: Edit) =>
  getReachedMonths(category, edit).reduce((row, month) => {
    // A group without an entry or a plan for the month counts as 0.
    const planned = row.monthlyAmounts.find((entry) => entry.month === month)?.plannedCashFlowAmount ?? 0;
    // Needs the category row from before the edit. If its plan rises from 100 to 120 and the group
    // has 400, the group gets 420.
    const amount = planned + calculateAmountDifference(category, edit.amount, month);
    // One month at a time and without `applyToFuture`, because the old plans, and so the
    // differences, can vary from month to month.
    return rewrite(row, { amount, startDate: parseISODate(month) });
  }, group);

function updateTotals(
  cache: ApolloCache,
  row: Row,
  edit: Edit,
  getTotals: (totals: MonthTotals, month: string) => MonthTotals,
) {
  for (const month of getReachedMonths(row, edit)) {
    // Totals that aren't in the cache arrive as null, which is passed back and leaves the cache as
    // it is.
    cache.updateFragment(
      {
        id: cache.identify({ __typename: 'BudgetMonthTotals', month }),
        fragment: BudgetTotalsByMonthFieldsFragmentDoc,
        fragmentName: 'BudgetTotalsByMonthFields',
      },
      (totals) => totals && getTotals(totals, month),
    );
  }
}

function readCategory(cache: ApolloCache, id: string) {
  const category = cache.readFragment({
    id: `Category:${id}`,
    fragment: BudgetCategoryFieldsFragmentDoc,
    fragmentName: 'BudgetCategoryFields',
  });
  // Brings the category's group along, so that the caller gets the same shape as from `readGroup`
  // and can find the group row to adjust.
  return category && { group: category.group, variability: getVariability(category.group, category) };
}

function readGroup(cache: ApolloCache, id: string) {
  const group = cache.readFragment({
    id: `CategoryGroup:${id}`,
    fragment: BudgetCategoryGroupFieldsFragmentDoc,
    fragmentName: 'BudgetCategoryGroupFields',
  });
  return group && { group, variability: getVariability(group) };
}

/** Shows a new plan in every loaded month that it reaches. For the `update` of a write, which withdraws it on failure. */
export function optimisticUpdateCacheForCategoryOrGroup(
  cache: ApolloCache,
  { id, isGroup, ...edit }: Edit & { id: string; isGroup: boolean },
) {
  const record = isGroup ? readGroup(cache, id) : readCategory(cache, id);
  // Without the cached record neither type nor variability is known, so nothing is changed.
  if (!record) return;
  const { group, variability } = record;
  const item = { type: group.type, budgetVariability: variability };
  // Filled inside the modifier below and read after it, so the totals can't be updated any
  // earlier.
  const editedRows: Row[] = [];
  let isFlexBudgeting = false;

  cache.modify<{ budgetData: StoredBudget }>({
    fields: {
      // Apollo runs this for each stored `budgetData`, whatever its arguments, so every loaded
      // range gets the edit.
      budgetData(stored, { readField }) {
        const budget = stored as StoredBudget;
        isFlexBudgeting = readField('budgetSystem') === BudgetSystem.FIXED_AND_FLEX;
        const isGroupRow = (row: StoredBudget['monthlyAmountsByCategoryGroup'][number]) =>
          readField('id', row.categoryGroup) === group.id;
        const isCategoryRow = (row: StoredBudget['monthlyAmountsByCategory'][number]) =>
          readField('id', row.category) === id;

        const edited = isGroup
          ? budget.monthlyAmountsByCategoryGroup.find(isGroupRow)
          : budget.monthlyAmountsByCategory.find(isCategoryRow);
        // Returning the same value tells Apollo that this range has not changed.
        if (!edited) return stored;
        // The row before the edit, which the totals need to work out the difference.
        editedRows.push(edited);

        return {
          ...budget,
          monthlyAmountsByCategory: budget.monthlyAmountsByCategory.map((row) =>
            row === edited ? rewrite(row, edit) : row,
          ),
          monthlyAmountsByCategoryGroup: budget.monthlyAmountsByCategoryGroup.map((row) => {
            if (row === edited) return rewrite(row, edit);
            // Reached by the group row when one of its categories was edited. For an edited group,
            // the line above has already dealt with its row.
            return isGroupRow(row) ? followCategory(row, edited, edit) : row;
          }),
        };
      },
    },
  });

  // The flexible categories only share out what the flexible budget has planned.
  if (isFlexBudgeting && variability === BudgetVariability.FLEXIBLE) return;
  for (const row of editedRows) {
    updateTotals(cache, row, edit, (totals, month) =>
      getOptimisticTotalsAmounts(item, totals, row, edit.amount, month),
    );
  }
}

/** The same for the flexible budget as a whole. */
export function optimisticUpdateCacheForFlexBudget(cache: ApolloCache, edit: Edit) {
  const editedRows: Row[] = [];
  cache.modify<{ budgetData: StoredBudget }>({
    fields: {
      budgetData(stored) {
        const budget = stored as StoredBudget;
        // Keeps the row from before the edit for the totals. Category and group rows stay as they
        // are, since the bucket's plan is stored apart from them.
        editedRows.push(budget.monthlyAmountsForFlexExpense);
        return { ...budget, monthlyAmountsForFlexExpense: rewrite(budget.monthlyAmountsForFlexExpense, edit) };
      },
    },
  });
  for (const row of editedRows) {
    updateTotals(cache, row, edit, (totals, month) =>
      getOptimisticTotalsAmountsForFlexibleBudget(totals, row, edit.amount, month),
    );
  }
}
