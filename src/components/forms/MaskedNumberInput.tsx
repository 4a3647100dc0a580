import { useState, type ReactNode } from 'react';
import { formatMaskedNumber, readMaskedNumber, type NumberMask } from './numberMask';
import { TextInput, type TextInputBaseProps } from './TextInput';

export type MaskedTextProps = TextInputBaseProps & { value: string; onChangeText: (text: string) => void };

export type MaskedNumberInputProps = TextInputBaseProps &
  NumberMask & {
    value?: number | null;
    /** Told once for each edit; null when the input was emptied. */
    onChangeValue?: (value: number | null) => void;
    renderTextInput?: (props: MaskedTextProps) => ReactNode;
  };

/** A number input whose typed digits fill from the right, as on a till. */
export function MaskedNumberInput({
  value = null,
  onChangeValue,
  prefix,
  suffix,
  precision,
  minValue = -Infinity,
  maxValue,
  signPosition,
  renderTextInput = (props) => <TextInput {...props} />,
  ...inputProps
}: MaskedNumberInputProps) {
  const [hasTypedMinus, setHasTypedMinus] = useState(false);
  const mask = { prefix, suffix, precision, minValue, maxValue, signPosition };
  const isNegative = minValue < 0 && (value ? value < 0 : hasTypedMinus);
  const text = formatMaskedNumber({ value: Number.isFinite(value) ? value : null, isNegative }, mask);

  return renderTextInput({
    keyboardType: 'number-pad',
    autoCorrect: false,
    autoComplete: 'off',
    ...inputProps,
    value: text,
    onChangeText(edited) {
      const entry = readMaskedNumber(edited, text, mask);
      if (!entry) return;
      setHasTypedMinus(entry.isNegative);
      onChangeValue?.(entry.value);
    },
    onBlur(event) {
      setHasTypedMinus(false);
      inputProps.onBlur?.(event);
    },
  });
}
