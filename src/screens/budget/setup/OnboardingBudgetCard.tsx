/*
 * Draws a group and its categories with their planned amounts, each either as plain text or as a
 * button that opens the amount editor. One function renders both the group's own amount and those
 * of its rows, and its isEditable argument keeps an amount from being edited on two levels at
 * once.
 */
import type { DateTime } from 'luxon';
import { memo } from 'react';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetVariability, type CategoryGroupType } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { BudgetAmountInput } from '../components/BudgetAmountInput';
import { OnboardingGroupCard } from '../components/OnboardingGroupCard';
import { BudgetAmountInputModalRoute } from '../routes';

type Props = { group: DisplayBudgetGroup; date: DateTime };

/** A group's planned amounts in the walkthrough. Pressing one opens its editor. */
export const OnboardingBudgetCard = memo(function OnboardingBudgetCard({ group, date }: Props) {
  const { showModal } = useNavigation();
  const { id, name, groupLevelBudgetingEnabled } = group;
  // The flexible bucket is recognised by its id, which is the variability's own value. It starts
  // collapsed and takes its amount as a whole, whatever groupLevelBudgetingEnabled says.
  const isFlexibleBucket = id === String(BudgetVariability.FLEXIBLE);

  function renderAmount(
    budget: { id: string; name: string; isGroup: boolean; amounts?: BudgetAmounts },
    isEditable: boolean,
  ) {
    const { budgeted } = budget.amounts ?? {};
    // A missing amount is passed to the formatter as it is here, while the editable form below
    // falls back to 0.
    if (!isEditable) {
      return (
        <QelText size="sm" weight={budget.isGroup ? 'medium' : 'book'} className="px-2xs tabular-nums">
          {formatCurrencyNoCents(budgeted)}
        </QelText>
      );
    }
    // The group's type is used for its rows as well, since items are edited under the type of the
    // group that lists them.
    const open = () =>
      showModal(BudgetAmountInputModalRoute, {
        categoryId: budget.id,
        categoryName: budget.name,
        isGroup: budget.isGroup,
        groupType: group.type as CategoryGroupType,
        initialAmount: budgeted ?? 0,
        amounts: budget.amounts ?? {},
        date,
      });
    return (
      <BudgetAmountInput
        title={budget.name}
        bold={budget.isGroup}
        budgetAmount={budgeted ?? 0}
        onPressAmountInput={open}
      />
    );
  }

  return (
    <OnboardingGroupCard
      group={group}
      startsCollapsed={isFlexibleBucket}
      groupValue={renderAmount(
        { id, name, isGroup: true, amounts: group.budgetedAmounts },
        Boolean(groupLevelBudgetingEnabled) || isFlexibleBucket,
      )}
      renderValue={(item) => {
        // A bucket lists groups that are budgeted as a whole among its categories.
        const isGroup = item.itemType === 'category_group';
        // isGroup comes after the spread so that it joins the item's own fields. A group within a
        // bucket is editable; a category is editable only if its group isn't budgeted as a whole,
        // because the amount is then set on the group.
        return renderAmount({ ...item, isGroup }, isGroup || !item.groupLevelBudgetingEnabled);
      }}
    />
  );
});
