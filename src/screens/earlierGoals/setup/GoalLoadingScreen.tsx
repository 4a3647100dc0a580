/*
 * Runs through GOALS.LOADING_STEPS at a fixed pace, then dismisses the modal.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { useNavigation } from '@/navigation/useNavigation';
import { ProgressSteps } from '@/screens/institutions/components/ProgressSteps';
import { GOALS } from '@common/copy/earlierGoals';

const STEP_MS = 800;

/** The end of the set-up. It closes by itself, unless somebody has gone back meanwhile. */
export function GoalLoadingScreen() {
  const { dismissModal } = useNavigation();
  const [current, setCurrent] = useState(0);
  // The count goes one past the last index, so the last step gets its full time too. Three steps
  // would take 2400 ms.
  const isDone = current === GOALS.LOADING_STEPS.length;

  useEffect(() => {
    if (isDone) return dismissModal();
    const timer = setTimeout(() => setCurrent((step) => step + 1), STEP_MS);
    // Clears the pending step on unmount, so a screen that was left can't dismiss anything later.
    return () => clearTimeout(timer);
  }, [current, isDone, dismissModal]);

  return (
    <Screen>
      <View className="flex-1 items-center justify-center">
        <ProgressSteps steps={GOALS.LOADING_STEPS} current={current} />
      </View>
    </Screen>
  );
}
