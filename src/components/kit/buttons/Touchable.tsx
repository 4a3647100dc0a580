import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { QelPressable, type QelPressableProps } from '@/components/qel/QelPressable';

export type TouchableProps = Omit<QelPressableProps, 'children' | 'style' | 'useHapticFeedback'> & {
  /** Opacity while pressed. */
  activeOpacity?: number;
  hapticFeedback?: boolean;
  delayPressIn?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** The older kit's pressable, which fades while it is held. */
export function Touchable({ activeOpacity = 0.6, hapticFeedback, delayPressIn, style, ...props }: TouchableProps) {
  const fades = activeOpacity < 1 && Boolean(props.onPress ?? props.onLongPress);
  return (
    <QelPressable
      unstable_pressDelay={delayPressIn}
      {...props}
      useHapticFeedback={hapticFeedback}
      style={({ pressed }) => [style, pressed && fades && { opacity: activeOpacity }]}
    />
  );
}
