import { useState, type ComponentProps } from 'react';
import { View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { QelText } from '@/components/qel/QelText';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { BudgetRowIconContainer } from './BudgetRowIconContainer';
import { OnboardingBudgetVariabilityButton } from './OnboardingBudgetVariabilityButton';

type Props = { group: DisplayBudgetGroup } & Pick<ComponentProps<typeof OnboardingBudgetVariabilityButton>, 'onSave'>;

/** Sorts a group into the buckets of the flexible budget: as one where it is budgeted as a whole, else by category. */
export function OnboardingBudgetVariabilityCard({ group, onSave }: Props) {
  const [isCollapsed, setIsCollapsed] = useState(false);
  const { id, name, budgetVariability, groupLevelBudgetingEnabled } = group;

  return (
    <View className="overflow-hidden rounded-lg border border-divider-primary bg-background-primary shadow-sm">
      <View className="min-h-14 flex-row items-center gap-2xs px-sm">
        <ChevronButton
          withBorder
          isGroupCollapsed={isCollapsed}
          onCollapseToggle={() => setIsCollapsed(!isCollapsed)}
        />
        <QelText size="sm" weight="medium" numberOfLines={1} className="flex-1">
          {name}
        </QelText>
        {groupLevelBudgetingEnabled && (
          <OnboardingBudgetVariabilityButton
            isGroup
            id={id}
            title={name}
            initialBudgetVariability={budgetVariability}
            onSave={onSave}
          />
        )}
      </View>
      <ExpandableView expanded={!isCollapsed}>
        {[...group.budgetedCategories, ...group.unbudgetedCategories].map((item) => (
          <View key={item.id} className="min-h-12 flex-row items-center gap-xs border-t border-divider-primary px-sm">
            <BudgetRowIconContainer>
              <QelText>{item.icon}</QelText>
            </BudgetRowIconContainer>
            <QelText size="sm" numberOfLines={1} className="flex-1">
              {item.name}
            </QelText>
            {!groupLevelBudgetingEnabled && (
              <OnboardingBudgetVariabilityButton
                id={item.id}
                title={item.name}
                initialBudgetVariability={item.budgetVariability}
                onSave={onSave}
              />
            )}
          </View>
        ))}
      </ExpandableView>
    </View>
  );
}
