/*
 * Draws a ring from two half-circle strokes and lets `RotateView` turn it. The ink is settled
 * first, from a literal colour or a theme token, and then colours both gradients and the dot at
 * the head. The outer view carries the size class and the accessibility props, so the drawing
 * inside has none of its own.
 */
import { useId } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import { RotateView } from '@/components/kit/motion/RotateView';
import { cn } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { QelView } from './QelView';

/**
 * Each size is held twice, as points for the drawing and as a class for the box around it. They
 * agree at four points a step, as in 3.5 × 4 = 14 and 15 × 4 = 60, so change both together.
 */
const SIZES = {
  '2xs': { points: 14, className: 'size-3.5' },
  xs: { points: 16, className: 'size-4' },
  sm: { points: 20, className: 'size-5' },
  md: { points: 24, className: 'size-6' },
  lg: { points: 32, className: 'size-8' },
  xl: { points: 40, className: 'size-10' },
  '2xl': { points: 60, className: 'size-15' },
};

const COLOR_TOKENS = { blue: 'tag.blue', neutral: 'content.secondary', inverse: 'background.primary' } as const;

const TURN_MS = 1400;

type QelSpinnerSize = keyof typeof SIZES;

export type QelSpinnerProps = {
  size?: QelSpinnerSize;
  color?: keyof typeof COLOR_TOKENS;
  /** A literal colour that replaces the one `color` names. */
  colorValue?: string;
  className?: string;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
};

function QelSpinnerRoot({
  size = 'sm',
  color = 'blue',
  colorValue,
  className,
  accessibilityLabel = 'Loading',
  ...props
}: QelSpinnerProps) {
  // SVG gradients are found by id, so each spinner prefixes its own to keep two of them from
  // sharing a gradient.
  const id = useId();
  // The hook runs even when `colorValue` is given, because hooks may not be called conditionally.
  const tokenColor = useCSSColorVariable(COLOR_TOKENS[color]);
  const ink = colorValue || tokenColor;
  const { points, className: sizeClassName } = SIZES[size];

  // The tail is the lower arc and fades from 0.5 at the left edge to 0 at the middle, x = 12. The
  // head is the upper arc and rises from the same 0.5 to 1 at x = 22, so the two meet without a
  // step. The circle's radius is half the stroke width, 2.5 / 2 = 1.25, which rounds off the head.
  return (
    <QelView
      accessible
      role="img"
      aria-label={accessibilityLabel}
      aria-live="polite"
      className={cn('shrink-0 items-center justify-center', sizeClassName, className)}
      {...props}
    >
      <RotateView duration={TURN_MS}>
        <Svg width={points} height={points} viewBox="0 0 24 24" fill="none">
          <Defs>
            <LinearGradient id={`${id}-head`} gradientUnits="userSpaceOnUse" x1={2} y1={12} x2={22} y2={12}>
              <Stop offset={0} stopColor={ink} stopOpacity={0.5} />
              <Stop offset={1} stopColor={ink} stopOpacity={1} />
            </LinearGradient>
            <LinearGradient id={`${id}-tail`} gradientUnits="userSpaceOnUse" x1={2} y1={12} x2={22} y2={12}>
              <Stop offset={0} stopColor={ink} stopOpacity={0.5} />
              <Stop offset={0.5} stopColor={ink} stopOpacity={0} />
            </LinearGradient>
          </Defs>
          <Path d="M2 12A10 10 0 0 0 22 12" stroke={`url(#${id}-tail)`} strokeWidth={2.5} />
          <Path d="M22 12A10 10 0 0 0 2 12" stroke={`url(#${id}-head)`} strokeWidth={2.5} />
          <Circle cx={22} cy={12} r={1.25} fill={ink} />
        </Svg>
      </RotateView>
    </QelView>
  );
}

/** The spinner of the whole app: a comet that circles while something waits. */
export const QelSpinner = Object.assign(QelSpinnerRoot, { Root: QelSpinnerRoot });
