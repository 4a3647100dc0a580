import { useEffect, type PropsWithChildren } from 'react';
import { Keyboard, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { isAndroid, isIOS } from '@/platform/device';
import { keepFocusProps } from '@/platform/inputProps';

const RISE_MS = 150;

export type MultiplatformKeyboardAccessoryViewProps = PropsWithChildren<{
  /** The window shrinks for the keyboard, so its bottom edge is already the right place. */
  androidAdjustResize?: boolean;
  style?: StyleProp<ViewStyle>;
}>;

/** A bar that follows the top edge of the keyboard. */
export function MultiplatformKeyboardAccessoryView({
  androidAdjustResize = isAndroid,
  style,
  children,
}: MultiplatformKeyboardAccessoryViewProps) {
  // When the focus came from another field, the keyboard is up already and sends no event.
  const offset = useSharedValue(isIOS ? (Keyboard.metrics()?.height ?? 0) : 0);
  const position = useAnimatedStyle(() => ({ bottom: offset.get() }));

  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => {
        offset.set(withTiming(androidAdjustResize ? 0 : endCoordinates.height, { duration: RISE_MS }));
      }),
      Keyboard.addListener('keyboardDidHide', () => offset.set(0)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, [androidAdjustResize, offset]);

  return (
    <Animated.View style={[{ position: 'absolute', left: 0, right: 0, pointerEvents: 'auto' }, position]}>
      <View {...keepFocusProps} className="bg-background-primary shadow-upcast" style={style}>
        {children}
      </View>
    </Animated.View>
  );
}
