/*
 * Draws the goal of a transaction as a button row, from the state that the shared hook works out.
 * Pressing it opens the choice of goals, unless the goal is loading or the link is refused.
 */
import { View } from 'react-native';
import { InputRow } from '@/components/forms/InputRow';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { LinkingRefusalText } from './LinkingRefusalText';
import { useTransactionGoal, type TransactionGoalProps } from './useTransactionGoal';

/** A longer name needs the room of the picture. */
const MAX_NAME_BESIDE_PICTURE = 24;

/** The goal of a transaction, as a row of its detail. */
export function LinkTransactionToSavingsGoalField(props: TransactionGoalProps) {
  // A refusal takes the place of the note below the row.
  const { label, goal, refusal, note, isLoading, openGoals } = useTransactionGoal(props);
  // A name of 23 characters still gets the picture, one of 24 doesn't. Without a goal there is no
  // picture either.
  const hasPicture = goal && goal.name.length < MAX_NAME_BESIDE_PICTURE;

  return (
    <InputRow.Button
      title={label}
      value={goal?.name}
      placeholder={DEFAULT_NO_GOAL_LABEL}
      primitiveValueProps={{ lines: 2 }}
      icon={hasPicture && <RoundedGoalImage {...goal} size="md" />}
      loading={isLoading}
      disabled={isLoading || !!refusal}
      hideChevron={!goal}
      showDivider
      description={
        refusal ? (
          <View className="mt-sm rounded-md bg-background-secondary px-xs py-2xs">
            <LinkingRefusalText refusal={refusal} />
          </View>
        ) : (
          note
        )
      }
      onPress={openGoals}
    />
  );
}
