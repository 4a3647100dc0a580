/*
 * Draws the top of a goal's page in layers: the picture, the background that fades in behind the
 * top bar, and the texts with their progress bar on a dark gradient. The picture and the bar
 * background lie outside the list, at the top of the page, and both read the scroll offset they
 * are given inside animated styles, so a scroll moves them without a React render. The texts
 * scroll with the list, whose header leaves a gap as high as the picture. The three parts line up
 * as long as they get the same picture height.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import Animated, { Extrapolation, interpolate, useAnimatedStyle, type SharedValue } from 'react-native-reanimated';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatGoalProgress } from '../formatGoalProgress';
import { GoalImage } from '../shared/GoalImage';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import { getNonZeroAllocationAmounts } from '@common/lib/savingsGoals/amounts';
import { AccountLogosGroup } from '@/screens/accounts/shared/AccountLogosGroup';
import { SavingsGoalProgressBar } from '../shared/SavingsGoalProgressBar';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';

type Goal = GoalSummaryFieldsFragment;

/** Far enough for the texts on the picture to have gone under the top bar. */
const getFadeRange = (pictureHeight: number, barHeight: number) => [
  pictureHeight - 2.5 * barHeight,
  pictureHeight - barHeight,
];

/** The lower part lies under the texts. */
const UPPER_PART = { top: '30%' } as const;

/**
 * The height must equal the gap that the list's header leaves, or the texts and the cards would no
 * longer meet the picture's lower edge.
 */
interface PictureProps {
  goal: Goal;
  height: number;
  /** The page's scroll offset. */
  offset: SharedValue<number>;
}

/** The goal's picture, under the page. It follows a scroll at half the speed, and grows when the page is pulled down. */
export function GoalPicture({ goal, height, offset }: PictureProps) {
  // Scaling works from the centre, which is why the factor reaches 3 at a pull of one full height.
  // With a height of 280, a pull of 140 gives a scale of 2: the picture is 560 high, and its lower
  // edge moves from 280 to 420, exactly as far as the list was pulled. Scrolled up by 140, it
  // moves up by 70. One of the two transforms is neutral on either side of zero, so their order
  // has no effect.
  const motion = useAnimatedStyle(() => ({
    transform: [
      { scale: interpolate(offset.get(), [-height, 0], [3, 1], Extrapolation.CLAMP) },
      { translateY: interpolate(offset.get(), [0, height], [0, -height / 2], Extrapolation.CLAMP) },
    ],
  }));
  return (
    <Animated.View style={[styles.top, { height }, motion]}>
      <GoalImage
        {...goal}
        size="large"
        contentPosition={UPPER_PART}
        archived={!!goal.archivedAt}
        className="bg-content-black"
        style={styles.fill}
      />
    </Animated.View>
  );
}

interface BarProps {
  barHeight: number;
  pictureHeight: number;
  offset: SharedValue<number>;
}

/** What the top bar stands on once the picture has left it. */
export function GoalBarBackground({ barHeight, pictureHeight, offset }: BarProps) {
  // For a picture of 280 and a bar of 100 the range is 30 to 180. At 105 the background is half
  // opaque, and at 180 the picture's place in the list ends just where the bar does.
  const fadeRange = getFadeRange(pictureHeight, barHeight);
  const fade = useAnimatedStyle(() => ({
    opacity: interpolate(offset.get(), fadeRange, [0, 1], Extrapolation.CLAMP),
  }));
  // It is drawn over the list, so it lets touches through to what lies below.
  return (
    <Animated.View style={[styles.top, styles.passive, { height: barHeight }, fade]}>
      <View className="flex-1 border-b border-divider-primary bg-background-secondary" />
    </Animated.View>
  );
}

/** Keeps the texts legible on a bright picture. */
const SHADE = ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.4)'] as const;

/**
 * The check is for a number and not for a truthy value, so a target of 0 is still written as an
 * amount. The progress bar further down does ask for a truthy target, and is left out at 0.
 */
function getTargetText(goal: Goal) {
  if (typeof goal.targetAmount !== 'number') return 'No target amount';
  const target = formatCurrency(goal.targetAmount);
  return goal.archivedAt ? `${target} target` : `${formatGoalProgress(goal)} of ${target}`;
}

/** The goal's name and progress, on its picture. */
export function GoalOverview({ goal }: { goal: Goal }) {
  const { name, netContribution, targetAmount, targetDate, archivedAt } = goal;
  const accounts = getNonZeroAllocationAmounts(goal.allocationAmountsByAccount).map(({ account }) => account);

  // An archived goal shows its status, its amount and its target, but neither a date nor a
  // progress bar.
  return (
    <LinearGradient colors={SHADE}>
      <View className="gap-xs px-default pt-xl pb-default" style={PAGE_COLUMN}>
        <View className="flex-row items-center gap-xs">
          <View className="flex-1 flex-row items-center gap-xs">
            <QelText role="heading" size="lg" weight="medium" color="white" numberOfLines={2} className="shrink">
              {name}
            </QelText>
            <AccountLogosGroup accounts={accounts} size={20} />
          </View>
          <QelText size="lg" weight="medium" color="white" className="tabular-nums">
            {formatCurrency(netContribution)}
          </QelText>
        </View>
        <View className="min-h-6 flex-row flex-wrap items-center justify-between gap-xs">
          <View className="flex-row items-center gap-xs">
            <SavingsGoalStatusPill goal={goal} />
            {!archivedAt && (
              <QelText size="sm" color="white" numberOfLines={1}>
                {targetDate ? isoDateToAbbreviatedMonthAndFullYear(targetDate) : 'No target date'}
              </QelText>
            )}
          </View>
          <QelText size="sm" color="white" className="tabular-nums">
            {getTargetText(goal)}
          </QelText>
        </View>
        {!archivedAt && !!targetAmount && <SavingsGoalProgressBar goal={goal} />}
      </View>
    </LinearGradient>
  );
}

const styles = StyleSheet.create({
  top: { position: 'absolute', top: 0, left: 0, right: 0 },
  passive: { pointerEvents: 'none' },
  fill: { flex: 1 },
});
