/*
 * Turns the gesture library's pan and long press into plain callbacks for the app, each through a
 * detector around the child.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import {
  GestureDetector,
  GestureHandlerRootView,
  useLongPressGesture,
  usePanGesture,
} from 'react-native-gesture-handler';
import type { LongPressAreaProps, SidewaysDragProps } from './gestureTypes';

/** Fills the window; gestures are recognised only inside it. */
export function GestureRoot({ children }: PropsWithChildren) {
  return <GestureHandlerRootView>{children}</GestureHandlerRootView>;
}

export function SidewaysDrag({
  startsAfter,
  givesUpAfter,
  hasWorklets,
  onStart,
  onMove,
  onEnd,
  children,
}: SidewaysDragProps) {
  // Whichever limit the finger passes first decides: sideways starts the drag, up or down ends the
  // attempt. Handlers that are not worklets have to run on the JS thread, hence the negation.
  const pan = usePanGesture({
    runOnJS: !hasWorklets,
    activeOffsetX: [-startsAfter, startsAfter],
    failOffsetY: [-givesUpAfter, givesUpAfter],
    onActivate: onStart,
    onUpdate: onMove,
    onDeactivate: onEnd,
  });
  return <GestureDetector gesture={pan}>{children}</GestureDetector>;
}

/** Notices a long press, and leaves a short one to the child. */
export function LongPressArea({ onLongPress, children }: LongPressAreaProps) {
  const longPress = useLongPressGesture({ runOnJS: true, onActivate: () => onLongPress() });
  // The detector needs a native view to attach to, and React Native may drop a `View` that only
  // groups its children unless `collapsable` is false.
  return (
    <GestureDetector gesture={longPress}>
      <View collapsable={false}>{children}</View>
    </GestureDetector>
  );
}
