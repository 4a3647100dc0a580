import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getDateRangeForBudgetStartDate } from '@/screens/budget/budgetHelpers';
import { BUDGET_DATA_QUERY } from '@/screens/budget/documents';
import type { BudgetMonthAmountsFieldsFragment } from '@common/generated/graphql';
import { toBudgetAmounts } from '@common/lib/budget/amounts';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

/** Without a plan or a fund of its own, a category may count against another budget, which the whole one tells. */
export const hasOwnBudget = (amounts: Maybe<BudgetMonthAmountsFieldsFragment>) =>
  !!amounts?.plannedAmount || !!amounts?.rolloverType;

export const toOwnAmounts = ({ plannedAmount, ...amounts }: BudgetMonthAmountsFieldsFragment) =>
  toBudgetAmounts({ ...amounts, plannedCashFlowAmount: plannedAmount });

/** The whole budget of the month that begins on this day. */
export function useMonthBudget(month: string, { skip }: { skip: boolean }) {
  const { data, error, isDataAvailable, refetch } = useQuery(BUDGET_DATA_QUERY, {
    variables: getDateRangeForBudgetStartDate(parseISODate(month)),
    skip,
  });
  const reload = () => (skip ? undefined : refetch());
  useReloadOn(['budget', 'categories', 'transactions'], reload);
  return { data, error: !skip && !data && error, isOld: !skip && !isDataAvailable, refetch: reload };
}
