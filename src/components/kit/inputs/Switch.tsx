/*
 * Draws an on/off switch whose value belongs to the caller. A press reports the opposite of
 * `value` and stores nothing, so the knob moves once the caller passes the new value back. The
 * pressable frame and the track take their size from the same table, and the track can be drawn
 * without the press handling.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { useReducedMotion } from '@/platform/motion';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { Pressable, type PressableProps } from '../buttons/Pressable';

const SIZES = { normal: { width: 46, height: 28 }, small: { width: 34, height: 20 } };
const INSET = 2;

export type SwitchProps = Pick<
  PressableProps,
  | 'accessibilityLabel'
  | 'accessibilityHint'
  | 'aria-label'
  | 'aria-labelledby'
  | 'onFocus'
  | 'onBlur'
  | 'testID'
  | 'ref'
> & {
  value: boolean;
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  small?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The drawing alone, for a row that is itself the switch. */
export function SwitchTrack({ value, small }: Pick<SwitchProps, 'value' | 'small'>) {
  const { color, variables } = useTheme();
  const transitionDuration = useReducedMotion() ? 0 : 160;
  const { width, height } = SIZES[small ? 'small' : 'normal'];
  // The knob fills the track's height inside the padding: 28 - 2 * 2 = 24. Its travel is the inner
  // width less the knob, (46 - 4) - 24 = 18, which equals `width - height`; the small size gives
  // 34 - 20 = 14.
  const knob = height - 2 * INSET;

  return (
    <Animated.View
      style={{
        width,
        height,
        padding: INSET,
        borderRadius: height / 2,
        backgroundColor: value ? color.orange9 : color.gray8,
        transitionProperty: 'backgroundColor',
        transitionDuration,
      }}
    >
      <Animated.View
        style={{
          width: knob,
          height: knob,
          borderRadius: knob / 2,
          backgroundColor: variables.color.content.white,
          boxShadow: '0px 1px 2px rgba(0, 0, 0, 0.2)',
          transform: [{ translateX: value ? width - height : 0 }],
          transitionProperty: 'transform',
          transitionTimingFunction: 'ease-out',
          transitionDuration,
        }}
      />
    </Animated.View>
  );
}

export function Switch({ value, onValueChange, disabled, small, ...props }: SwitchProps) {
  const { width, height } = SIZES[small ? 'small' : 'normal'];

  // The spread comes before `disabled`, `onPress` and `style`, so these win over it; the caller's
  // style is merged back in after the size.
  return (
    <Pressable
      role="switch"
      aria-checked={value}
      useMinimumArea
      useHapticFeedback
      {...props}
      disabled={disabled}
      onPress={() => onValueChange?.(!value)}
      className={cn('rounded-pill', disabled ? 'opacity-40' : 'active:opacity-80')}
      style={[{ width, height }, props.style]}
    >
      <SwitchTrack value={value} small={small} />
    </Pressable>
  );
}
