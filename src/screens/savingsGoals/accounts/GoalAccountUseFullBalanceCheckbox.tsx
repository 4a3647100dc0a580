/*
 * Offers to dedicate a whole account to one goal, and shows which goal that is. The checkbox state
 * and the writes come from the full balance hook, while this component loads the goals and shapes
 * them into options. Ticking the box only reveals the goal row; the link is written once a goal is
 * picked on the pushed selection screen. Unticking goes back through the hook, which may ask about
 * the money first.
 */
import { partition } from 'es-toolkit';
import { View } from 'react-native';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { fieldProps } from '@/platform/inputProps';
import { GET_SAVINGS_GOALS } from '../shared/documents';
import { GoalImage } from '../shared/GoalImage';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from '@common/lib/savingsGoals/goalLists';
import { LinkedGoalSelectScreenRoute } from '../routes';
import { useAccountUseFullBalance, type GoalAccount } from './useAccountUseFullBalance';

const { TOOLTIP_TITLE, TOOLTIP_USE_ENTIRE_BALANCE_TEXT } = SAVINGS_GOALS.ADD_GOAL_CONTRIBUTIONS;

export function GoalAccountUseFullBalanceCheckbox({ account }: { account: GoalAccount }) {
  const { push, showModal } = useNavigation();
  const { data } = useQuery(GET_SAVINGS_GOALS);
  // The hook's state lives as long as this component. Switching the account off unmounts it, so a
  // box that was ticked without choosing a goal is forgotten.
  const fullBalance = useAccountUseFullBalance(account);
  const { linkedGoal, linkedGoalCandidate } = account;

  // While the goals are loading this is an empty list, so the row has no options and no selected
  // goal yet.
  const goals = filterOutArchivedSavingsGoalsAndSortByPriority(data?.savingsGoals ?? []);
  // Moves the candidate goal to the front and keeps the order of the rest. With goals a, b, c and
  // candidate b, partition gives [b] and [a, c], which flatten to b, a, c. Without a candidate no
  // id matches, and the order stays as it was.
  const options = partition(goals, ({ id }) => id === linkedGoalCandidate?.id)
    .flat()
    .map(({ id, name, imageStorageProvider, imageStorageProviderId }) => ({
      title: name,
      value: id,
      disabled: fullBalance.isOptionDisabled(id),
      icon: (
        <GoalImage
          {...{ imageStorageProvider, imageStorageProviderId }}
          showGradient={false}
          className="size-6 rounded-xs bg-background-secondary"
        />
      ),
    }));
  // Looked up among the options rather than taken from the account, because the row needs the
  // title and icon built above. A linked goal that is not in the list gives undefined, and the row
  // falls back to 'Select a goal'.
  const selected = options.find(({ value }) => value === linkedGoal?.id);

  // The selection is passed as a list of one or none, the shape that the selection screen expects.
  const openGoals = () =>
    push(LinkedGoalSelectScreenRoute, {
      account,
      options,
      selected: selected ? [selected] : [],
      // Only the first option matters, and an empty list is ignored so that no link is written
      // without a goal.
      onChangeSelected: ([goal]) => goal && fullBalance.linkGoal(goal.value),
    });

  return (
    <View className="gap-sm p-default">
      <View className="flex-row items-center gap-sm">
        <CheckboxWithLabel
          text={SAVINGS_GOALS.EDIT_ACCOUNTS_MODAL.USE_ENTIRE_ACCOUNT_BALANCE_AND_GROWTH}
          value={fullBalance.isUseEntireAccountChecked}
          disabled={fullBalance.shouldDisableUseEntireAccountBalanceCheckbox}
          style={{ flexShrink: 1 }}
          onChange={fullBalance.handleUseEntireAccountCheckedChange}
        />
        <Touchable
          useMinimumArea
          aria-label={`About ${TOOLTIP_TITLE}`}
          onPress={() => showModal(TooltipModalRoute, { title: TOOLTIP_TITLE, text: TOOLTIP_USE_ENTIRE_BALANCE_TEXT })}
        >
          <Icon name="info" size={12} color="content.secondary" />
        </Touchable>
      </View>
      {fullBalance.isUseEntireAccountChecked && (
        <QelPressable
          {...fieldProps}
          aria-label={`Linked goal: ${selected?.title ?? 'Select a goal'}`}
          onPress={openGoals}
          className="flex-row items-center gap-sm rounded-md border border-border-primary px-default py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          {selected?.icon}
          <View className="flex-1">
            <QelText size="xs" color="secondary">
              Linked goal
            </QelText>
            <QelText numberOfLines={1} color={selected ? 'primary' : 'secondary'}>
              {selected?.title ?? 'Select a goal'}
            </QelText>
          </View>
          <Icon name="chevron-right" size={16} color="content.secondary" />
        </QelPressable>
      )}
    </View>
  );
}
