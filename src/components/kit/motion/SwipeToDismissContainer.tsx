import type { ReactNode } from 'react';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useNavigation } from '@/navigation/useNavigation';

const ACTIVATION_DISTANCE = 10;
const DISMISS_DISTANCE = 150;

/** Fills a full-screen viewer, and closes it when its content is dragged far enough down. */
export function SwipeToDismissContainer({ children }: { children?: ReactNode }) {
  const { goBack } = useNavigation();
  const distance = useSharedValue(0);
  const dismiss = () => void goBack();

  const pan = usePanGesture({
    activeOffsetY: ACTIVATION_DISTANCE,
    failOffsetY: -ACTIVATION_DISTANCE,
    // Two fingers are a pinch.
    maxPointers: 1,
    onUpdate: ({ translationY }) => distance.set(Math.max(0, translationY)),
    onDeactivate: ({ translationY, canceled }) => {
      if (!canceled && translationY > DISMISS_DISTANCE) scheduleOnRN(dismiss);
      else distance.set(withSpring(0, { duration: 350, dampingRatio: 0.75 }));
    },
  });

  const dragStyle = useAnimatedStyle(() => ({
    opacity: Math.min(1, Math.max(0.3, 1 - distance.get() / 100)),
    transform: [
      { translateY: distance.get() },
      { scale: Math.max(0.8, 1 - (distance.get() / DISMISS_DISTANCE) * 0.2) },
    ],
  }));

  return (
    <GestureDetector gesture={pan}>
      <Animated.View style={[{ flex: 1 }, dragStyle]}>{children}</Animated.View>
    </GestureDetector>
  );
}
