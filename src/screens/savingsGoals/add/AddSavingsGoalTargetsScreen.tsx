/*
 * Shows the goal's settings form, cut down to what a new goal needs, and leads on to the
 * contributions step. The form does the saving, and this screen takes over after a successful
 * submit. Before moving on it fetches the funding accounts, so the wait falls here and not on the
 * next screen.
 */
import { useApolloClient } from '@apollo/client/react';
import { QelText } from '@/components/qel/QelText';
import { logAPIError } from '@/lib/errors/reporting';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOAL_ACCOUNT_INITIAL_CONTRIBUTIONS_QUERY } from '../shared/documents';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { AddSavingsGoalContributionsScreenRoute } from '../routes';
import { SavingsGoalSettingsForm } from '../settings/SavingsGoalSettingsForm';
import { AddGoalStep } from './AddGoalStep';

const { TITLE, BUTTON_TITLE } = SAVINGS_GOALS.ADD_GOAL_TARGETS;

const HEADING = (
  <QelText role="heading" aria-level={1} size="lg" weight="medium">
    {TITLE}
  </QelText>
);

/** The second step of adding a goal: how much, and by when. */
export function AddSavingsGoalTargetsScreen({ goalId }: { goalId: string }) {
  const client = useApolloClient();
  const { push } = useNavigation();

  // The fetch goes to the network even if accounts are cached, and Apollo stores the answer in its
  // cache. A failure is logged and swallowed, so the push below still happens and the saved
  // targets do not leave the user stuck here.
  async function goOn() {
    // So that the next step opens with its accounts. It asks again if this fails.
    await client
      .query({ query: SAVINGS_GOAL_ACCOUNT_INITIAL_CONTRIBUTIONS_QUERY, fetchPolicy: 'network-only' })
      .catch(logAPIError);
    push(AddSavingsGoalContributionsScreenRoute, { goalId });
  }

  return (
    <AddGoalStep goalId={goalId}>
      {(goal) => (
        <SavingsGoalSettingsForm
          goal={goal}
          showGoalOverviewHeader={false}
          showMonthlyContributionField={false}
          submitButtonLabel={BUTTON_TITLE}
          titleComponent={HEADING}
          onSubmitSuccess={goOn}
        />
      )}
    </AddGoalStep>
  );
}
