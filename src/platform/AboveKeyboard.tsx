import { useEffect, useRef, type ComponentRef, type PropsWithChildren } from 'react';
import { Dimensions, findNodeHandle, StyleSheet, View } from 'react-native';
import {
  KeyboardControllerNative,
  KeyboardEvents,
  KeyboardProvider,
  useReanimatedKeyboardAnimation,
} from 'react-native-keyboard-controller';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';

/** Follows the keyboard for every `AboveKeyboard` in the app. */
export const KeyboardRoot = ({ children }: PropsWithChildren) => (
  <KeyboardProvider preload={false}>{children}</KeyboardProvider>
);

/** How far a view's lower edge is from the window's: the height of a tab bar, say. */
async function measureRoomBelow(view: ComponentRef<typeof View> | null) {
  const tag = findNodeHandle(view);
  if (!tag) return 0;
  const { y, height } = await KeyboardControllerNative.viewPositionInWindow(tag);
  return Math.max(0, Dimensions.get('window').height - y - height);
}

type Props = PropsWithChildren<{
  /** Covered screens would only be laid out again, so they stay as they are. */
  isActive?: boolean;
}>;

/** Fills its parent down to the keyboard's upper edge: what is pinned to the bottom stays in sight. */
export function AboveKeyboard({ isActive = true, children }: Props) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const roomBelow = useSharedValue(0);
  const { height } = useReanimatedKeyboardAnimation();

  useEffect(() => {
    if (!isActive) return;
    // At each opening, since only then is the view sure to be in its place.
    const measure = () =>
      void measureRoomBelow(view.current).then(
        (room) => roomBelow.set(room),
        () => {},
      );
    measure();
    const subscription = KeyboardEvents.addListener('keyboardWillShow', measure);
    return () => subscription.remove();
  }, [isActive, roomBelow]);

  // The height counts downwards from 0.
  const room = useAnimatedStyle(() => ({
    paddingBottom: isActive ? Math.max(0, -height.get() - roomBelow.get()) : 0,
  }));

  return (
    <Animated.View ref={view} style={[styles.fill, room]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1, pointerEvents: 'box-none' } });
