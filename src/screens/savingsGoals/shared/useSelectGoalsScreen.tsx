/*
 * Builds a single-choice list from the earlier goals and hands back a function that opens it. Rows
 * come in a fixed order: the optional "no change" row, the row for no goal, then the goals by
 * priority. The choice returns through `onSelectGoal`, after the row for no goal has been turned
 * back into null.
 */
import { View } from 'react-native';
import type { ListOption } from '@/components/forms/listSelect/options';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { QelButton } from '@/components/qel/QelButton';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';
import { NO_CHANGE_OPTION } from '@common/constants/bulkEdit';
import type { Maybe } from '@common/lib/guards';
import { sortGoalsByPriority } from '@common/lib/savingsGoals/goalsOfMonth';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import { GoalImage } from './GoalImage';
import type { EarlierGoal } from './useGoalsByAccountIds';

/**
 * Stands for null inside the list, whose options are told apart by string values. It must never
 * equal a goal's id.
 */
const NO_GOAL = 'no-goal';
const HELP_TITLE = 'Where are my other goals?';

/**
 * Archived goals stay visible but can't be picked, and a goal without a name gets an empty title.
 */
const toGoalOptions = (goals: readonly EarlierGoal[]): ListOption[] =>
  sortGoalsByPriority(goals).map(({ id, name, archivedAt, imageStorageProvider, imageStorageProviderId }) => ({
    value: id,
    title: name ?? '',
    disabled: !!archivedAt,
    icon: (
      <GoalImage
        {...{ imageStorageProvider, imageStorageProviderId }}
        size="small"
        showGradient={false}
        className="size-9 rounded-xs bg-background-secondary"
      />
    ),
  }));

function GoalsHelp({ text }: { text: string }) {
  const { showModal } = useNavigation();
  return (
    <View className="items-center p-xl">
      <QelButton variant="text" onPress={() => showModal(TooltipModalRoute, { title: HELP_TITLE, text })}>
        {HELP_TITLE}
      </QelButton>
    </View>
  );
}

interface Props {
  goals: readonly EarlierGoal[];
  /**
   * Null or undefined marks the row for no goal as the current one.
   */
  currentGoalId: Maybe<string>;
  /** Gets null for no goal, and `NO_CHANGE_VALUE` for that option. */
  onSelectGoal: (goalId: string | null) => void;
  includeNoChangeOption?: boolean;
  /** What the option for no goal is called. */
  noGoalText?: string;
  /** False inside another modal. */
  modal?: boolean;
  /** Why some goals aren't on offer. */
  footerTooltip?: string;
}

/** The list on which one of the earlier goals is chosen. */
export function useSelectGoalsScreen(props: Props) {
  const { goals, currentGoalId, onSelectGoal, includeNoChangeOption, footerTooltip } = props;
  const { noGoalText = DEFAULT_NO_GOAL_LABEL, modal = true } = props;
  const showSingleChoice = useShowSingleChoice(({ value }) => onSelectGoal(value === NO_GOAL ? null : value));
  const options: ListOption[] = [
    ...(includeNoChangeOption ? [NO_CHANGE_OPTION] : []),
    { value: NO_GOAL, title: noGoalText },
    ...toGoalOptions(goals),
  ];

  // Opening is left to the caller, and the list shows the options of the render that made this
  // function.
  return () =>
    showSingleChoice({
      title: 'Select goal',
      options,
      value: currentGoalId ?? NO_GOAL,
      modal,
      footer: footerTooltip && <GoalsHelp text={footerTooltip} />,
    });
}
