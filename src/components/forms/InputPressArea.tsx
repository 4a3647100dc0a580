import { Pressable, type PressableProps } from 'react-native';
import { keepFocusProps } from '@/platform/inputProps';

/** Widens the target of the control inside it. It is no control itself: keyboards and screen readers pass it by. */
export function InputPressArea(props: PressableProps) {
  return <Pressable accessible={false} tabIndex={-1} {...keepFocusProps} {...props} />;
}
