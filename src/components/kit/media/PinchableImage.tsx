/*
 * Zooms a picture around the point where it is pinched or double-tapped. The gestures write
 * `scale` and `focus`, the layout writes the size, and the animated style turns all four shared
 * values into a transform. These values change without rendering the component again.
 */
import { View } from 'react-native';
import { GestureDetector, useCompetingGestures, usePinchGesture, useTapGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { Picture, type PictureProps } from '@/platform/Picture';

/**
 * Pinching together can shrink the picture to half its size and no further. There is no upper
 * limit.
 */
const MIN_SCALE = 0.5;
const DOUBLE_TAP_SCALE = 2.5;
const SPRING = { duration: 350, dampingRatio: 0.85 };

/** A picture that zooms while it is pinched. A double tap or click, the mouse's way, zooms in and out again. */
export function PinchableImage(props: PictureProps) {
  const width = useSharedValue(0);
  const height = useSharedValue(0);
  const scale = useSharedValue(1);
  // In the outer view's coordinates. With a width of 300, a focus at x = 100 and a scale of 2.5,
  // the offset is (150 - 100) * 1.5 = 75. Scaling around the centre moves that point to 25, and
  // the offset brings it back to 100.
  const focus = useSharedValue({ x: 0, y: 0 });

  const pinch = usePinchGesture({
    onActivate: ({ focalX, focalY }) => focus.set({ x: focalX, y: focalY }),
    onUpdate: (event) => scale.set(Math.max(MIN_SCALE, event.scale)),
    // Lifting the fingers springs the picture back to full size, so a pinch never leaves it
    // zoomed.
    onDeactivate: () => scale.set(withSpring(1, SPRING)),
  });
  const doubleTap = useTapGesture({
    numberOfTaps: 2,
    maxDistance: 10,
    onActivate: ({ x, y }) => {
      // The margin above 1 keeps a spring that has nearly settled from counting as zoomed.
      const isZoomed = scale.get() > 1.1;
      // Zooming out keeps the old focus, so the picture shrinks back towards the point it grew
      // from. A new one would make it jump.
      if (!isZoomed) focus.set({ x, y });
      scale.set(withSpring(isZoomed ? 1 : DOUBLE_TAP_SCALE, SPRING));
    },
  });
  // The first gesture to activate cancels the other, so the two don't both drive `scale`.
  const gesture = useCompetingGestures(pinch, doubleTap);

  // The offsets keep the point of focus under the fingers.
  const zoomStyle = useAnimatedStyle(() => ({
    transform: [
      { translateX: (width.get() / 2 - focus.get().x) * (scale.get() - 1) },
      { translateY: (height.get() / 2 - focus.get().y) * (scale.get() - 1) },
      { scale: scale.get() },
    ],
  }));

  // The detector watches the outer view, which is not transformed, so touch positions don't shift
  // as the picture grows. The animated view inside ignores touches for the same reason.
  return (
    <GestureDetector gesture={gesture}>
      <View
        collapsable={false}
        style={{ width: '100%', height: '100%' }}
        onLayout={({ nativeEvent: { layout } }) => {
          // Updated on each layout, so the centre used for the offsets stays right after a
          // rotation or resize.
          width.set(layout.width);
          height.set(layout.height);
        }}
      >
        <Animated.View style={[{ flex: 1, pointerEvents: 'none' }, zoomStyle]}>
          <Picture resizeMode="contain" style={{ width: '100%', height: '100%' }} {...props} />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}
