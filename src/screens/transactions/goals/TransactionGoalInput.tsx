/*
 * Shows the goal found by the shared choice hook as a button row, which opens the choice of goals
 * when pressed.
 */
import { InputRow } from '@/components/forms/InputRow';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { useTransactionGoalChoice, type TransactionGoalChoice } from './useTransactionGoalChoice';

interface Props extends TransactionGoalChoice {
  /**
   * Also takes away the chevron that is otherwise kept in place.
   */
  disabled?: boolean;
}

/** The earlier goal of a transaction, as a row of a form. */
export function TransactionGoalInput({ disabled, ...choice }: Props) {
  // The hook gets the choice without the disabled flag, which concerns the row alone.
  const { goal, isLoadingInitialData, openGoals } = useTransactionGoalChoice(choice);
  return (
    <InputRow.Button
      title="Goal"
      placeholder="Select goal..."
      value={goal?.name ?? undefined}
      primitiveValueProps={{ lines: 1 }}
      icon={goal && <RoundedGoalImage {...goal} size="md" />}
      loading={isLoadingInitialData}
      disabled={isLoadingInitialData || disabled}
      alwaysShowChevron={!disabled}
      showDivider
      onPress={openGoals}
    />
  );
}
