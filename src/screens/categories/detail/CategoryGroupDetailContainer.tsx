/*
 * Loads a category group and works out the budgets to show for it, which can be several: beside
 * its own there may be the flexible one that some of its categories share. The group's type goes
 * into the cash flow, which sets the month for the group's amounts. The plan of the month is
 * loaded only where those amounts may not be enough, and `CategoryDetailScreen` draws the result.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useCategories } from '../shared/useCategories';
import { useCashFlowDetail, type CashFlowDetailRouteProps } from '@/screens/reports/components/useCashFlowDetail';
import { TIMEFRAME_MONTH } from '@common/constants/timeframes';
import { CategoryGroupType, Mobile_CategoryGroupDetailContainerQueryDocument } from '@common/generated/graphql';
import { findBudgetsOfGroup, FLEXIBLE_BUDGET_TITLE } from '@common/lib/budget/countingBudget';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import { ResetRolloverScreenRoute } from '@/screens/budget/routes';
import { AddEditCategoryGroupScreenRoute } from '../routes';
import type { DetailBudget } from './CategoryBudgetTransactionsSummary';
import { CategoryDetailScreen } from './CategoryDetailScreen';
import { useLeftOutOfBudget } from './useLeftOutOfBudget';
import { hasOwnBudget, toOwnAmounts, useMonthBudget } from './useMonthBudget';

type Props = CashFlowDetailRouteProps & { categoryGroupId: string };

export function CategoryGroupDetailContainer({ categoryGroupId, ...props }: Props) {
  const { goBack, showModal } = useNavigation();
  // The detail's own query needs the month, and choosing the month needs the type.
  const type = useCategories({ fetchPolicy: 'cache-first' }).getCategoryGroup(categoryGroupId)?.type;
  const cashFlow = useCashFlowDetail({
    ...props,
    subject: { categoryGroups: [categoryGroupId] },
    isIncome: type && type === CategoryGroupType.INCOME,
  });

  const { startDate, timeframe } = cashFlow;
  const isFlexBudgeting = useIsFlexBudgeting();

  const { data, error, isDataAvailable, refetch } = useQuery(Mobile_CategoryGroupDetailContainerQueryDocument, {
    variables: { categoryGroupId, month: startDate },
  });
  const group = data?.categoryGroup;
  const own = group?.budgetAmountsForMonth;
  // Decides when the plan is needed and whether the rollover can be reset here. A group budgeted
  // as a whole needs the plan only if it has no budget of its own. Any other group needs it under
  // flexible budgeting, even when it has amounts itself.
  const isWhole = !!group?.groupLevelBudgetingEnabled;
  // Some of its categories may have a budget of their own, and others share the flexible one.
  const mayShare = !!own && (isWhole ? !hasOwnBudget(own) : isFlexBudgeting) && timeframe === TIMEFRAME_MONTH;
  // With the group's id, the reason can name the categories that are left out, as in "Left out of
  // the budget: Gifts".
  const leftOut = useLeftOutOfBudget({ cashFlow, actual: own?.actualAmount, categoryGroupId });
  const plan = useMonthBudget(startDate, { skip: !mayShare });
  // Retries the cash flow along with the group, since the error takes the place of both.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: () => Promise.all([refetch(), cashFlow.detail.onRefresh()]),
  });
  useReloadOn(['budget', 'categories', 'transactions'], refetch);

  function getBudgets(): DetailBudget[] | undefined {
    if (!group || (mayShare && !plan.data)) return undefined;
    // Goes with the group's own amounts, and not with the flexible budget, whose rollover isn't
    // the group's. Without the handler, the card still tells the rollover but has no button to
    // reset it.
    const ofGroup = {
      rolloverStartingBalance: group.rolloverPeriod?.startingBalance,
      onPressResetRollover: isWhole
        ? () => showModal(ResetRolloverScreenRoute, { categoryGroupId, startMonth: startDate })
        : undefined,
    };
    // Past the check above, missing plan data can only mean that the plan isn't needed, so the
    // group's own amounts do.
    if (!mayShare || !plan.data) return own ? [{ ...ofGroup, amounts: toOwnAmounts(own) }] : [];
    const budgets = findBudgetsOfGroup(plan.data, categoryGroupId);
    return budgets.map(({ kind, amounts }) => {
      if (kind !== 'flexible') return { ...ofGroup, amounts };
      // If one category has a budget and another shares the flexible one, there are two budgets,
      // and the note reads "The other categories count in this one." If the flexible budget is the
      // only one, the note starts with the group's name instead.
      const sharing =
        budgets.length > 1 ? 'The other categories count' : `${group.name} has no budget of its own. It counts`;
      return { title: FLEXIBLE_BUDGET_TITLE, amounts, note: `${sharing} in this one.` };
    });
  }

  // `afterSubmit` gets a flag here that is true after a deletion, while the category's form passes
  // something that is empty then. The two conditions for going back are therefore opposites.
  return (
    <CategoryDetailScreen
      title={group?.name}
      cashFlow={cashFlow}
      budgets={getBudgets()}
      onRetryBudget={plan.error ? plan.refetch : undefined}
      areAmountsOld={!isDataAvailable || plan.isOld}
      leftOut={leftOut}
      isMissing={!!data && !group}
      screenError={screenError}
      onEdit={() =>
        showModal(AddEditCategoryGroupScreenRoute, {
          categoryGroupId,
          // Once it is deleted, there is nothing left to show here.
          afterSubmit: (isDeleted) => isDeleted && goBack(),
        })
      }
      onRefresh={() => Promise.all([refetch(), plan.refetch()])}
    />
  );
}
