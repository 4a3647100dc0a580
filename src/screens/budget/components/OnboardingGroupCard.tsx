/*
 * Draws a card with a group's name on top and its categories below, which the chevron folds away.
 * The caller fills the end of each row through `groupValue` and `renderValue`, so the card knows
 * nothing of what is set there. Whether it is folded is its own state and is lost when it
 * unmounts.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { QelText } from '@/components/qel/QelText';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { BudgetRowIconContainer } from './BudgetRowIconContainer';

/**
 * Taken from the budgeted categories, but `renderValue` gets the unbudgeted ones as well.
 */
type Item = DisplayBudgetGroup['budgetedCategories'][number];

type Props = {
  group: DisplayBudgetGroup;
  startsCollapsed?: boolean;
  /** At the end of the group's own row. */
  groupValue: ReactNode;
  /** At the end of a category's row. */
  renderValue: (item: Item) => ReactNode;
};

/** A group of the walkthrough that folds, with something to set for it or for each of its categories. */
export function OnboardingGroupCard({ group, startsCollapsed = false, groupValue, renderValue }: Props) {
  // `startsCollapsed` counts for the first render only. A later change of the prop neither folds
  // nor unfolds the card.
  const [isCollapsed, setIsCollapsed] = useState(startsCollapsed);
  // Budgeted categories come first, then the unbudgeted ones. Both share one list of keys, so an
  // id must not occur in both.
  return (
    <View className="overflow-hidden rounded-lg border border-divider-primary bg-background-primary shadow-sm">
      <View className="min-h-14 flex-row items-center gap-2xs px-sm">
        <ChevronButton
          withBorder
          accessibilityLabel={group.name}
          isGroupCollapsed={isCollapsed}
          onCollapseToggle={() => setIsCollapsed(!isCollapsed)}
        />
        <QelText size="sm" weight="medium" numberOfLines={2} className="flex-1">
          {group.name}
        </QelText>
        {groupValue}
      </View>
      <ExpandableView expanded={!isCollapsed}>
        {[...group.budgetedCategories, ...group.unbudgetedCategories].map((item) => (
          <View key={item.id} className="min-h-12 flex-row items-center gap-xs border-t border-divider-primary px-sm">
            <BudgetRowIconContainer>
              <QelText>{item.icon}</QelText>
            </BudgetRowIconContainer>
            <QelText size="sm" numberOfLines={2} className="flex-1">
              {item.name}
            </QelText>
            {renderValue(item)}
          </View>
        ))}
      </ExpandableView>
    </View>
  );
}
