import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useCategories } from '../shared/useCategories';
import { useCashFlowDetail, type CashFlowDetailRouteProps } from '@/screens/reports/components/useCashFlowDetail';
import { CategoryGroupType, Mobile_CategoryDetailQueryDocument } from '@common/generated/graphql';
import { formatCategory } from '@common/lib/strings';
import { ResetRolloverScreenRoute } from '@/screens/budget/routes';
import { AddEditCategoryScreenRoute } from '../routes';
import { CategoryDetailScreen } from './CategoryDetailScreen';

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
  const { startDate } = cashFlow;

  const { data, error, isDataAvailable, refetch } = useQuery(Mobile_CategoryDetailQueryDocument, {
    variables: { categoryId, month: startDate },
  });
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: () => Promise.all([refetch(), cashFlow.detail.onRefresh()]),
  });
  useReloadOn(['budget', 'categories', 'transactions'], refetch);
  const category = data?.category;

  function getReasonForNoBudget() {
    if (category?.excludeFromBudget) return 'This category is left out of the budget.';
    if (category?.group.groupLevelBudgetingEnabled) return `${category.group.name} is budgeted as a whole.`;
    return undefined;
  }

  return (
    <CategoryDetailScreen
      title={category ? formatCategory(category) : undefined}
      cashFlow={cashFlow}
      amounts={category?.budgetAmountsForMonth}
      areAmountsOld={!isDataAvailable}
      rolloverStartingBalance={category?.rolloverPeriod?.startingBalance}
      reasonForNoBudget={getReasonForNoBudget()}
      isMissing={!!data && !category}
      screenError={screenError}
      onEdit={() =>
        showModal(AddEditCategoryScreenRoute, {
          categoryId,
          // Once it is deleted, there is nothing left to show here.
          afterSubmit: (saved) => !saved && goBack(),
        })
      }
      onRefresh={refetch}
      onPressResetRollover={() => showModal(ResetRolloverScreenRoute, { categoryId, startMonth: startDate })}
    />
  );
}
