/*
 * Loads a goal into the settings form and goes back after saving. A skeleton fills the screen
 * until the goal arrives; if it never does, the skeleton stays behind an alert whose button goes
 * back.
 */
import { useEffect } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import { SavingsGoalSettingsForm } from './SavingsGoalSettingsForm';

export function GoalSettingsScreen({ goalId }: { goalId: string }) {
  const { goBack } = useNavigation();
  const { data, error } = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId } });
  const goal = data?.savingsGoal;
  // An answer without a goal means that it is gone.
  const hasFailed = !goal && !!(error ?? data);

  // An alert is a side effect, so it waits for an effect and does not repeat with each render. It
  // relies on `goBack` keeping its identity: a new function while `hasFailed` is true would show
  // the alert again.
  useEffect(() => {
    if (!hasFailed) return;
    showAlert('Sorry, something went wrong', 'Please try again later.', [{ text: 'Ok', onPress: () => goBack() }]);
  }, [hasFailed, goBack]);

  return (
    <Screen>
      {goal ? (
        <SavingsGoalSettingsForm goal={goal} onSubmitSuccess={() => goBack()} />
      ) : (
        <PageSkeleton shape="groups" />
      )}
    </Screen>
  );
}
