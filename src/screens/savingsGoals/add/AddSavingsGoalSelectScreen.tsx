/*
 * Lists the kinds of goal on offer and creates a goal as soon as one is pressed. The hook supplies
 * the options, the counts of existing goals and the create call, while the screen tracks which
 * option is under way. The id of the created goal is the one thing handed on to the targets step.
 */
import { useState } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { TRY_LATER } from '@common/copy/general';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { AddSavingsGoalTargetsScreenRoute } from '../routes';
import { AddSavingsGoalOptionCard } from './AddSavingsGoalOptionCard';
import { useSavingsGoalsNewSelect, type GoalOption } from './useSavingsGoalsNewSelect';

/** The first step of adding a goal: what it is for. A press makes the goal, which the next steps then fill in. */
export function AddSavingsGoalSelectScreen() {
  const { push } = useNavigation();
  const { goalOptions, existingCounts, error, refetch, createGoal } = useSavingsGoalsNewSelect();
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  // The objective of the option being created, or undefined when idle. It blocks all cards and
  // marks the one with the spinner, which works because objectives also serve as the keys of the
  // list.
  const [chosen, setChosen] = useState<string>();

  async function choose(option: GoalOption) {
    // Set before the request starts, so that a second press does not create a second goal.
    setChosen(option.objective);
    try {
      // The next step loads the goal by this id, so it cannot open before the goal exists.
      const { id } = await createGoal(option);
      push(AddSavingsGoalTargetsScreenRoute, { goalId: id });
    } catch (failure) {
      // Handled here because the press handler ignores the promise. The user stays on the list and
      // can choose again.
      alertFailedWrite(failure, TRY_LATER);
    } finally {
      // Needed after success too: a user who comes back to this screen would otherwise find the
      // cards still disabled.
      setChosen(undefined);
    }
  }

  return (
    <Screen screenError={screenError}>
      {goalOptions ? (
        <PageBody>
          <QelText role="heading" aria-level={1} size="lg" weight="medium">
            {SAVINGS_GOALS.ADD_GOAL_SELECTION.TITLE}
          </QelText>
          <QelView className="gap-xs">
            {goalOptions.map((option) => (
              <AddSavingsGoalOptionCard
                key={option.objective}
                goalOption={option}
                existingCount={existingCounts[option.objective]}
                disabled={!!chosen}
                isLoading={chosen === option.objective}
                onPress={() => void choose(option)}
              />
            ))}
          </QelView>
        </PageBody>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
