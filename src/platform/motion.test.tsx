import { render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { passTime } from '@test/passTime';

// The browser's, which has to do as Reanimated does.
let motion: typeof import('./motion');

beforeAll(async () => {
  Object.assign(globalThis, { matchMedia: () => ({ matches: false }) });
  motion = (await import('./motion.web')) as unknown as typeof motion;
});

test('a view follows a shared value through its delays and sequences', async () => {
  jest.useFakeTimers();
  const { default: Animated, useAnimatedStyle, useSharedValue, withDelay, withSequence, withTiming } = motion;
  const turn = { duration: 100 };

  function Blinking() {
    const shown = useSharedValue(0);
    useEffect(() => {
      shown.set(withDelay(50, withSequence(withTiming(1, turn), withDelay(50, withTiming(0.5, turn)))));
    }, [shown]);
    const style = useAnimatedStyle(() => ({ opacity: shown.get() }));
    return <Animated.View testID="lamp" style={[{ width: 10 }, style]} />;
  }

  await render(<Blinking />);
  const expectOpacity = (opacity: number) => expect(screen.getByTestId('lamp')).toHaveStyle({ width: 10, opacity });
  expectOpacity(0);
  await passTime(180);
  expectOpacity(1);
  await passTime(200);
  expectOpacity(0.5);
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

test.each([
  [-1, 0],
  [0.5, 5],
  [1.5, 15],
  [3, 20],
])('%d lies at %d', (value, expected) => {
  expect(motion.interpolate(value, [0, 1, 2], [0, 10, 20], 'clamp')).toBe(expected);
});
