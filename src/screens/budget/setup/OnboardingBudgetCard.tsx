import type { DateTime } from 'luxon';
import { memo, useState } from 'react';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetVariability, type CategoryGroupType } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { BudgetAmountInput } from '../components/BudgetAmountInput';
import { BudgetRowIconContainer } from '../components/BudgetRowIconContainer';
import { BudgetAmountInputModalRoute } from '../routes';

type Props = { group: DisplayBudgetGroup; date: DateTime };

/** A group's planned amounts in the walkthrough. Pressing one opens its editor. */
export const OnboardingBudgetCard = memo(function OnboardingBudgetCard({ group, date }: Props) {
  const { showModal } = useNavigation();
  const { id, name, groupLevelBudgetingEnabled } = group;
  const isFlexibleBucket = id === String(BudgetVariability.FLEXIBLE);
  const [isCollapsed, setIsCollapsed] = useState(isFlexibleBucket);

  function renderAmount(
    budget: { id: string; name: string; isGroup: boolean; amounts?: BudgetAmounts },
    isEditable: boolean,
  ) {
    const { budgeted, actual, available } = budget.amounts ?? {};
    if (!isEditable) {
      return (
        <QelText size="sm" weight={budget.isGroup ? 'medium' : 'book'} className="px-2xs tabular-nums">
          {formatCurrencyNoCents(budgeted)}
        </QelText>
      );
    }
    const open = () =>
      showModal(BudgetAmountInputModalRoute, {
        categoryId: budget.id,
        categoryName: budget.name,
        isGroup: budget.isGroup,
        groupType: group.type as CategoryGroupType,
        initialAmount: budgeted ?? 0,
        amounts: { budgeted: budgeted ?? 0, actual: actual ?? 0, available: available ?? 0 },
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
    <QelView className="overflow-hidden rounded-lg border border-divider-primary bg-background-primary shadow-sm">
      <QelView className="min-h-14 flex-row items-center gap-2xs px-sm">
        <ChevronButton
          withBorder
          isGroupCollapsed={isCollapsed}
          onCollapseToggle={() => setIsCollapsed(!isCollapsed)}
        />
        <QelText size="sm" weight="medium" numberOfLines={1} className="flex-1">
          {name}
        </QelText>
        {renderAmount(
          { id, name, isGroup: true, amounts: group.budgetedAmounts },
          Boolean(groupLevelBudgetingEnabled) || isFlexibleBucket,
        )}
      </QelView>
      <ExpandableView expanded={!isCollapsed}>
        {[...group.budgetedCategories, ...group.unbudgetedCategories].map((item) => {
          // A bucket lists groups that are budgeted as a whole among its categories.
          const isGroup = item.itemType === 'category_group';
          return (
            <QelView
              key={item.id}
              className="min-h-12 flex-row items-center gap-xs border-t border-divider-primary px-sm"
            >
              <BudgetRowIconContainer>
                <QelText>{item.icon}</QelText>
              </BudgetRowIconContainer>
              <QelText size="sm" numberOfLines={1} className="flex-1">
                {item.name}
              </QelText>
              {renderAmount({ ...item, isGroup }, isGroup || !item.groupLevelBudgetingEnabled)}
            </QelView>
          );
        })}
      </ExpandableView>
    </QelView>
  );
});
