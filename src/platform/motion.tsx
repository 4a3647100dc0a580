// The parts of Reanimated that the first screens use. A browser has its own, so that they don't load the whole library.
export {
  default,
  cancelAnimation,
  clamp,
  Easing,
  interpolate,
  useAnimatedProps,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
export type {
  CSSAnimationProperties,
  CSSTransitionProperties,
  SharedValue,
  WithTimingConfig,
} from 'react-native-reanimated';
export { scheduleOnRN } from 'react-native-worklets';
