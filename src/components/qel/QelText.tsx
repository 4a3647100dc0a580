/*
 * Wraps React Native's `Text` so that size, weight and colour are chosen by name. Each name is
 * looked up in a plain table of classes, and the prop types are derived from the keys, so a new
 * table entry is at once a valid prop value.
 */
import type { ComponentRef, Ref } from 'react';
import { Text, type TextProps } from 'react-native';
import { keepInTranslation } from '@/platform/pageText';
import { cn } from '@/theme/classNames';
import { useOutlineClasses } from '@/theme/outlines';
import { MAX_FONT_SIZE_MULTIPLIER } from '@/theme/typography';

// Plain tables rather than `tv`: no component is drawn more often, and this way its classes are merged once.
const SIZES = {
  '2xs': 'text-2xs',
  xs: 'text-xs',
  sm: 'text-sm',
  base: 'text-base',
  lg: 'text-lg',
  '20': 'text-20',
  xl: 'text-xl',
  '2xl': 'text-2xl',
  '3xl': 'text-3xl',
};

const WEIGHTS = { book: 'font-primary-book', medium: 'font-primary-medium', bold: 'font-primary-bold' };

const COLORS = {
  primary: 'text-content-primary',
  secondary: 'text-content-secondary',
  link: 'text-content-link',
  success: 'text-content-success',
  info: 'text-content-info',
  warning: 'text-content-warning',
  danger: 'text-content-danger',
  white: 'text-content-white',
  black: 'text-content-black',
  brand: 'text-content-brand',
  purple: 'text-content-purple',
};

type QelTextSize = keyof typeof SIZES;
export type QelTextWeight = keyof typeof WEIGHTS;
export type QelTextColor = keyof typeof COLORS;

/**
 * The `ref` is not picked out by the component; it reaches `Text` with the other props.
 */
export type QelTextProps = TextProps & {
  size?: QelTextSize;
  weight?: QelTextWeight;
  color?: QelTextColor;
  ref?: Ref<ComponentRef<typeof Text>>;
};

export function QelText({
  size = 'base',
  weight = 'book',
  color = 'primary',
  className,
  children,
  ...props
}: QelTextProps) {
  // The font scale limit stands before the spread, so a caller can override it. `className` stands
  // after it and already includes the caller's classes, placed behind those from the tables.
  return (
    <Text
      maxFontSizeMultiplier={MAX_FONT_SIZE_MULTIPLIER}
      {...props}
      className={cn(SIZES[size], WEIGHTS[weight], COLORS[color], className, useOutlineClasses())}
    >
      {keepInTranslation(children)}
    </Text>
  );
}
