/*
 * Joins a text input to the enclosing form and wraps it in the shared form control.
 * `useMobileField` supplies value, handlers and errors, and gets a way to focus the input when the
 * surrounding control is pressed.
 */
import { useRef } from 'react';
import { KeyboardAccessoryView } from '../accessories/KeyboardAccessoryView';
import { TextInput, type TextInputHandle, type TextInputProps } from '../TextInput';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

export type TextFieldProps = MobileFieldProps<string> &
  Omit<TextInputProps, keyof MobileFieldProps<string> | 'value' | 'onChangeText' | 'isMoneyInput' | 'ref'>;

export function TextField(props: TextFieldProps) {
  const input = useRef<TextInputHandle>(null);
  const { id, formControlProps, inputProps, handleReturn } = useMobileField(props, {
    focus: () => input.current?.focus(),
  });
  // These two are renamed or defaulted below: the input reports through `onChangeText`, and an
  // unset value is shown as ''. What is left in `rest` is spread late, so it overrides the props
  // set before it.
  const { value, onChange, ...rest } = inputProps;

  return (
    <GenericFormControl {...formControlProps}>
      <TextInput
        multilineStyleFix={false}
        minHeight={0}
        accessoryView={props.multiline ? <KeyboardAccessoryView /> : undefined}
        accessoryViewIdSuffix={id}
        onSubmitEditing={handleReturn}
        {...rest}
        ref={input}
        value={value ?? ''}
        onChangeText={onChange}
      />
    </GenericFormControl>
  );
}
