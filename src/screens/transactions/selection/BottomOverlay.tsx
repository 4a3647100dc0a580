/*
 * Draws a panel at the bottom edge and moves it with one shared offset: 0 is in place,
 * `SLIDE_DISTANCE` is out of the way. `isClosing` drives an effect that animates the offset and,
 * on the way out, starts a timer for `onDidClose`. The caller keeps the panel mounted until that
 * callback, or the slide out would not be seen.
 */
import { useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { Overlay } from '@/components/kit/overlays/Overlay';
import { useDemoButtonRoom } from '@/components/privacy/FloatingDemoModeButton';
import { usePinnedBar } from '@/navigation/pinnedBars';
import { useBottomInset } from '@/navigation/useBottomInset';
import { LIST_COLUMN } from '@/theme/pageColumn';

const MINIMUM_OVERLAY_HEIGHT_PX = 16;

const SLIDE_DISTANCE = 100;
const SLIDE = { duration: 200, easing: Easing.out(Easing.cubic) };

type BottomOverlayProps = PropsWithChildren<{
  /** Slides it out, after which `onDidClose` runs. Taken back in time, it slides in again. */
  isClosing?: boolean;
  onDidClose?: () => void;
  style?: StyleProp<ViewStyle>;
}>;

/** A panel that slides in over the bottom edge of the view that it is a child of. */
export function BottomOverlay({ children, isClosing = false, onDidClose, style }: BottomOverlayProps) {
  // The larger of the two, not their sum: with 34 and 20 the bottom padding is 16 + 34 = 50.
  const bottom = Math.max(useBottomInset(), useDemoButtonRoom());
  const onLayout = usePinnedBar();
  // With reduced motion the panel starts in place instead of sliding in.
  const offset = useSharedValue(useReducedMotion() ? 0 : SLIDE_DISTANCE);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));

  // Reads the latest `onDidClose` without being a dependency, so a new inline function on a render
  // doesn't restart the timer.
  const finishClosing = useEffectEvent(() => onDidClose?.());
  useEffect(() => {
    // The animation sets out from the present offset, so a change of mind halfway turns the panel
    // round without a jump.
    offset.set(withTiming(isClosing ? SLIDE_DISTANCE : 0, SLIDE));
    if (!isClosing) return;
    const timer = setTimeout(() => finishClosing(), SLIDE.duration);
    // Reopening or unmounting within the 200 ms cancels the timer, and `onDidClose` is not called.
    return () => clearTimeout(timer);
  }, [isClosing, offset]);

  return (
    <Overlay>
      <Animated.View style={[styles.panel, slide]}>
        <View
          onLayout={onLayout}
          className="border-t border-divider-secondary bg-background-primary px-xl pt-default shadow-upcast"
          style={[style, { paddingBottom: MINIMUM_OVERLAY_HEIGHT_PX + bottom }]}
        >
          <View style={LIST_COLUMN}>{children}</View>
        </View>
      </Animated.View>
    </Overlay>
  );
}

const styles = StyleSheet.create({ panel: { position: 'absolute', right: 0, bottom: 0, left: 0 } });
