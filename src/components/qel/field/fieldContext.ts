/*
 * Defines what a field shares with its parts: the class slots for its current look, its state
 * flags, the ids that tie texts to inputs, and the means to focus the control. The reader throws
 * when no provider is above it, so parts can use the values without null checks.
 */
import type { RefObject } from 'react';
import { tv } from '@/theme/classNames';
import { createPartContext } from '../compound/createPartContext';

/**
 * The empty `invalid` variant exists for the compound rule at the end, which turns the label red
 * only while the field is enabled. A field both invalid and disabled keeps the disabled text
 * colour.
 */
export const fieldVariants = tv({
  slots: {
    root: 'gap-2xs',
    control: 'justify-center',
    label: 'flex-row items-center gap-2xs',
    labelText: 'shrink',
    row: 'flex-row items-center gap-xs',
    inputs: 'min-w-0 flex-1',
  },
  variants: {
    inline: {
      true: {
        control: 'min-h-12 gap-2xs px-default py-sm',
        label: 'max-w-[70%] shrink',
        inputs: 'items-stretch',
      },
      false: {
        control: 'min-h-15 rounded-sm bg-background-primary px-sm py-xs',
        labelText: 'text-content-secondary',
      },
    },
    unlabeled: { true: { control: 'min-h-12' } },
    disabled: { true: { labelText: 'text-input-disabled-text' } },
    invalid: { true: {} },
  },
  compoundVariants: [
    { inline: false, disabled: true, class: { control: 'bg-background-secondary' } },
    { invalid: true, disabled: false, class: { labelText: 'text-content-danger' } },
  ],
});

export type Focusable = { focus?: () => void };

export const [FieldContext, useFieldStylesContext] = createPartContext<{
  slots: ReturnType<typeof fieldVariants>;
  optional: boolean;
  invalid: boolean;
  disabled: boolean;
  inline: boolean;
  /**
   * The text parts put these three ids on themselves and the control points its inputs at them, so
   * both sides must read them from here.
   */
  labelId: string;
  descriptionId: string;
  errorId: string;
  /** Whether the root itself holds such a line. */
  hasDescription: boolean;
  hasError: boolean;
  /** The field's first input. */
  controlRef: RefObject<Focusable | null>;
  focusControl: () => void;
  /** An input is focused, or its picker is open. */
  active: boolean;
  /**
   * The control calls this from the focus and blur handlers it adds to its inputs.
   */
  setActive: (active: boolean) => void;
}>('QelField parts must be used inside <QelField>');
