/*
 * Draws the same goal state as the row of the detail, but in the form of a review card, with the
 * refusal as a note.
 */
import { QelSpinner } from '@/components/qel/QelSpinner';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { CardField } from '../review/card/CardField';
import { LinkingRefusalText } from './LinkingRefusalText';
import { useTransactionGoal, type TransactionGoalProps } from './useTransactionGoal';

/** The goal of a transaction, as a row of its review card. */
export function RapidReviewTransactionSpendFromGoalField(props: TransactionGoalProps) {
  const { label, goal, refusal, isLoading, openGoals } = useTransactionGoal(props);
  // A known refusal wins over loading and shows no spinner. While waiting, the value is empty, so
  // the card doesn't claim that there is no goal before this is known.
  const isWaiting = isLoading && !refusal;

  return (
    <CardField
      label={label}
      value={goal?.name ?? (refusal || isWaiting ? '' : DEFAULT_NO_GOAL_LABEL)}
      icon={isWaiting ? <QelSpinner size="md" /> : goal && <RoundedGoalImage {...goal} size="md" />}
      note={refusal && <LinkingRefusalText refusal={refusal} />}
      onPress={isWaiting || refusal ? undefined : openGoals}
    />
  );
}
