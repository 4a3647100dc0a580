/*
 * Shows a goal as a card whose status is supplied by the caller instead of being read from the
 * goal. That status is put into a copy of the goal, and the hook, the bar and the pill all read
 * the copy, so they cannot disagree. The footer is drawn only if it has a status or an edit link
 * to hold. The link opens the goal's settings as a modal.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { GoalImage } from '../shared/GoalImage';
import { useSavingsGoalStatusInfo } from '../shared/useSavingsGoalStatusInfo';
import { GoalStatus, type GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { isNotNil } from '@common/lib/guards';
import { GoalSettingsScreenRoute } from '../routes';
import { SavingsGoalProgressBar } from '../shared/SavingsGoalProgressBar';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';

/**
 * These four class lists are shared with the skeleton. Changing the spacing here changes both,
 * which keeps the content from jumping when the goal arrives.
 */
const CARD = 'rounded-lg bg-background-primary shadow-sm';
const SUMMARY = 'flex-row gap-sm p-default';
const LINE = 'flex-row justify-between gap-sm';
const FOOTER = 'min-h-11 flex-row items-center gap-xs border-t border-divider-primary px-default py-xs';

interface Props {
  goal: GoalSummaryFieldsFragment;
  /** How the goal is doing with the plan at hand. Without it, the card says nothing of that. */
  status?: GoalStatus | null;
  showEditTargetButton?: boolean;
}

/** A goal while it is being set up. */
export function SavingsGoalPreviewCard({ goal, status, showEditTargetButton = false }: Props) {
  const { showModal } = useNavigation();
  const { targetAmount, targetDate } = goal;
  // The bar and the status both need an amount and a date. A goal of 5,000 without a date still
  // lists its amount but gets neither.
  const hasTargets = isNotNil(targetAmount) && !!targetDate;
  // The goal's own status is overwritten even when none is passed in. ON_TRACK then merely fills
  // the field for the hook and the bar, which take a goal with a status; it is not announced in
  // the footer.
  const shownGoal = { ...goal, status: status ?? GoalStatus.ON_TRACK };
  // Called on every render, with the filled-in status if need be, because a hook may not depend on
  // a condition.
  const { shouldShowPill } = useSavingsGoalStatusInfo(shownGoal);
  // Tests the prop and not shownGoal.status, which is always set and would present the filled-in
  // ON_TRACK as a real judgement. Without a status, showEditTargetButton alone decides whether
  // there is a footer.
  const hasStatus = !!status && hasTargets && shouldShowPill;

  // The link's automatic left margin holds it at the right edge, whether or not the status stands
  // before it.
  return (
    <View className={CARD}>
      <View className={SUMMARY}>
        <GoalImage
          {...goal}
          size="medium"
          showGradient={false}
          className="size-16 rounded-xs bg-background-secondary"
        />
        <View className="flex-1 justify-center gap-2xs">
          <View className={LINE}>
            <QelText weight="medium" numberOfLines={2} className="shrink">
              {goal.name}
            </QelText>
            <QelText className="tabular-nums">{formatCurrency(goal.netContribution)}</QelText>
          </View>
          <View className={LINE}>
            <QelText size="sm" color="secondary" numberOfLines={1} className="shrink">
              {targetDate ? isoDateToAbbreviatedMonthAndFullYear(targetDate) : 'No target date'}
            </QelText>
            <QelText size="sm" color="secondary" className="tabular-nums">
              {targetAmount ? formatCurrency(targetAmount) : 'No target amount'}
            </QelText>
          </View>
          {hasTargets && <SavingsGoalProgressBar goal={shownGoal} />}
        </View>
      </View>
      {(hasStatus || showEditTargetButton) && (
        <View className={FOOTER}>
          {hasStatus && (
            <>
              <QelText size="sm">Goal status</QelText>
              <SavingsGoalStatusPill goal={shownGoal} />
            </>
          )}
          {showEditTargetButton && (
            <QelPressable
              useMinimumArea
              onPress={() => showModal(GoalSettingsScreenRoute, { goalId: goal.id })}
              className="ml-auto flex-row items-center gap-2xs"
            >
              <Icon name="edit-2" size={12} color="content.link" />
              <QelText size="sm" color="link">
                Edit targets
              </QelText>
            </QelPressable>
          )}
        </View>
      )}
    </View>
  );
}

/** Holds the card's room, with its link, while the goal loads. */
export const SavingsGoalPreviewCardSkeleton = () => (
  <View role="progressbar" aria-label="Loading" className={CARD}>
    <View className={SUMMARY}>
      <QelSkeleton className="size-16 rounded-xs" />
      <View className="flex-1 justify-center gap-xs">
        <View className={LINE}>
          <QelSkeleton className="h-4.5 w-22.5 rounded-sm" />
          <QelSkeleton className="h-4.5 w-12.5 rounded-sm" />
        </View>
        <View className={LINE}>
          <QelSkeleton className="h-4 w-18.75 rounded-sm" />
          <QelSkeleton className="h-4 w-15 rounded-sm" />
        </View>
        <QelSkeleton className="h-2.5 rounded-full" />
      </View>
    </View>
    <View className={FOOTER}>
      <QelSkeleton className="ml-auto h-3.5 w-22.5 rounded-sm" />
    </View>
  </View>
);
