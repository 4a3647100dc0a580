/*
 * Places a group's bucket buttons. A group budgeted as a whole gets one button on its own row, and
 * otherwise each of its categories gets one. `OnboardingGroupCard` does the folding and the
 * layout, and `onSave` goes unchanged to whichever buttons are shown.
 */
import type { ComponentProps } from 'react';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { OnboardingBudgetVariabilityButton } from './OnboardingBudgetVariabilityButton';
import { OnboardingGroupCard } from './OnboardingGroupCard';

type Props = { group: DisplayBudgetGroup } & Pick<ComponentProps<typeof OnboardingBudgetVariabilityButton>, 'onSave'>;

/** Sorts a group into the buckets of the flexible budget: as one where it is budgeted as a whole, else by category. */
export function OnboardingBudgetVariabilityCard({ group, onSave }: Props) {
  const { id, name, budgetVariability, groupLevelBudgetingEnabled } = group;
  // Both slots test the same flag in opposite ways, so a group never shows its own button together
  // with those of its categories. The slot that isn't due yields a falsy value, which React
  // doesn't draw.
  return (
    <OnboardingGroupCard
      group={group}
      groupValue={
        groupLevelBudgetingEnabled && (
          <OnboardingBudgetVariabilityButton
            isGroup
            id={id}
            title={name}
            initialBudgetVariability={budgetVariability}
            onSave={onSave}
          />
        )
      }
      renderValue={(item) =>
        !groupLevelBudgetingEnabled && (
          <OnboardingBudgetVariabilityButton
            id={item.id}
            title={item.name}
            initialBudgetVariability={item.budgetVariability}
            onSave={onSave}
          />
        )
      }
    />
  );
}
