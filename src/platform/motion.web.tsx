// The first screens move on CSS and on writing to single elements. This spares them Reanimated, the largest library of all.
import { clamp, mapValues, memoize } from 'es-toolkit';
import { useLayoutEffect, useRef, useState, type ComponentType } from 'react';
import { Easing, View } from 'react-native';
import createReactDOMStyle from 'react-native-web/dist/exports/StyleSheet/compiler/createReactDOMStyle';
import preprocess from 'react-native-web/dist/exports/StyleSheet/preprocess';

export { clamp, Easing };

const DURATION_MS = 300;
const DEFAULT_EASING = Easing.inOut(Easing.quad);

const isMotionReduced = matchMedia('(prefers-reduced-motion: reduce)').matches;

export const useReducedMotion = () => isMotionReduced;

/** Writes the way from a value to its goal, calls `onEnd` there, and returns what stops it. */
class Animation {
  constructor(readonly run: (from: number, write: (value: number) => void, onEnd: () => void) => () => void) {}
}

interface Timing {
  duration?: number;
  easing?: (time: number) => number;
}

export const withTiming = (goal: number, { duration = DURATION_MS, easing = DEFAULT_EASING }: Timing = {}) =>
  new Animation((from, write, onEnd) => {
    const start = performance.now();
    let frame = requestAnimationFrame(function move() {
      const time = isMotionReduced ? 1 : Math.min(1, (performance.now() - start) / duration);
      write(time < 1 ? from + (goal - from) * easing(time) : goal);
      if (time < 1) frame = requestAnimationFrame(move);
      else onEnd();
    });
    return () => cancelAnimationFrame(frame);
  });

export const withDelay = (delay: number, next: Animation) =>
  new Animation((from, write, onEnd) => {
    let stop = () => clearTimeout(timer);
    const timer = setTimeout(() => (stop = next.run(from, write, onEnd)), isMotionReduced ? 0 : delay);
    return () => stop();
  });

export const withSequence = (first: Animation, ...others: Animation[]): Animation =>
  others.reduce(
    (before, next) =>
      new Animation((from, write, onEnd) => {
        let reached = from;
        const follow = (value: number) => write((reached = value));
        let stop = before.run(from, follow, () => (stop = next.run(reached, write, onEnd)));
        return () => stop();
      }),
    first,
  );

/** Has the listening part of Reanimated's own shared values, so that these can drive the same views. */
class MotionValue {
  private listeners = new Map<number, () => void>();
  private stop = () => {};

  constructor(private value: number) {}

  get = () => this.value;

  set = (next: number | Animation) => {
    this.stop();
    if (next instanceof Animation) this.stop = next.run(this.value, this.write, () => {});
    else this.write(next);
  };

  cancel = () => this.stop();

  addListener = (id: number, listener: () => void) => void this.listeners.set(id, listener);

  removeListener = (id: number) => void this.listeners.delete(id);

  private write = (value: number) => {
    this.value = value;
    for (const listener of this.listeners.values()) listener();
  };
}

export const useSharedValue = (initial: number) => useState(() => new MotionValue(initial))[0];

export const cancelAnimation = (value: MotionValue) => value.cancel();

export function interpolate(value: number, input: number[], output: number[], extrapolation?: 'clamp') {
  const last = input.length - 1;
  const index = clamp(input.findIndex((end) => value < end) - 1, 0, last - 1);
  const end = value >= input[last]! ? last : index + 1;
  const [from, to, low, high] = [input[end - 1]!, input[end]!, output[end - 1]!, output[end]!];
  const part = (value - from) / (to - from);
  return low + (extrapolation ? clamp(part, 0, 1) : part) * (high - low);
}

export const scheduleOnRN = <Args extends unknown[]>(call: (...args: Args) => void, ...args: Args) => call(...args);

type Props = Record<string, unknown>;

/** A worklet: its Babel plugin lists what the function refers to. */
type Update = (() => Props) & { __closure?: Props };

class Moving {
  constructor(readonly update: Update) {}
}

export const useAnimatedStyle = (update: Update) => new Moving(update);
export const useAnimatedProps = useAnimatedStyle;

const isValue = (value: unknown): value is MotionValue =>
  typeof value === 'object' && value !== null && 'addListener' in value;

let lastListener = 0;

const toCssName = (property: string) => property.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

const toCss = (style: object): object => createReactDOMStyle(preprocess(style));

/**
 * Names keyframes by a rule in a sheet that holds nothing else. In React Native's own sheet, each new one would have the
 * browser style and lay out the whole page again.
 */
const nameKeyframes = memoize(
  (keyframes: object) => {
    const sheet = new CSSStyleSheet();
    const name = `motion-${document.adoptedStyleSheets.length}`;
    const steps = Object.entries(keyframes).map(([step, style]: [string, object]) => {
      const declarations = Object.entries(toCss(style)).map(([property, value]) => `${toCssName(property)}:${value}`);
      return `${step}{${declarations.join(';')}}`;
    });
    sheet.replaceSync(`@keyframes ${name}{${steps.join('')}}`);
    document.adoptedStyleSheets.push(sheet);
    return name;
  },
  { getCacheKey: JSON.stringify },
);

const toTimes = (value: unknown) => (typeof value === 'number' ? `${value}ms` : value);

/** Reanimated's CSS properties in the browser's terms. A style without any stays itself, as its class depends on that. */
function toBrowserStyle(style: Props): unknown {
  const { animationName, transitionProperty, ...rest } = style;
  if (!animationName && !transitionProperty) return style;
  const css = mapValues(rest, (value, name) => (/(Duration|Delay)$/.test(String(name)) ? toTimes(value) : value));
  if (transitionProperty)
    css.transitionProperty = [transitionProperty as string | string[]].flat().map(toCssName).join();
  if (animationName) css.animationName = nameKeyframes(animationName);
  return css;
}

type MovingStyle = Props | Moving | MovingStyle[] | false | null | undefined;

function readStyle(style: MovingStyle, movers: Moving[]): unknown {
  if (Array.isArray(style)) return style.map((part) => readStyle(part, movers));
  if (!style) return style;
  if (!(style instanceof Moving)) return toBrowserStyle(style);
  movers.push(style);
  return style.update();
}

interface MovingProps extends Props {
  style?: MovingStyle;
  animatedProps?: Moving;
}

/** An element, or a shape of react-native-svg, which takes its attributes in this way. */
type Target = Pick<HTMLElement, 'style'> & { setNativeProps?: (props: { style: Props }) => void };

function createAnimatedComponent(Component: ComponentType<Props>) {
  return function AnimatedComponent({ style, animatedProps, ...props }: MovingProps) {
    const target = useRef<Target>(null);
    const movers: Moving[] = [];
    const shown = readStyle(style, movers);

    // Redrawing the component in each frame would keep the page busy.
    useLayoutEffect(() => {
      const followed = animatedProps ? [...movers, animatedProps] : movers;
      const values = followed.flatMap(({ update }) => Object.values(update.__closure ?? {}).filter(isValue));
      if (values.length === 0) return;

      function move() {
        for (const { update } of movers) Object.assign(target.current?.style ?? {}, toCss(update()));
        if (animatedProps) target.current?.setNativeProps?.({ style: animatedProps.update() });
      }
      // React compares with what it drew itself, and may leave what was written since.
      move();
      const id = ++lastListener;
      for (const value of values) value.addListener(id, move);
      return () => values.forEach((value) => value.removeListener(id));
    });

    return <Component {...props} {...animatedProps?.update()} ref={target} style={shown} />;
  };
}

export default { View: createAnimatedComponent(View), createAnimatedComponent };
