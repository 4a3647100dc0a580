/*
 * Holds the focus state and builds the props for a row with a typed input. The result has two
 * halves, frameProps for the frame around the row and inputProps for the input inside it. A press
 * on the frame focuses the input through a shared ref, and the input's own focus and blur events
 * set isFocused, which goes back to the frame.
 */
import { omit } from 'es-toolkit';
import { useId, useImperativeHandle, useRef, useState } from 'react';
import { cn } from '@/theme/classNames';
import type { TextInputHandle } from '../TextInput';
import { getRowName } from './RowLabel';
import type { RowProps } from './types';

/** What the row uses up. The rest of its props is meant for the input. */
const ROW_KEYS = [
  'ref',
  'title',
  'titleStyle',
  'titleLines',
  'required',
  'hideRequiredIndicator',
  'tooltip',
  'labelWrap',
  'labelAreaStyle',
  'hideLabel',
  'labelOnTop',
  'value',
  'placeholderIcon',
  'placeholderStyle',
  'showPlaceholderAsValue',
  'icon',
  'valueStyle',
  'primitiveValueProps',
  'options',
  'dateFormat',
  'colors',
  'minDate',
  'maxDate',
  'disabled',
  'loading',
  'hideChevron',
  'alwaysShowChevron',
  'chevronPlacement',
  'chevronSize',
  'chevronStyle',
  'showDivider',
  'error',
  'description',
  'children',
  'style',
  'touchableStyle',
  'editableAreaStyle',
  'testID',
  'accessible',
  'onChange',
  'onFocus',
  'onBlur',
  'onPress',
  'onSubmit',
] as const;

/** What text and currency rows share: a press anywhere focuses the input. */
export function useRowInput(row: RowProps) {
  const { value, placeholder, disabled, error, labelOnTop } = row;
  const input = useRef<TextInputHandle>(null);
  // The frame gets this id and, while there is an error, the input points to it with
  // aria-describedby.
  const errorId = useId();
  // Raised on blur when clearTextOnFocus is set, which remounts an input that has it as its key.
  // autoFocus holds only for key 0, or the remounted input would take the focus straight back.
  const [inputKey, setInputKey] = useState(0);
  const [isFocused, setIsFocused] = useState(false);

  function focus() {
    if (!disabled) input.current?.focus();
  }
  useImperativeHandle(row.ref, () => ({ focus, blur: () => input.current?.blur() }));

  // The row's remaining props come first in inputProps, so the hook's own entries win over them.
  return {
    inputKey,
    frameProps: {
      isFocused,
      errorId,
      onPress() {
        focus();
        row.onPress?.();
      },
    },
    inputProps: {
      ...omit(row, ROW_KEYS),
      ref: input,
      'aria-label': getRowName(row) ?? placeholder,
      'aria-invalid': Boolean(error),
      'aria-required': row.required,
      'aria-describedby': error && errorId,
      autoFocus: row.autoFocus && inputKey === 0,
      className: cn(
        'min-w-0 flex-1 p-0',
        labelOnTop ? 'text-left' : 'text-right',
        disabled && 'text-content-secondary',
        row.className,
      ),
      style: [!value && row.placeholderStyle, row.valueStyle],
      onFocus() {
        setIsFocused(true);
        row.onFocus?.();
      },
      onBlur() {
        setIsFocused(false);
        if (row.clearTextOnFocus) setInputKey((key) => key + 1);
        row.onBlur?.();
      },
      onSubmitEditing: () => row.onSubmit?.(),
    },
  };
}
