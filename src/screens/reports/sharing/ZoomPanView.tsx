/*
 * Turns drags, pinches and wheel turns into new zoom and offset values, and draws the children
 * from them. The input handlers write to the caller's shared values through `panBy` and `zoomBy`,
 * and the animated style reads them back, so a move needs no React render.
 */
import { useEffect, useRef, type ComponentRef, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture, usePinchGesture, useSimultaneousGestures } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { followWheel } from '@/platform/wheel';
import { panBy, zoomBy, type ZoomPanSharedValues } from './zoomPan';

/** Fills its parent with content to zoom and pan: with fingers, with a mouse and its wheel, or on a trackpad. */
export function ZoomPanView({ values, children }: PropsWithChildren<{ values: ZoomPanSharedValues }>) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const pan = usePanGesture({ onUpdate: ({ changeX, changeY }) => panBy(values, changeX, changeY) });
  const pinch = usePinchGesture({
    // The focal point is counted from the view's top left corner, but `zoomBy` counts from the
    // middle. In a container 300 wide, 200 becomes 50.
    onUpdate: ({ scaleChange, focalX, focalY }) =>
      zoomBy(values, scaleChange, focalX - values.containerW.get() / 2, focalY - values.containerH.get() / 2),
  });
  const gesture = useSimultaneousGestures(pan, pinch);
  useEffect(() => followWheel(view.current, ({ zoom, x, y }) => zoomBy(values, zoom, x, y)), [values]);

  // The moves stand before the scale, so offsets are not multiplied by it: 30 moves the content by
  // 30 at zoom 2 too.
  const style = useAnimatedStyle(() => ({
    transform: [
      { translateX: values.offsetX.get() },
      { translateY: values.offsetY.get() },
      { scale: values.zoom.get() },
    ],
  }));

  return (
    <GestureDetector gesture={gesture}>
      <View ref={view} collapsable={false} style={[StyleSheet.absoluteFill, styles.container]}>
        <Animated.View style={[StyleSheet.absoluteFill, styles.content, style]}>{children}</Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  container: { overflow: 'hidden', cursor: 'grab' as 'auto' },
  content: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
});
