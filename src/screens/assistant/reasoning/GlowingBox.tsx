/*
 * Two wrappers that put a moving light around a box. One fades a shadow in and out behind its
 * children, and the other turns a gradient behind them so that just a thin edge of it shows. The
 * second has to measure itself first, because the turning square is sized from the box.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useReducedMotion, type CSSAnimationProperties } from 'react-native-reanimated';
import { RotateView } from '@/components/kit/motion/RotateView';
import { transparentize } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

/**
 * Every second run goes backwards, so one breath from 0.3 to 1 and back takes 2 seconds and has no
 * jump in it.
 */
const PULSE = {
  animationName: { from: { opacity: 0.3 }, to: { opacity: 1 } },
  animationDuration: 1000,
  animationTimingFunction: 'ease-in-out',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} satisfies CSSAnimationProperties;

const TURN_MS = 4000;
/**
 * Fractions of the gradient's own size, not pixels. Running from corner to corner, it has the
 * brand colour at both ends, so two lights go round, half a turn apart.
 */
const TOP_LEFT = { x: 0, y: 0 };
const BOTTOM_RIGHT = { x: 1, y: 1 };

/** The soft shadow that breathes around a box. */
export function PulsingGlow({ children }: PropsWithChildren) {
  // With reduced motion no animation is set, and the shadow stays at full strength.
  const isStill = useReducedMotion();
  // The glow comes before the children so that it is painted behind them, and being absolute it
  // takes no room.
  return (
    <View>
      <Animated.View
        aria-hidden
        className="absolute inset-0 rounded-lg bg-background-page shadow-lg"
        style={!isStill && PULSE}
      />
      {children}
    </View>
  );
}

/** A hairline around its content, along which a light turns. It needs no mask, which browsers don't draw. */
export function RotatingBorderGradient({ children }: PropsWithChildren) {
  const { border, content } = useTheme().variables.color;
  // Zero until the first layout, so the gradient has no area before that. A box of 300 by 400 then
  // gives a diameter of 500, with left at -100 and top at -50, which puts the centre of the square
  // on the centre of the box.
  const [size, setSize] = useState({ width: 0, height: 0 });
  // Large enough to cover the box at every angle.
  const diameter = Math.ceil(Math.hypot(size.width, size.height));
  const clear = transparentize(border.secondary, 1);
  // The outer view clips the turning square to its rounded shape. The inner background covers all
  // but the one pixel of padding, and that pixel is the visible line, so the children need an
  // opaque ground.
  return (
    <View
      className="overflow-hidden rounded-lg bg-divider-primary p-px"
      onLayout={({ nativeEvent: { layout } }) => setSize(layout)}
    >
      <RotateView
        duration={TURN_MS}
        style={{
          position: 'absolute',
          width: diameter,
          height: diameter,
          left: (size.width - diameter) / 2,
          top: (size.height - diameter) / 2,
        }}
      >
        <LinearGradient
          colors={[content.brand, border.primary, clear, border.primary, content.brand]}
          start={TOP_LEFT}
          end={BOTTOM_RIGHT}
          style={StyleSheet.absoluteFill}
        />
      </RotateView>
      <View className="overflow-hidden rounded-[11px] bg-background-primary">{children}</View>
    </View>
  );
}
