/*
 * Puts a `CurrencyInput` into the shared form control, with `useMobileField` linking it to the
 * form. The form focuses it through the ref, and its return key goes back to the form.
 */
import { useRef } from 'react';
import { CurrencyInput, type CurrencyInputProps } from '../CurrencyInput';
import { KeyboardAccessoryView } from '../accessories/KeyboardAccessoryView';
import type { TextInputHandle } from '../TextInput';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

/**
 * Props that both sides define follow the field's version; `value` and `ref` are supplied here.
 */
export type CurrencyFieldProps = MobileFieldProps<number | null> &
  Omit<CurrencyInputProps, keyof MobileFieldProps<number> | 'value' | 'ref'>;

export function CurrencyField(props: CurrencyFieldProps) {
  const input = useRef<TextInputHandle>(null);
  const { id, formControlProps, inputProps, handleReturn } = useMobileField(props, {
    focus: () => input.current?.focus(),
  });

  // `ref` comes after the spread so that `focus` always reaches this input.
  return (
    <GenericFormControl {...formControlProps}>
      <CurrencyInput
        accessoryView={<KeyboardAccessoryView />}
        accessoryViewIdSuffix={id}
        onSubmitEditing={handleReturn}
        {...inputProps}
        ref={input}
      />
    </GenericFormControl>
  );
}
