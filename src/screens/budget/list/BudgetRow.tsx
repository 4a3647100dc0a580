/*
 * Connects one line of the budget to what it can do. `BudgetRow` works out from the item and the
 * active column which presses make sense, and hands `Budget` a handler for those and undefined for
 * the rest. `LeadingElement` picks what stands in front of the name. Opening, editing and moving
 * money go through `useOpenBudgetItem`, while the planned amount of an earlier goal is saved
 * straight from the row.
 */
import { View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { Icon } from '@/components/kit/media/Icon';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import { useDispatch } from '@/state/hooks';
import { toggleBudgetListActiveColumn, toggleCollapsedBudgetGroup } from '@/state/persistentUi/slice';
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { parseISODate } from '@common/lib/dates';
import { Budget, type BudgetColumn } from '../components/Budget';
import { BudgetRowIconContainer } from '../components/BudgetRowIconContainer';
import { SavingGoalStatusDot } from '../components/SavingGoalStatusDot';
import { useOpenBudgetItem } from './useOpenBudgetItem';
import { useUpdateGoalV2PlannedContribution } from './useUpdateGoalV2PlannedContribution';

type Props = {
  item: DisplayBudgetItem;
  /** The first day of the month. */
  month: string;
  /**
   * Besides being shown, it decides whether money can be moved, which is offered in the
   * `remaining` column only.
   */
  activeColumn: BudgetColumn;
  isFlexBudgeting: boolean;
  isCollapsed?: boolean;
  showDivider: boolean;
};

/**
 * The order of the checks decides: a group gets its chevron, then an item with a goal gets the
 * goal's image, then one with a debt account gets its logo. What is left gets the target icon.
 */
function LeadingElement({ item, isCollapsed = false }: Pick<Props, 'item' | 'isCollapsed'>) {
  const dispatch = useDispatch();
  const { itemType, debtAccount, goal } = item;
  if (itemType === 'category_group') {
    return (
      <View className="-mr-1.5">
        <ChevronButton
          accessibilityLabel={`${item.name}, categories`}
          isGroupCollapsed={isCollapsed}
          onCollapseToggle={() => dispatch(toggleCollapsedBudgetGroup(item.id))}
        />
      </View>
    );
  }
  // Only some kinds of goal have a `status` field. The `in` check leaves the dot out for the
  // others and lets TypeScript read the field.
  if (goal) {
    return (
      <View className="flex-row items-center gap-xs">
        <BudgetRowIconContainer>
          <GoalImage {...goal} showGradient={false} className="size-5.5 rounded-xs bg-background-tertiary" />
        </BudgetRowIconContainer>
        {'status' in goal && <SavingGoalStatusDot status={goal.status} />}
      </View>
    );
  }
  return (
    <BudgetRowIconContainer>
      {debtAccount ? <AccountLogo account={debtAccount} size={20} /> : <Icon name="target" size={20} />}
    </BudgetRowIconContainer>
  );
}

/** A row with what it opens. */
export const BudgetRow = deepMemo(function BudgetRow({ item, month, isCollapsed, ...props }: Props) {
  const dispatch = useDispatch();
  const { openItem, editItemAmount, moveMoney } = useOpenBudgetItem(parseISODate(month));
  const updateGoalV2PlannedContribution = useUpdateGoalV2PlannedContribution();
  const { id, groupType, itemType, budgetVariability, isEarlierGoal } = item;

  // Under a flexible budget, a flexible category only has a share of the common amount, so there
  // is no money of its own to move. Without flexible budgeting the same category counts as an
  // ordinary one.
  const isShare = props.isFlexBudgeting && budgetVariability === BudgetVariability.FLEXIBLE;
  // `groupType` can also hold values outside the enum, so the enum's values are widened to strings
  // for the comparison.
  const isCategoryOrGroup = Object.values<string>(CategoryGroupType).includes(groupType);
  // With flexible budgeting and the `remaining` column, a fixed category can move money and a
  // flexible one can't. In any other column neither can.
  const canMoveMoney = props.activeColumn === 'remaining' && isCategoryOrGroup && !isShare;

  // The amount is edited in one of two ways, never both: an earlier goal gets
  // `onChangeBudgetAmount` and is edited in place, and anything else gets `onPressAmountInput`,
  // which opens an editor. A long press switches the column, except on goals.
  return (
    <Budget
      {...props}
      item={item}
      canMoveMoney={canMoveMoney}
      iconElement={<LeadingElement item={item} isCollapsed={isCollapsed} />}
      onPress={() => openItem(item)}
      onPressAmountInput={isEarlierGoal ? undefined : () => editItemAmount(item)}
      onChangeBudgetAmount={isEarlierGoal ? (amount) => updateGoalV2PlannedContribution(month, id, amount) : undefined}
      onPressAmount={
        canMoveMoney ? () => moveMoney({ id, type: groupType, isGroup: itemType === 'category_group' }) : undefined
      }
      onLongPressAmount={itemType === 'goal' ? undefined : () => dispatch(toggleBudgetListActiveColumn())}
    />
  );
});
