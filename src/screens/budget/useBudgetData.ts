import type { DateTime } from 'luxon';
import { useMemo } from 'react';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { BudgetSystem } from '@common/generated/graphql';
import { rolloverDisplayBudgetAdapter } from '@common/lib/budget/displayBudget';
import { budgetSummaryAdapter, type BudgetFlags } from '@common/lib/budget/summary';
import { parseISODate, toISODate } from '@common/lib/dates';
import { getDateRangeForBudgetStartDate } from './budgetHelpers';
import { BUDGET_DATA_QUERY } from './documents';

type Options = BudgetFlags & {
  /** Groups the expenses by their buckets, or not, whatever the household's system is. */
  forceGroupByVariability?: boolean;
  shouldUseMockData?: boolean;
  skip?: boolean;
};

/** One month of the budget: its totals, and the groups and rows to list. `date` is the month's first day. */
export function useBudgetData(date: DateTime, options: Options = {}) {
  const {
    forceGroupByVariability,
    isSavingsGoalsEnabled = false,
    isDebtPaydownInBudgetEnabled = false,
    shouldUseMockData = false,
    skip,
  } = options;
  const { data, ...result } = useMockableQuery(BUDGET_DATA_QUERY, shouldUseMockData, {
    variables: getDateRangeForBudgetStartDate(date),
    skip,
  });
  const isFlexBudgetSystem = data?.budgetSystem === BudgetSystem.FIXED_AND_FLEX;
  const isFlexBudgetingEnabled = forceGroupByVariability ?? isFlexBudgetSystem;
  // While another month loads, the last one stays: `budgetListData` says which it is, and `isDataAvailable` is false.
  const loadedMonth = result.isDataAvailable ? undefined : data?.budgetData.totalsByMonth[0]?.month;
  const month = loadedMonth ?? toISODate(date);

  const { budgetSummaryData, budgetListData } = useMemo(() => {
    if (!data) return { budgetSummaryData: [] };
    const shared = { data, date: parseISODate(month), isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled };
    const summaryData = budgetSummaryAdapter(shared);
    return {
      budgetSummaryData: summaryData,
      budgetListData: rolloverDisplayBudgetAdapter({ ...shared, summaryData, isFlexBudgetingEnabled }),
    };
  }, [data, month, isFlexBudgetingEnabled, isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled]);

  return {
    ...result,
    budgetSummaryData,
    budgetListData,
    budgetStatusData: data?.budgetStatus,
    isFlexBudgetSystem,
  };
}
