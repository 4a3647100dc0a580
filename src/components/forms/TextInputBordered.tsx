/*
 * Puts a rounded border around `TextInput` that grows thicker and changes colour with the focus.
 * The focus is tracked in state by handlers that call the caller's first. The caller's `style`
 * comes last in the list and so wins over the border, the padding and the disabled look.
 */
import { useState } from 'react';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { TextInput, type TextInputProps } from './TextInput';

export type TextInputBorderedProps = TextInputProps & { disabled?: boolean };

export function TextInputBordered({ disabled, onFocus, onBlur, className, style, ...props }: TextInputBorderedProps) {
  const { color, variables } = useTheme();
  const [isFocused, setIsFocused] = useState(false);
  // The padding gives way to the thicker border, so that the text stays where it is.
  const borderWidth = isFocused ? 2 : 1;

  // Border and padding add up to 9 and 13 in both states: 1 + 8 and 1 + 12 at rest, 2 + 7 and 2 +
  // 11 with focus.
  return (
    <TextInput
      editable={!disabled}
      multilineStyleFix={false}
      {...props}
      onFocus={(event) => {
        onFocus?.(event);
        setIsFocused(true);
      }}
      onBlur={(event) => {
        // `TextInput` holds this event back while a cover lies over the app, so the border stays
        // thick until the field is really left.
        onBlur?.(event);
        setIsFocused(false);
      }}
      className={cn('rounded-md', className)}
      style={[
        {
          borderWidth,
          borderColor: isFocused ? color.blue9 : variables.color.divider.tertiary,
          paddingVertical: 9 - borderWidth,
          paddingHorizontal: 13 - borderWidth,
        },
        disabled && {
          backgroundColor: variables.color.background.page,
          color: variables.color.content.secondary,
          pointerEvents: 'none',
        },
        style,
      ]}
    />
  );
}
