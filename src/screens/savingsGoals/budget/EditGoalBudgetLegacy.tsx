/*
 * Edits a goal's month as a single amount with a direction, without naming an account. The form
 * keeps a size and a flag for removal, and saving joins them into one signed number. The goal and
 * the budget settings have to arrive before the form is shown, as its title and the fallback for
 * later months depend on them. After the write come onUpdate and then the way back.
 */
import { isNil } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { useFormContext } from '@/components/forms/FormContext';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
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

/**
 * Words the reach of the checkbox by the goal's target. An amount of 0 counts as a target, since
 * isNil catches just null and undefined.
 */
function describeFutureMonths({ targetAmount, targetDate }: GoalSummaryFieldsFragment) {
  if (isNil(targetAmount)) return 'all future months';
  if (!targetDate) return 'all future months until funded';
  return `all months until ${isoDateToAbbreviatedMonthAndFullYear(targetDate)}`;
}

/**
 * The values are those of isRemoved, hence false for adding.
 */
const DIRECTIONS = [
  { title: 'Add', value: false, icon: 'plus-circle' },
  { title: 'Remove', value: true, icon: 'minus-circle' },
] as const;

interface Values extends MonthAmountValues {
  isRemoved: boolean;
}

/**
 * Has to be rendered inside the EditorForm, whose context holds the values. The minus sign is a
 * prefix on the field and not part of the stored amount.
 */
function GoalAmountFields({ goal, date }: { goal: GoalSummaryFieldsFragment; date: DateTime }) {
  const { values, handleChangeField } = useFormContext<Values>();
  return (
    <>
      <SegmentedControl
        background="base"
        options={DIRECTIONS}
        value={values.isRemoved}
        onChange={handleChangeField('isRemoved')}
      />
      <MonthAmountFields
        date={date}
        amountPrefix={values.isRemoved ? '-' : ''}
        applyToFutureTitle={`Apply to ${describeFutureMonths(goal)}`}
      />
    </>
  );
}

/** Plans one amount for a goal in a month, into it or out of it, wherever the money comes from. */
export function EditGoalBudgetLegacy({ goalId, initialAmount, date, onUpdate }: EditGoalBudgetProps) {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, {
    variables: { id: goalId },
    fetchPolicy: 'cache-first',
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Used for its write function alone, so the query for the plan is skipped.
  const { setBudgetContribution } = useSavingsGoalsBudgetContributions({ goalId, skipQuery: true });
  const settings = useBudgetSettings({ fetchPolicy: 'cache-first' });
  const goal = data?.savingsGoal;

  async function save({ isRemoved, ...values }: Values) {
    const size = values.amount ?? 0;
    // A choice made in the form wins, also when it is false. The initial values leave this field
    // out, so an unset one falls back to the household's preference for the month.
    const applyToFuture =
      values.applyToFuture ?? appliesToFutureAtFirst(date, settings.budgetApplyToFutureMonthsDefault);
    // Checks the size first so that removing nothing gives 0 and not -0. With Remove chosen, 70
    // becomes -70.
    const amount = isRemoved && size ? -size : size;
    // If the handler throws, onUpdate and goBack are skipped and the form's submit fails; if it
    // returns, both run.
    await setBudgetContribution({ month: date, amount, applyToFuture }).catch(alertUnlessRefused);
    await onUpdate?.();
    goBack();
  }

  // The stored amount is split for the form: -50 starts as 50 with Remove chosen, while 0 starts
  // with Add. Failed settings let the form through as well.
  return (
    <Screen screenError={screenError}>
      {goal && (settings.data || settings.error) ? (
        <EditorForm<Values>
          title={goal.name}
          submitTitle="Save"
          initialValues={{ amount: Math.abs(initialAmount), isRemoved: initialAmount < 0 }}
          onSubmit={save}
        >
          <SavingsGoalBudgetCard goal={goal} />
          <GoalAmountFields goal={goal} date={date} />
        </EditorForm>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
