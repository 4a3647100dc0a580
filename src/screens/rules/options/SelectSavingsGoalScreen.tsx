/*
 * Lets the user pick a savings goal, or none, and gives the answer to the caller through
 * `onSelectGoal`. Goals are loaded, stripped of archived ones, sorted by priority and mapped to
 * options, with an optional "no goal" entry in front. The screen stores nothing itself and closes
 * after a choice.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { ChoiceGroup } from '@/screens/transactions/components/ChoiceGroup';
import { ChoiceIcon, GoalPicture } from '@/screens/transactions/components/GoalPicture';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';

/**
 * Options are identified by strings, so null can't be one of them. This value takes its place in
 * the list and must differ from the id of every goal.
 */
const NO_GOAL = 'no-goal';

type Props = {
  title?: string;
  currentGoalId?: string | null;
  /** Gets null for no goal. */
  onSelectGoal: (goalId: string | null) => void;
  noGoalText?: string;
  hideNoGoalOption?: boolean;
};

const getNoGoalOption = (title: string) => ({ value: NO_GOAL, title, icon: <ChoiceIcon name="minus-circle" /> });

/** Hands one of the active savings goals to its caller. */
export function SelectSavingsGoalScreen({
  title = 'Select goal',
  currentGoalId,
  onSelectGoal,
  noGoalText = 'No goal',
  hideNoGoalOption = false,
}: Props) {
  const { goBack } = useNavigation();
  // `cache-first` answers from the cache when the goals are already there and asks the server
  // otherwise.
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOALS, { fetchPolicy: 'cache-first' });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  const goals = filterOutArchivedSavingsGoalsAndSortByPriority(data?.savingsGoals ?? []);
  const goalOptions = goals.map(({ id, name, currentBalance, ...picture }) => ({
    value: id,
    title: name,
    subtitle: `${formatCurrency(currentBalance)} saved`,
    icon: <GoalPicture {...picture} />,
  }));
  // With the "no goal" entry hidden and no active goals, the list is empty and the note below
  // appears. With the entry shown there is at least one option, so the note stays away.
  const options = hideNoGoalOption ? goalOptions : [getNoGoalOption(noGoalText), ...goalOptions];

  function select(value: string) {
    onSelectGoal(value === NO_GOAL ? null : value);
    goBack();
  }

  // `||` treats null, undefined and an empty id alike as no goal. When that entry is hidden, the
  // selected value matches no option.
  return (
    <Screen screenError={screenError}>
      <CloseBar title={title} />
      {!data && <LoadingArea />}
      {data && (
        <ScrollView contentContainerClassName="p-gutter gap-xs" contentContainerStyle={PAGE_COLUMN}>
          <ChoiceGroup title="Goals" options={options} selectedValue={currentGoalId || NO_GOAL} onPress={select} />
          {options.length === 0 && (
            <QelText color="secondary" className="text-center">
              No goals available.
            </QelText>
          )}
        </ScrollView>
      )}
    </Screen>
  );
}
