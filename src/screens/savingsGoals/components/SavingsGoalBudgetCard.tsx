/*
 * Sums up a goal in one row: image, name, progress and a line of short facts about its target and
 * plan. The facts are first gathered in a list from which the missing ones are dropped, so that a
 * divider can be drawn before each one but the first, whichever are left. The skeleton uses the
 * same row classes and so keeps the same padding and background.
 */
import { View } from 'react-native';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency, formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatGoalProgress } from '../formatGoalProgress';
import { GoalImage } from '../shared/GoalImage';
import { useSavingsGoalStatusInfo } from '../shared/useSavingsGoalStatusInfo';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { isNotNil, type Maybe } from '@common/lib/guards';

const ROW = 'w-full flex-row items-center gap-sm rounded-lg bg-background-primary px-default py-sm';

/**
 * Naming just these fields lets a caller pass less than a full goal summary. The goal is also
 * handed whole to the status hook, the image and the progress formatter, so a field that one of
 * them starts to need must be added here.
 */
type ShownFields =
  | 'name'
  | 'type'
  | 'status'
  | 'archivedAt'
  | 'progress'
  | 'targetAmount'
  | 'targetDate'
  | 'imageStorageProvider'
  | 'imageStorageProviderId'
  | 'currentMonthPlannedContributionAmount';

interface Props {
  goal: Pick<GoalSummaryFieldsFragment, ShownFields>;
  /** In place of the goal's own monthly amount. */
  totalPlannedAmount?: Maybe<number>;
}

/** A goal in one row, over the editor of its plan. */
export function SavingsGoalBudgetCard({ goal, totalPlannedAmount }: Props) {
  const { progressColor } = useSavingsGoalStatusInfo(goal);
  const { targetAmount, targetDate } = goal;
  // A total of 0 is kept and shown as 0 a month; only null or undefined falls back to the goal's
  // own amount.
  const planned = totalPlannedAmount ?? goal.currentMonthPlannedContributionAmount;
  // A target of 10,000 for 2027-01-01 with 500 planned gives three facts. With no target and 200
  // planned there are two, "No target amount" and the monthly sum, as a date is listed only beside
  // an amount. The test of planned is for null rather than truthiness, so a plan of 0 still
  // appears.
  const facts = [
    targetAmount ? formatCurrency(targetAmount) : 'No target amount',
    targetAmount && targetDate && isoDateToAbbreviatedMonthAndFullYear(targetDate),
    isNotNil(planned) && `${formatCurrencyNoCents(planned)} / mo.`,
  ].filter((fact) => !!fact);

  // Progress is a fraction and the bar is given a percentage, so 0.45 is passed as 45.
  return (
    <View className={ROW}>
      <GoalImage {...goal} showGradient={false} className="size-9 rounded-xs bg-background-secondary" />
      <View className="flex-1 gap-3xs">
        <View className="flex-row items-center gap-xs">
          <QelText numberOfLines={2} className="mr-auto shrink">
            {goal.name}
          </QelText>
          <QelText size="xs" color="secondary" className="tabular-nums">
            {formatGoalProgress(goal)}
          </QelText>
          <QelProgress
            size="sm"
            value={goal.progress * 100}
            color={progressColor}
            animated={false}
            style={{ width: 64 }}
          />
        </View>
        <View className="flex-row flex-wrap items-center gap-x-xs">
          {facts.map((fact, index) => (
            <View key={index} className="flex-row items-center gap-xs">
              {index > 0 && <View className="h-3 w-px rounded-full bg-divider-secondary" />}
              <QelText size="xs" color="secondary">
                {fact}
              </QelText>
            </View>
          ))}
        </View>
      </View>
    </View>
  );
}

/** Holds the row's room while the goal loads. */
export const SavingsGoalBudgetCardSkeleton = () => (
  <View role="progressbar" aria-label="Loading" className={ROW}>
    <QelSkeleton className="size-9 rounded-xs" />
    <View className="gap-xs py-3xs">
      <QelSkeleton className="h-4 w-24 rounded-sm" />
      <QelSkeleton className="h-3 w-60 rounded-sm" />
    </View>
  </View>
);
