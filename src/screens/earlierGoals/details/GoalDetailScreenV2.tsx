/*
 * Loads one goal by its id and shows it as a page with its picture, progress, settings and months.
 * The screen component owns the query and decides between loading, a missing goal and the page.
 * The page then hands the same goal to the actions menu, the progress header and the details, so
 * they all change together when the query brings new data.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import type {
  GoalNameProgressBarFieldsFragment,
  Mobile_GoalDetailScreenV2Query as GoalAnswer,
} from '@common/generated/graphql';
import { getGoalDisplayProgress, getGoalRemainingAmount } from '@common/lib/earlierGoals/earlierGoals';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { GoalNameProgressBar } from '../components/GoalNameProgressBar';
import { GET_EARLIER_GOAL } from '../documents';
import { useGoalActions } from '../edit/useGoalActions';
import { GoalDetails } from './GoalDetails';

/** What is left, and how much of the whole is done. */
function GoalDetailProgressHeader({ goal }: { goal: GoalNameProgressBarFieldsFragment }) {
  // Debt goals are measured from the amount owed at the start, other goals from their target.
  const isDebt = goal.type === GoalType.Debt;
  // A debt's starting amount is held as a negative number, so -12,000 becomes a whole of 12,000.
  const whole = isDebt ? -(goal.startingAmount ?? 0) : (goal.targetAmount ?? 0);
  // The progress is a fraction until here: 0.564 becomes 56%.
  const percent = `${Math.round(100 * getGoalDisplayProgress(goal))}%`;
  // A debt goal gets only the "Paid off" line, while other goals also get the amount left. Each
  // line serves as its own key below, so the texts must differ.
  const lines = [
    ...(isDebt ? [] : [`${formatCurrencyNoCents(getGoalRemainingAmount(goal))} left to save`]),
    `${isDebt ? 'Paid off' : 'Saved'} ${percent} of ${formatCurrencyNoCents(whole)}`,
  ];
  return (
    <GoalNameProgressBar
      goal={goal}
      right={
        <View className="items-end">
          {lines.map((line) => (
            <QelText key={line} size="xs" weight="medium" className="text-white tabular-nums">
              {line}
            </QelText>
          ))}
        </View>
      }
    />
  );
}

function GoalPage({ goal }: { goal: NonNullable<GoalAnswer['goalV2']> }) {
  const actions = useGoalActions(goal);
  const button = useMemo(
    () => makeLayoutComponent(ContextMenuNavButton, { accessibilityLabel: 'Goal actions', actions }),
    [actions],
  );
  // The negative top margin equals the height of the progress block, which lifts it over the lower
  // part of the picture without moving what follows. Change both together.
  return (
    <>
      <NavBar title={goal.name ?? ''} right={{ component: button }} />
      <ScrollView>
        <GoalImage {...goal} size="large" archived={!!goal.archivedAt} className="h-56 bg-content-secondary" />
        <View className="-mt-32 h-32 justify-end px-gutter pb-default" style={PAGE_COLUMN}>
          <GoalDetailProgressHeader goal={goal} />
        </View>
        <View className="gap-default p-gutter pb-3xl" style={PAGE_COLUMN}>
          <GoalDetails goal={goal} />
        </View>
      </ScrollView>
    </>
  );
}

/** One goal of the kind that came before savings goals. */
export function GoalDetailScreenV2({ goalId }: { goalId: string }) {
  const { data, error, refetch } = useQuery(GET_EARLIER_GOAL, { variables: { goalId } });
  // An error counts only while there is no data, so a failed reload leaves the goal that was
  // already loaded on screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['goals', 'accounts', 'transactions'], refetch);

  function renderContent() {
    // No data means that the answer isn't here yet, whereas data with a null goal means that the
    // goal is gone.
    if (!data) return <LoadingArea />;
    return data.goalV2 ? <GoalPage goal={data.goalV2} /> : <Empty icon="target" title="This goal no longer exists" />;
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
