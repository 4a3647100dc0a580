import { useLayoutEffect, useReducer, useRef, useState, type ComponentRef, type Ref } from 'react';
import {
  Platform,
  Pressable,
  type GestureResponderEvent,
  type LayoutChangeEvent,
  type PressableProps,
} from 'react-native';
import { triggerHaptic } from '@/platform/haptics';
import { cn } from '@/theme/classNames';
import { useIsHeld } from '../forms/FormHold';

const MINIMUM_TOUCH_SIZE = 44;
const IS_BROWSER = Platform.OS === 'web';

// Browsers press only buttons with the space bar; people expect it of these roles too.
const SPACE_BAR_ROLES = new Set(['checkbox', 'radio', 'switch', 'tab', 'option', 'menuitem']);

export type QelPressableProps = PressableProps & {
  useHapticFeedback?: boolean;
  /** Grows the touch area of a small control to 44 points, without changing its layout. */
  useMinimumArea?: boolean;
  ref?: Ref<ComponentRef<typeof Pressable>>;
};

function pressOnSpaceBar(event: KeyboardEvent) {
  if (event.key !== ' ' || event.target !== event.currentTarget || !(event.target instanceof HTMLElement)) return;
  event.preventDefault();
  if (!event.repeat) event.target.click();
}

function useMinimumHitSlop(onLayout: PressableProps['onLayout']) {
  const [horizontal, setHorizontal] = useState(0);
  const [vertical, setVertical] = useState(0);
  return {
    hitSlop: { left: horizontal, right: horizontal, top: vertical, bottom: vertical },
    onLayout(event: LayoutChangeEvent) {
      const { width, height } = event.nativeEvent.layout;
      setHorizontal(Math.max(0, (MINIMUM_TOUCH_SIZE - width) / 2));
      setVertical(Math.max(0, (MINIMUM_TOUCH_SIZE - height) / 2));
      onLayout?.(event);
    },
  };
}

/**
 * Lets one press through for each time that the control was drawn, so that a second one already meets what the first has
 * changed, such as a spinner.
 */
function usePressGate() {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const isShut = useRef(false);
  useLayoutEffect(() => {
    isShut.current = false;
  });
  return () => {
    if (isShut.current) return false;
    isShut.current = true;
    redraw();
    return true;
  };
}

/**
 * The pressable under every control of both kits. It draws nothing: give it "active:" classes. While it is busy it takes
 * no press, but keeps the keyboard's focus, which a disabled control would lose.
 */
export function QelPressable({
  useHapticFeedback,
  useMinimumArea,
  accessibilityState: state,
  className,
  onPress,
  onLongPress,
  ...props
}: QelPressableProps) {
  const passGate = usePressGate();
  const minimumHitSlop = useMinimumHitSlop(props.onLayout);
  const isInteractive = Boolean(onPress ?? onLongPress ?? props.onPressIn);
  const role = props.role ?? props.accessibilityRole;
  const isHeld = useIsHeld();
  const isWorking = Boolean(props['aria-busy'] ?? state?.busy);
  const isBusy = isHeld || isWorking;

  function handlePress(event: GestureResponderEvent) {
    if (isBusy || !passGate()) return;
    if (useHapticFeedback) triggerHaptic();
    onPress?.(event);
  }

  return (
    <Pressable
      role={!role && isInteractive ? 'button' : undefined}
      tabIndex={!role && !isInteractive ? -1 : undefined}
      aria-busy={state?.busy}
      aria-checked={state?.checked}
      aria-disabled={state?.disabled}
      aria-expanded={state?.expanded}
      aria-selected={state?.selected}
      {...(IS_BROWSER && role && SPACE_BAR_ROLES.has(role) && { onKeyDownCapture: pressOnSpaceBar as never })}
      {...props}
      {...(IS_BROWSER && isWorking && { disabled: false })}
      {...(useMinimumArea && !IS_BROWSER && !props.hitSlop && minimumHitSlop)}
      onPress={onPress && handlePress}
      onLongPress={isBusy ? undefined : onLongPress}
      className={cn(IS_BROWSER && { 'minimum-touch-area': useMinimumArea, 'cursor-auto': !isInteractive }, className)}
    />
  );
}
