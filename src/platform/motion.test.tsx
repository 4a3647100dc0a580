/*
 * Runs the browser's motion module under the native test renderer. The module is loaded once,
 * after its browser global is stubbed, and shared by the tests. They check animated writes to an
 * element, the translation of CSS properties and keyframes, and clamped interpolation.
 */
import { render, screen } from '@testing-library/react-native';
import { useEffect, useImperativeHandle, type Ref } from 'react';
import type { ViewProps } from 'react-native';
import { passTime } from '@test/passTime';

// The browser's, which has to do as Reanimated does.
let motion: typeof import('./motion');

// The module calls matchMedia as it loads, so the stub must come before this dynamic import; a
// static import would run first. With matches false, motion isn't reduced and the durations below
// really elapse.
beforeAll(async () => {
  Object.assign(globalThis, { matchMedia: () => ({ matches: false }) });
  motion = (await import('./motion.web')) as unknown as typeof motion;
});

test('an element follows a shared value through its delays and sequences, without being drawn anew', async () => {
  jest.useFakeTimers();
  const { default: Animated, useAnimatedStyle, useSharedValue, withDelay, withSequence, withTiming } = motion;
  const turn = { duration: 100 };
  const element = { style: {} };
  const draw = jest.fn();

  // Lamp hands out a plain object as its ref, so the animated component's writes land in
  // element.style, where the test can read them.
  function Lamp({ ref }: ViewProps & { ref?: Ref<object> }) {
    draw();
    useImperativeHandle(ref, () => element);
    return null;
  }
  const AnimatedLamp = Animated.createAnimatedComponent(Lamp);

  function Blinking() {
    const shown = useSharedValue(0);
    useEffect(() => {
      // The first timing ends near 150 ms and the second starts near 200 ms, so a look at 180 ms
      // falls in the pause at 1. By 380 ms the value rests at 0.5.
      shown.set(withDelay(50, withSequence(withTiming(1, turn), withDelay(50, withTiming(0.5, turn)))));
    }, [shown]);
    const style = useAnimatedStyle(() => ({ opacity: shown.get(), transform: [{ translateX: 10 * shown.get() }] }));
    return <AnimatedLamp style={style} />;
  }

  await render(<Blinking />);
  expect(element.style).toEqual({ opacity: 0, transform: 'translateX(0px)' });
  await passTime(180);
  expect(element.style).toEqual({ opacity: 1, transform: 'translateX(10px)' });
  await passTime(200);
  expect(element.style).toEqual({ opacity: 0.5, transform: 'translateX(5px)' });
  // Later values go straight to the element, so one draw is all that Lamp gets.
  expect(draw).toHaveBeenCalledTimes(1);
});

test('CSS properties take the units and names of the browser', async () => {
  const { default: Animated } = motion;
  const style = { transitionProperty: 'backgroundColor', transitionDuration: 160 } as const;
  await render(<Animated.View testID="knob" style={style} />);
  expect(screen.getByTestId('knob')).toHaveStyle({
    transitionProperty: 'background-color' as 'backgroundColor',
    transitionDuration: '160ms',
  });
});

test('keyframes become a rule of their own', async () => {
  const { default: Animated } = motion;
  const replaceSync = jest.fn();
  Object.assign(globalThis, {
    document: { adoptedStyleSheets: [] },
    // An ordinary function, because the module calls it with new, which an arrow function refuses.
    // The empty sheet list above makes the first name motion-0.
    CSSStyleSheet: function CSSStyleSheet(this: object) {
      Object.assign(this, { replaceSync });
    },
  });
  const animationName = { from: { transform: [{ translateX: '-100%' }] }, to: { transform: [{ translateX: 8 }] } };
  await render(<Animated.View testID="sheen" style={{ animationName, animationDuration: 1000 }} />);
  expect(replaceSync).toHaveBeenCalledWith(
    '@keyframes motion-0{from{transform:translateX(-100%)}to{transform:translateX(8px)}}',
  );
  expect(screen.getByTestId('sheen')).toHaveStyle({ animationName: 'motion-0', animationDuration: '1000ms' });
});

// For 1.5 the segment is 1 to 2, so half of the way from 10 to 20 gives 15. Values outside the
// input are held at 0 and 20.
test.each([
  [-1, 0],
  [0.5, 5],
  [1.5, 15],
  [3, 20],
])('%d lies at %d', (value, expected) => {
  expect(motion.interpolate(value, [0, 1, 2], [0, 10, 20], 'clamp')).toBe(expected);
});
