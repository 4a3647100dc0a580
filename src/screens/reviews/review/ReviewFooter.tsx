/*
 * Shows how far a review has come, as a bar with one circle for each page, above the Previous and
 * Next buttons. The step belongs to the parent: a press only calls back, and the new currentStep
 * then moves the bar. useHighestStepBefore remembers how far this footer has been, so that the
 * haptic comes only for a step not reached before.
 */
import { range } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AnimatedHorizontalBar } from '@/components/charts/bars/AnimatedHorizontalBar';
import { Button, LEGACY_BUTTON_SIZES } from '@/components/kit/buttons/Button';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { usePinnedBar } from '@/navigation/pinnedBars';
import { triggerHaptic } from '@/platform/haptics';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import { AnimatedCheckCircle } from './AnimatedCheckCircle';

/**
 * Longer than the check delay, so the bar is still moving when the haptic comes.
 */
const BAR_DURATION_MS = 900;
/** A circle waits until the bar has come near it. */
const CHECK_DELAY_MS = 800;

interface Props {
  stepCount: number;
  currentStep: number;
  onPressNext: () => void;
  onPressPrevious: () => void;
}

/** The highest step before the last change: only a step beyond it is celebrated. */
function useHighestStepBefore(currentStep: number) {
  // From step 0, going to 1 gives highest 1 and highestBefore 0, so step 1 is new. Back to 0 and
  // on to 1 again, highestBefore is 1 and nothing is new. A review resumed at step 3 starts with 3
  // in all fields, so its first render celebrates nothing.
  const [steps, setSteps] = useState({ current: currentStep, highest: currentStep, highestBefore: currentStep });
  // Setting state while rendering makes React render again at once, before the children get the
  // outdated value. The condition ends this, as the next pass finds current equal to currentStep.
  if (steps.current !== currentStep) {
    setSteps({
      current: currentStep,
      highest: Math.max(steps.highest, currentStep),
      highestBefore: steps.highest,
    });
  }
  return steps.highestBefore;
}

export function ReviewFooter({ stepCount, currentStep, onPressNext, onPressPrevious }: Props) {
  const { color, variables } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const highestStepBefore = useHighestStepBefore(currentStep);

  useEffect(() => {
    if (currentStep <= highestStepBefore) return;
    // Turning the page again within 800 ms clears the timer, so a step that is skipped over gives
    // no haptic.
    const timer = setTimeout(() => triggerHaptic('notificationSuccess'), CHECK_DELAY_MS);
    return () => clearTimeout(timer);
  }, [currentStep, highestStepBefore]);

  // With three steps the bar stands at 0, 0.5 and 1. A single step counts as full, which also
  // avoids dividing by zero. Circles up to the highest earlier step get a duration of 0, so they
  // aren't drawn in again.
  return (
    <View
      onLayout={usePinnedBar()}
      className="gap-lg bg-background-page px-xl pt-xl"
      style={{ paddingBottom: bottom + spacePx.default }}
    >
      <View
        role="progressbar"
        aria-label={`Page ${currentStep + 1} of ${stepCount}`}
        className="flex-row items-center justify-between"
      >
        <View style={[styles.track, { backgroundColor: color.gray7 }]}>
          <AnimatedHorizontalBar
            barPercent={stepCount > 1 ? currentStep / (stepCount - 1) : 1}
            animationDurationMs={BAR_DURATION_MS}
            style={{ height: '100%', backgroundColor: variables.color.background.brand }}
          />
        </View>
        {range(stepCount).map((step) => (
          <AnimatedCheckCircle
            key={step}
            isChecked={currentStep >= step}
            color={color.orange9}
            durationMs={step <= highestStepBefore ? 0 : undefined}
            delayMs={currentStep >= step ? CHECK_DELAY_MS : 0}
          />
        ))}
      </View>
      <View className="flex-row items-center justify-between">
        <View>
          {currentStep > 0 && (
            <Button
              type="transparent"
              size="medium"
              text="Previous"
              textColor="content.primary"
              style={styles.toMargin}
              onPress={onPressPrevious}
            />
          )}
        </View>
        <PrimaryButton size="large" onPress={onPressNext}>
          Next
        </PrimaryButton>
      </View>
    </View>
  );
}

/**
 * Taken out of the row's flow, the track takes no room from the circles and lies behind them, as
 * they are drawn after it.
 */
const styles = StyleSheet.create({
  track: { position: 'absolute', left: 0, right: 0, height: 5, borderRadius: 5, overflow: 'hidden' },
  // The button shows only its text, which belongs on the margin.
  toMargin: { marginLeft: -LEGACY_BUTTON_SIZES.medium.padding },
});
