/*
 * Sample content, control shorthands, decorators and layout pieces for stories. The decorators
 * differ in who handles the space: `inColumn` pads its story and lets it scroll, while `inView`
 * leaves size and padding to the classes it is given. `Specimen` and `SpecimenRow` share
 * `Caption`, and differ in where they put it.
 */
import type { Decorator } from '@storybook/react-native';
import type { PropsWithChildren } from 'react';
import { ScrollView, View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

export { default as SAMPLE_PORTRAIT } from './samples/portrait.png';

/**
 * Contains every letter of the alphabet, so it shows a typeface's letters in one line.
 */
export const SAMPLE_SENTENCE = 'The quick brown fox jumps over the lazy dog';

/**
 * The comma after `Option` keeps the type parameter from being read as a JSX tag in a `.tsx` file.
 */
export const selectOf = <Option,>(options: readonly Option[]) => ({ control: 'select' as const, options });
export const TOGGLE = { control: 'boolean' as const };
export const TEXT_CONTROL = { control: 'text' as const };

/** Pads a story and sets its examples one under the other. */
export const inColumn = (className?: string): Decorator =>
  function Column(Story) {
    return (
      <ScrollView contentContainerClassName={cn('gap-lg p-default', className)}>
        <Story />
      </ScrollView>
    );
  };

/** Sets a story in a plain view with these classes. */
export const inView = (className: string): Decorator =>
  function Box(Story) {
    // Nothing scrolls here, so a story that fills its parent, such as a card stack, needs a height
    // among these classes.
    return (
      <View className={className}>
        <Story />
      </View>
    );
  };

export function Row({ className, children }: PropsWithChildren<{ className?: string }>) {
  // Children that don't fit wrap onto another line, and the row itself grows no wider than its
  // parent.
  return <View className={cn('max-w-full flex-row flex-wrap items-center gap-xs', className)}>{children}</View>;
}

/** An example under its caption. */
export function Specimen({ caption, className, children }: PropsWithChildren<{ caption: string; className?: string }>) {
  return (
    <View className={cn('max-w-full gap-xs', className)}>
      <Caption>{caption}</Caption>
      {children}
    </View>
  );
}

export function Caption({ children, className }: PropsWithChildren<{ className?: string }>) {
  return (
    <QelText size="xs" weight="medium" color="secondary" className={className}>
      {children}
    </QelText>
  );
}

/** An example beside its caption. */
export function SpecimenRow({ caption, children }: PropsWithChildren<{ caption: string }>) {
  // Captions of equal width line up the examples of rows that stand one under the other.
  return (
    <View className="flex-row items-center gap-xs self-stretch">
      <Caption className="w-14">{caption}</Caption>
      {children}
    </View>
  );
}

/** A bordered box on the primary background. */
export function Panel({ children, className }: PropsWithChildren<{ className?: string }>) {
  return (
    <View className={cn('gap-sm rounded-md border border-divider-primary bg-background-primary p-sm', className)}>
      {children}
    </View>
  );
}
