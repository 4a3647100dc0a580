/*
 * Building blocks for stories: a decorator for the space around a story, shorthands for its
 * controls, and small layout pieces for galleries. `Example` and `ExampleRow` both set their label
 * through `Caption`, so captions look alike in either arrangement.
 */
import type { Decorator } from '@storybook/react-native';
import type { ReactNode } from 'react';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';

type BoxProps = { children?: ReactNode; className?: string };

/** A decorator that sets a story in a padded column. */
export function padded(className?: string): Decorator {
  // Without a `className` the column has just its own gap and padding; a given one is added to
  // these.
  return function Padded(Story) {
    return (
      <QelView className={cn('gap-lg p-default', className)}>
        <Story />
      </QelView>
    );
  };
}

/**
 * `as const` keeps the control's type a literal, where it would otherwise widen to `string`.
 * `selectOf(['sm', 'lg'])` gives a select control with those two options.
 */
export const selectOf = (options: readonly unknown[]) => ({ control: { type: 'select' as const }, options });
export const booleanControl = { control: { type: 'boolean' as const } };
export const textControl = { control: { type: 'text' as const } };

export function Row({ children, className }: BoxProps) {
  return <QelView className={cn('flex-row flex-wrap items-center gap-xs', className)}>{children}</QelView>;
}

export function Caption({ children, className }: BoxProps) {
  return (
    <QelText size="xs" weight="medium" color="secondary" className={className}>
      {children}
    </QelText>
  );
}

/** One example of a gallery, under its caption. */
export function Example({ caption, children, className }: BoxProps & { caption: ReactNode }) {
  return (
    <QelView className={cn('gap-xs', className)}>
      <Caption>{caption}</Caption>
      {children}
    </QelView>
  );
}

/** One example of a gallery, beside its caption. */
export function ExampleRow({ caption, children }: BoxProps & { caption: ReactNode }) {
  // The caption's fixed width makes the contents of stacked rows start at the same place, however
  // long each caption is.
  return (
    <QelView className="flex-row items-center gap-xs self-stretch">
      <Caption className="w-14">{caption}</Caption>
      {children}
    </QelView>
  );
}

/** A bordered box on the primary background. */
export function Panel({ children, className }: BoxProps) {
  return (
    <QelView className={cn('gap-sm rounded-md border border-divider-primary bg-background-primary p-sm', className)}>
      {children}
    </QelView>
  );
}
