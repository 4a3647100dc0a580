import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import { Icon } from '@/components/kit/media/Icon';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { sortGoalsByPriority } from '@common/lib/savingsGoals/goalsOfMonth';

const NO_GOAL = 'no-goal';

type Props = {
  title?: string;
  currentGoalId?: string | null;
  /** Gets null for no goal. */
  onSelectGoal: (goalId: string | null) => void;
  noGoalText?: string;
  hideNoGoalOption?: boolean;
};

const getNoGoalOption = (title: string) => ({
  value: NO_GOAL,
  title,
  subtitle: '',
  icon: (
    <View className="size-10 items-center justify-center rounded-sm bg-background-secondary">
      <Icon name="minus-circle" size={16} color="content.secondary" />
    </View>
  ),
});

/** Hands one of the active savings goals to its caller. */
export function SelectSavingsGoalScreen({
  title = 'Select goal',
  currentGoalId,
  onSelectGoal,
  noGoalText = 'No goal',
  hideNoGoalOption = false,
}: Props) {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOALS, { fetchPolicy: 'cache-first' });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  const goals = sortGoalsByPriority((data?.savingsGoals ?? []).filter(({ archivedAt }) => !archivedAt));
  const goalOptions = goals.map(({ id, name, currentBalance, ...picture }) => ({
    value: id,
    title: name,
    subtitle: `${formatCurrency(currentBalance)} saved`,
    icon: (
      <GoalImage
        {...picture}
        size="medium"
        showGradient={false}
        className="size-10 rounded-xs bg-background-secondary"
      />
    ),
  }));
  const options = hideNoGoalOption ? goalOptions : [getNoGoalOption(noGoalText), ...goalOptions];

  function select(value: string) {
    onSelectGoal(value === NO_GOAL ? null : value);
    goBack();
  }

  return (
    <Screen screenError={screenError}>
      <CloseBar title={title} />
      {!data && <LoadingArea />}
      {data && (
        <ScrollView contentContainerClassName="p-gutter gap-xs" contentContainerStyle={PAGE_COLUMN}>
          <QelText role="heading" size="sm" weight="medium" color="secondary" className="px-default">
            Goals
          </QelText>
          {options.length === 0 && (
            <QelText color="secondary" className="text-center">
              No goals available.
            </QelText>
          )}
          <View role="radiogroup" aria-label={title}>
            {options.map(({ value, ...option }, index) => (
              <SelectableListItem
                key={value}
                {...option}
                isSelected={value === (currentGoalId || NO_GOAL)}
                isFirst={index === 0}
                isLast={index === options.length - 1}
                onPress={() => select(value)}
              />
            ))}
          </View>
        </ScrollView>
      )}
    </Screen>
  );
}
