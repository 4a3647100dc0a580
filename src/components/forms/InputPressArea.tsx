import { Pressable, type PressableProps } from 'react-native';
import { keepFocusProps } from '@/platform/inputProps';
import { useIsHeld } from './FormHold';

/** Widens the target of the control inside it. It is no control itself: keyboards and screen readers pass it by. */
export function InputPressArea(props: PressableProps) {
  const isHeld = useIsHeld();
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      {...keepFocusProps}
      {...props}
      onPress={isHeld ? undefined : props.onPress}
    />
  );
}
