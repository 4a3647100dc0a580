/*
 * Loads a category and works out which budget to show for it. Data flows in steps: the category's
 * type goes into the cash flow, which sets the month; the month goes into the detail query; and
 * the answer decides whether the plan of the month is needed as well. `CategoryDetailScreen` draws
 * the result.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useCategories } from '../shared/useCategories';
import { useCashFlowDetail, type CashFlowDetailRouteProps } from '@/screens/reports/components/useCashFlowDetail';
import { TIMEFRAME_MONTH } from '@common/constants/timeframes';
import { CategoryGroupType, Mobile_CategoryDetailQueryDocument } from '@common/generated/graphql';
import { findBudgetOfCategory, FLEXIBLE_BUDGET_TITLE } from '@common/lib/budget/countingBudget';
import { formatCategory } from '@common/lib/strings';
import { ResetRolloverScreenRoute } from '@/screens/budget/routes';
import { AddEditCategoryScreenRoute } from '../routes';
import type { DetailBudget } from './CategoryBudgetTransactionsSummary';
import { CategoryDetailScreen } from './CategoryDetailScreen';
import { useLeftOutOfBudget } from './useLeftOutOfBudget';
import { hasOwnBudget, toOwnAmounts, useMonthBudget } from './useMonthBudget';

type Props = CashFlowDetailRouteProps & { categoryId: string };

export function CategoryDetailContainer({ categoryId, ...props }: Props) {
  const { goBack, showModal } = useNavigation();
  // The detail's own query needs the month, and choosing the month needs the type.
  const type = useCategories({ fetchPolicy: 'cache-first' }).getCategory(categoryId)?.group.type;
  const cashFlow = useCashFlowDetail({
    ...props,
    subject: { categories: [categoryId] },
    isIncome: type && type === CategoryGroupType.INCOME,
  });
  const { startDate, timeframe } = cashFlow;

  const { data, error, isDataAvailable, refetch } = useQuery(Mobile_CategoryDetailQueryDocument, {
    variables: { categoryId, month: startDate },
  });
  // Empty both while loading and when the answer holds no such category. `isMissing` tells the two
  // apart by looking at `data`.
  const category = data?.category;
  const own = category?.budgetAmountsForMonth;
  const isLeftOut = !!category?.excludeFromBudget;
  // True when the category may count against a budget that it shares, either its group's or the
  // flexible one. With a budget of its own, an exclusion, or a period other than a month, the plan
  // is skipped.
  const mayShare = !!own && !hasOwnBudget(own) && !isLeftOut && timeframe === TIMEFRAME_MONTH;
  const leftOut = useLeftOutOfBudget({ cashFlow, actual: own?.actualAmount });
  const plan = useMonthBudget(startDate, { skip: !mayShare });
  // An error takes over the screen only while there is no data. The plan isn't part of this retry,
  // because it has its own below the cash flow.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: () => Promise.all([refetch(), cashFlow.detail.onRefresh()]),
  });
  useReloadOn(['budget', 'categories', 'transactions'], refetch);

  // The screen reads `undefined` as loading and an empty list as no budget. When the plan fails to
  // load, this stays undefined, but the screen looks at `onRetryBudget` first and offers the
  // retry.
  function getBudgets(): DetailBudget[] | undefined {
    if (!category || (mayShare && !plan.data)) return undefined;
    const budget = mayShare && plan.data ? findBudgetOfCategory(plan.data, categoryId) : undefined;
    if (budget?.kind === 'flexible') {
      const note = `${category.name} has no budget of its own. It counts in this one.`;
      return [{ title: FLEXIBLE_BUDGET_TITLE, amounts: budget.amounts, note }];
    }
    if (budget?.kind === 'group') {
      const { name } = category.group;
      return [{ title: name, amounts: budget.amounts, note: `${name} is budgeted as a whole.` }];
    }
    // Empty without amounts for the month, and also when the plan holds no budget that the
    // category counts against.
    if (!own || (mayShare && !budget)) return [];
    // A category that is left out of the budget gets here too, but the screen then shows
    // `reasonForNoBudget` in place of these amounts.
    return [
      {
        amounts: toOwnAmounts(own),
        rolloverStartingBalance: category.rolloverPeriod?.startingBalance,
        onPressResetRollover: () => showModal(ResetRolloverScreenRoute, { categoryId, startMonth: startDate }),
      },
    ];
  }

  return (
    <CategoryDetailScreen
      title={category ? formatCategory(category) : undefined}
      cashFlow={cashFlow}
      budgets={getBudgets()}
      onRetryBudget={plan.error ? plan.refetch : undefined}
      areAmountsOld={!isDataAvailable || plan.isOld}
      leftOut={leftOut}
      reasonForNoBudget={isLeftOut ? 'This category is left out of the budget.' : undefined}
      isMissing={!!data && !category}
      screenError={screenError}
      onEdit={() =>
        showModal(AddEditCategoryScreenRoute, {
          categoryId,
          // Once it is deleted, there is nothing left to show here.
          afterSubmit: (saved) => !saved && goBack(),
        })
      }
      onRefresh={() => Promise.all([refetch(), plan.refetch()])}
    />
  );
}
