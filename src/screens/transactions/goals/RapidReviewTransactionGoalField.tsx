/*
 * Shows the goal found by the shared choice hook on a review card, and opens the choice of goals
 * when pressed.
 */
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { CardField } from '../review/card/CardField';
import { useTransactionGoalChoice, type TransactionGoalChoice } from './useTransactionGoalChoice';

/** The earlier goal of a transaction, as a row of its review card. */
export function RapidReviewTransactionGoalField(choice: TransactionGoalChoice) {
  // Without a goal, the row shows the "no goal" label and no picture.
  const { goal, openGoals } = useTransactionGoalChoice(choice);
  return (
    <CardField
      label="Goal"
      value={goal?.name ?? DEFAULT_NO_GOAL_LABEL}
      icon={goal && <RoundedGoalImage {...goal} size="md" />}
      onPress={openGoals}
    />
  );
}
