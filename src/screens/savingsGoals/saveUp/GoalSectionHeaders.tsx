/*
 * Headings for the two groups of goals on the savings tab. The active one pairs its title with a
 * total computed from the goals it is given, while the archived one is a toggle that holds no
 * state: its parent passes in isExpanded and flips it in onPress.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { pluralize } from '@common/lib/pluralize';
import { calculateTotalNetContribution } from '@common/lib/savingsGoals/amounts';

/**
 * The prop type is borrowed from the function that adds up the goals, so whatever that function
 * accepts can be passed here without a second definition.
 */
export function ActiveGoalsSectionHeader({ goals }: { goals: Parameters<typeof calculateTotalNetContribution>[0] }) {
  return (
    <View className="flex-row justify-between gap-sm px-2xs pt-xs">
      <QelText role="heading" aria-level={2} weight="medium">
        Savings goals
      </QelText>
      <QelText weight="medium" className="tabular-nums">
        {formatCurrency(calculateTotalNetContribution(goals))}
      </QelText>
    </View>
  );
}

interface ArchivedProps {
  /**
   * Goes into the label, which also names the action: 1 while closed reads "Show 1 archived goal".
   */
  count: number;
  /**
   * Drives the label, the chevron and aria-expanded together, so what is seen and what is
   * announced agree.
   */
  isExpanded: boolean;
  onPress: () => void;
}

/** Shows and hides the archived goals. */
export function ArchivedGoalsSectionHeader({ count, isExpanded, onPress }: ArchivedProps) {
  return (
    <QelPressable
      aria-expanded={isExpanded}
      onPress={onPress}
      className="my-sm min-h-11 flex-row items-center justify-center gap-2xs self-center rounded-md px-default active:bg-background-secondary"
    >
      <QelText size="sm" color="secondary">
        {isExpanded ? 'Hide' : 'Show'} {pluralize('goal', count, { inclusive: true, modifier: 'archived' })}
      </QelText>
      <Icon name={isExpanded ? 'chevron-up' : 'chevron-down'} size={14} color="content.secondary" />
    </QelPressable>
  );
}
