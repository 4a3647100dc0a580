import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useCategories } from '../shared/useCategories';
import { useCashFlowDetail, type CashFlowDetailRouteProps } from '@/screens/reports/components/useCashFlowDetail';
import { CategoryGroupType, Mobile_CategoryGroupDetailContainerQueryDocument } from '@common/generated/graphql';
import { ResetRolloverScreenRoute } from '@/screens/budget/routes';
import { AddEditCategoryGroupScreenRoute } from '../routes';
import { CategoryDetailScreen } from './CategoryDetailScreen';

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

  const { startDate } = cashFlow;

  const { data, error, isDataAvailable, refetch } = useQuery(Mobile_CategoryGroupDetailContainerQueryDocument, {
    variables: { categoryGroupId, month: startDate },
  });
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: () => Promise.all([refetch(), cashFlow.detail.onRefresh()]),
  });
  useReloadOn(['budget', 'categories', 'transactions'], refetch);
  const group = data?.categoryGroup;

  return (
    <CategoryDetailScreen
      title={group?.name}
      cashFlow={cashFlow}
      amounts={group?.budgetAmountsForMonth}
      areAmountsOld={!isDataAvailable}
      rolloverStartingBalance={group?.rolloverPeriod?.startingBalance}
      isMissing={!!data && !group}
      screenError={screenError}
      onEdit={() =>
        showModal(AddEditCategoryGroupScreenRoute, {
          categoryGroupId,
          // Once it is deleted, there is nothing left to show here.
          afterSubmit: (isDeleted) => isDeleted && goBack(),
        })
      }
      onRefresh={refetch}
      onPressResetRollover={
        group?.groupLevelBudgetingEnabled
          ? () => showModal(ResetRolloverScreenRoute, { categoryGroupId, startMonth: startDate })
          : undefined
      }
    />
  );
}
