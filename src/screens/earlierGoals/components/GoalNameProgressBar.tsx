/*
 * Writes a goal's name, amount and progress in white, to be laid over its picture. A goal whose
 * setup is incomplete gets a label for that instead and has neither amount nor bar. For the
 * others, the right-hand corner holds a status once the goal is archived or completed, and
 * otherwise whatever the caller passed in.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import type { GoalNameProgressBarFieldsFragment } from '@common/generated/graphql';
import {
  getGoalDisplayAmount,
  getGoalDisplayProgress,
  getIncompleteGoalSetupLabel,
  isGoalSetupIncomplete,
} from '@common/lib/earlierGoals/earlierGoals';

interface Props {
  goal: GoalNameProgressBarFieldsFragment;
  /** In the right-hand corner, unless the goal is over. */
  right?: ReactNode;
}

/** Over a goal's picture: what it is called, what it has, and how far that is. */
export function GoalNameProgressBar({ goal, right }: Props) {
  // Returns early, so neither the status nor the caller's corner content appears for such a goal,
  // even if it has been archived.
  if (isGoalSetupIncomplete(goal)) {
    return (
      <View className="gap-2xs">
        <QelText size="sm" weight="medium" className="text-white">
          {goal.name}
        </QelText>
        <QelText size="xl" weight="medium" className="text-white">
          {getIncompleteGoalSetupLabel(goal.defaultName ?? '')}
        </QelText>
      </View>
    );
  }
  // Archived goes first, so a goal that was completed and then archived reads Archived. With
  // neither date there is no status, and the corner is left to the caller.
  const status = (goal.archivedAt && 'Archived') || (goal.completedAt && 'Completed');

  // The name is cut to one line and its column may shrink, so a long one doesn't push the corner
  // content out. The bar takes percent, so the fraction from the helper is multiplied: 0.25
  // becomes 25.
  return (
    <View className="gap-xs">
      <View className="flex-row items-end justify-between gap-sm">
        <View className="shrink">
          <QelText size="sm" weight="medium" numberOfLines={1} className="text-white">
            {goal.name}
          </QelText>
          <QelText size="2xl" weight="medium" className="text-white tabular-nums">
            {formatCurrencyNoCents(getGoalDisplayAmount(goal))}
          </QelText>
        </View>
        {status ? (
          <View className="flex-row items-center gap-2xs pb-2xs">
            <Icon name="check-circle" size={14} color="content.white" />
            <QelText size="sm" weight="medium" className="text-white">
              {status}
            </QelText>
          </View>
        ) : (
          right
        )}
      </View>
      <QelProgress color="content.white" trackBgColor="overlay.secondary7" value={100 * getGoalDisplayProgress(goal)} />
    </View>
  );
}
