/*
 * Loads a goal by its id and puts it into the shared settings form, without the overview header
 * and the monthly contribution. The form receives `dismissModal` as its next step after saving, so
 * the whole modal closes and not just this screen.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { SavingsGoalSettingsForm } from './SavingsGoalSettingsForm';
import { GET_SAVINGS_GOAL } from '../shared/documents';

/** Sets a goal right that the update to savings goals has just made. */
export function EditNewGoalScreen({ goalId }: { goalId: string }) {
  const { dismissModal } = useNavigation();
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId } });
  // An error counts only while there is no data; a failed reload leaves the form on screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  // The order of the checks matters. Missing data means that the query is still under way, while
  // data with a null goal is an answer: the goal is gone. Swapped, the second check would read a
  // property of undefined.
  function renderContent() {
    if (!data) return <LoadingArea />;
    if (!data.savingsGoal) return <Empty icon="target" title="This goal no longer exists" />;
    return (
      <SavingsGoalSettingsForm
        goal={data.savingsGoal}
        showGoalOverviewHeader={false}
        showMonthlyContributionField={false}
        onSubmitSuccess={dismissModal}
      />
    );
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
