/*
 * Opens and closes a region by animating its height between zero and the measured height of its
 * children. The root holds the open flag, its own or the parent's, and shares it with a toggle
 * that the trigger calls. The content turns the flag into a progress from 0 to 1, which drives
 * both height and opacity.
 */
import { useEffect, useState, type ComponentProps, type ReactNode } from 'react';
import type { GestureResponderEvent, StyleProp, ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, type WithSpringConfig } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { createPartContext } from './compound/createPartContext';
import { evaluateRenderProp, type RenderProp } from './compound/evaluateRenderProp';
import { QelPressable } from './QelPressable';
import { QelView } from './QelView';
import { useControllableState } from './compound/useControllableState';

/**
 * Critical damping and clamping keep the progress from passing 0 or 1, so the height never goes
 * negative or beyond the content.
 */
const COLLAPSE_SPRING: WithSpringConfig = { duration: 220, dampingRatio: 1, overshootClamping: true };

const [CollapsibleContext, useCollapsible] = createPartContext<{ open: boolean; onToggle: () => void }>(
  'QelCollapsible parts must be used inside <QelCollapsible>',
);

type BoxProps = { children?: ReactNode; className?: string; style?: StyleProp<ViewStyle>; testID?: string };
type PressableProps = ComponentProps<typeof QelPressable>;

export type QelCollapsibleProps = BoxProps & {
  open?: boolean;
  defaultOpen?: boolean;
  onOpenChange?: (open: boolean) => void;
};

export type QelCollapsibleTriggerProps = PressableProps & { render?: RenderProp<PressableProps, { open: boolean }> };

function QelCollapsibleRoot({ open: givenOpen, defaultOpen = false, onOpenChange, ...props }: QelCollapsibleProps) {
  const [open, setOpen] = useControllableState(givenOpen, defaultOpen, onOpenChange);

  return (
    <CollapsibleContext value={{ open, onToggle: () => setOpen(!open) }}>
      <QelView {...props} />
    </CollapsibleContext>
  );
}

function QelCollapsibleTrigger({ render, onPress, ...props }: QelCollapsibleTriggerProps) {
  const { open, onToggle } = useCollapsible();
  const triggerProps: PressableProps = {
    ...props,
    'aria-expanded': open,
    onPress: (event: GestureResponderEvent) => {
      // The toggle comes first, so an error in the caller's handler cannot prevent it.
      onToggle();
      onPress?.(event);
    },
  };

  return render ? evaluateRenderProp(render, triggerProps, { open }) : <QelPressable role="button" {...triggerProps} />;
}

function QelCollapsibleContent({ children, style, ...props }: BoxProps) {
  const { open } = useCollapsible();
  // Starting at the resting value means that a region open from the start plays no opening spring;
  // it takes its full height once the children are measured.
  const progress = useSharedValue(open ? 1 : 0);
  const contentHeight = useSharedValue(0);

  // The children mount before the region opens and leave only when it has come to rest closed.
  const [isMounted, setIsMounted] = useState(open);
  // Setting state during render makes React draw again before it commits, so the children are
  // mounted by the time the effect starts the spring. The `!isMounted` test prevents an endless
  // loop.
  if (open && !isMounted) setIsMounted(true);

  useEffect(() => {
    progress.set(
      withSpring(open ? 1 : 0, COLLAPSE_SPRING, (finished) => {
        // An interrupted spring reports `finished` as false, so reopening halfway keeps the
        // children mounted. The callback runs on the UI thread, and React state has to be set from
        // the RN one.
        if (finished && !open) scheduleOnRN(setIsMounted, false);
      }),
    );
  }, [open, progress]);

  // With children 200 points high and a progress of 0.5, the region is 100 points high at half
  // opacity. Children that change height while open resize it at once, without a spring.
  const animatedStyle = useAnimatedStyle(() => ({
    height: progress.get() * contentHeight.get(),
    opacity: progress.get(),
  }));

  // The measured view is absolute so that it takes its natural height whatever the animated height
  // around it. In the normal flow, a closed region could squeeze the very height it has to learn.
  return (
    <Animated.View style={[animatedStyle, style]} {...props}>
      <QelView className="flex-1 overflow-hidden">
        {isMounted && (
          <QelView className="absolute w-full" onLayout={(event) => contentHeight.set(event.nativeEvent.layout.height)}>
            {children}
          </QelView>
        )}
      </QelView>
    </Animated.View>
  );
}

/** A region that its trigger opens and closes. */
export const QelCollapsible = Object.assign(QelCollapsibleRoot, {
  Root: QelCollapsibleRoot,
  Trigger: QelCollapsibleTrigger,
  Content: QelCollapsibleContent,
});
