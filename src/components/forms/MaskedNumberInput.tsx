import { clamp } from 'es-toolkit';
import { useState, type ReactNode } from 'react';
import { keepCaretInNumber, restoreSelection } from '@/platform/caret';
import { decimalMark } from '@/platform/localization';
import {
  findEdit,
  formatTypedNumber,
  readDecimalComma,
  readEdit,
  toNumber,
  toTypedNumber,
  type NumberMask,
  type TypedNumber,
} from './numberMask';
import { TextInput, type TextInputBaseProps } from './TextInput';

export type MaskedTextProps = TextInputBaseProps & { value: string; onChangeText: (text: string) => void };

export type MaskedNumberInputProps = TextInputBaseProps &
  NumberMask & {
    value?: number | null;
    /** Told once for each edit; null when the input was emptied. */
    onChangeValue?: (value: number | null) => void;
    renderTextInput?: (props: MaskedTextProps) => ReactNode;
  };

/** A number input that takes what people write, and shows the number in full once it is left. */
export function MaskedNumberInput({
  value = null,
  onChangeValue,
  prefix,
  suffix,
  precision = 0,
  minValue = -Infinity,
  maxValue = Infinity,
  signPosition,
  renderTextInput = (props) => <TextInput {...props} />,
  ...inputProps
}: MaskedNumberInputProps) {
  const [draft, setDraft] = useState<TypedNumber & { value: number | null }>();
  // A value from elsewhere takes the place of what was typed. An emptied input may be worth 0.
  const isUntouched = !draft || (draft.value ?? 0) !== (value ?? 0);
  const mask = { prefix, suffix, precision, minValue, signPosition };
  const shown = formatTypedNumber(isUntouched ? toTypedNumber(value, precision) : draft, mask);

  return renderTextInput({
    keyboardType: precision > 0 ? 'decimal-pad' : 'number-pad',
    autoCorrect: false,
    autoComplete: 'off',
    // What is typed replaces the number, wherever in the field the press was.
    selectTextOnFocus: true,
    ...inputProps,
    value: shown,
    onChangeText(edited) {
      const typed = readEdit(decimalMark === ',' ? readDecimalComma(edited, shown) : edited, shown, mask, isUntouched);
      if (!typed) {
        const { start, end } = findEdit(edited, shown);
        restoreSelection(start, end);
        return;
      }
      keepCaretInNumber();
      const size = toNumber(typed);
      const newValue = size === null ? null : clamp(size, minValue, maxValue);
      // A number below the least may still grow.
      setDraft({ ...(size !== null && size > maxValue ? toTypedNumber(maxValue, precision) : typed), value: newValue });
      onChangeValue?.(newValue);
    },
    onBlur(event) {
      setDraft(undefined);
      inputProps.onBlur?.(event);
    },
  });
}
