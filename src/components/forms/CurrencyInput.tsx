import type { ComponentType } from 'react';
import { isAndroid } from '@/platform/device';
import { MaskedNumberInput, type MaskedNumberInputProps, type MaskedTextProps } from './MaskedNumberInput';
import { TextInput } from './TextInput';

export type CurrencyInputProps = Omit<MaskedNumberInputProps, 'onChangeValue' | 'renderTextInput' | 'precision'> & {
  /** An emptied input reports null where empty or negative values are allowed, and 0 elsewhere. */
  onChange?: (amount: number | null) => void;
  allowCents?: boolean;
  allowNegativeValues?: boolean;
  allowNullableValues?: boolean;
  /** What stands before the amount; empty where it isn't in dollars. */
  sign?: string;
  InputComponent?: ComponentType<MaskedTextProps>;
};

/** The plain number pads have no minus key, and on iOS neither has "numeric". */
const SIGNED_KEYBOARD = isAndroid ? 'numeric' : 'numbers-and-punctuation';

/** An amount, mostly in dollars. `prefix` goes before its sign and never changes the amount's own sign. */
export function CurrencyInput({
  value,
  onChange,
  allowCents,
  allowNegativeValues,
  allowNullableValues,
  prefix = '',
  sign = '$',
  InputComponent = TextInput,
  ...props
}: CurrencyInputProps) {
  const emptyValue = allowNegativeValues || allowNullableValues ? null : 0;
  return (
    <MaskedNumberInput
      {...(allowNegativeValues ? { keyboardType: SIGNED_KEYBOARD } : { minValue: 0 })}
      {...props}
      value={value ?? emptyValue}
      onChangeValue={(amount) => onChange?.(amount ?? emptyValue)}
      prefix={`${prefix}${sign}`}
      precision={allowCents ? 2 : 0}
      renderTextInput={(inputProps) => <InputComponent {...inputProps} />}
    />
  );
}
