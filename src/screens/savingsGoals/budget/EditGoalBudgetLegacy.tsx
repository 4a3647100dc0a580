import { isNil } from 'es-toolkit';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { MonthAmountFields, type MonthAmountValues } from '@/screens/budget/components/MonthAmountFields';
import { useBudgetSettings } from '@/screens/budget/useBudgetSettings';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { appliesToFutureAtFirst } from '@common/lib/budget/futureMonths';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { SavingsGoalBudgetCard } from '../components/SavingsGoalBudgetCard';
import { useSavingsGoalsBudgetContributions } from '../components/useSavingsGoalsBudgetContributions';
import type { EditGoalBudgetProps } from './EditGoalBudgetScreen';

function describeFutureMonths({ targetAmount, targetDate }: GoalSummaryFieldsFragment) {
  if (isNil(targetAmount)) return 'all future months';
  if (!targetDate) return 'all future months until funded';
  return `all months until ${isoDateToAbbreviatedMonthAndFullYear(targetDate)}`;
}

/** Plans one amount for a goal in a month, wherever the money comes from. */
export function EditGoalBudgetLegacy({ goalId, initialAmount, date, onUpdate }: EditGoalBudgetProps) {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, {
    variables: { id: goalId },
    fetchPolicy: 'cache-first',
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const { setBudgetContribution } = useSavingsGoalsBudgetContributions({ goalId, skipQuery: true });
  const settings = useBudgetSettings({ fetchPolicy: 'cache-first' });
  const goal = data?.savingsGoal;

  async function save({ amount, ...values }: MonthAmountValues) {
    const applyToFuture =
      values.applyToFuture ?? appliesToFutureAtFirst(date, settings.budgetApplyToFutureMonthsDefault);
    await setBudgetContribution({ month: date, amount: amount ?? 0, applyToFuture }).catch(alertUnlessRefused);
    await onUpdate?.();
    goBack();
  }

  return (
    <Screen screenError={screenError}>
      {goal && (settings.data || settings.error) ? (
        <EditorForm<MonthAmountValues>
          title={goal.name}
          submitTitle="Save"
          initialValues={{ amount: initialAmount }}
          onSubmit={save}
        >
          <SavingsGoalBudgetCard goal={goal} />
          <MonthAmountFields date={date} applyToFutureTitle={`Apply to ${describeFutureMonths(goal)}`} />
        </EditorForm>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
