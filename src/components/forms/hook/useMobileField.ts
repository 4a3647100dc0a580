import { omit } from 'es-toolkit';
import { useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { isEmptyValue } from '../isEmptyValue';
import { useField, type FieldProps } from './useField';

export type MobileFieldProps<Value> = FieldProps<Value> & {
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
  autoFocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
};

/** What the form and the chrome use up. A browser would turn some of them into attributes of the input. */
const FIELD_ONLY_KEYS = [
  'name',
  'label',
  'errorLabel',
  'required',
  'minLength',
  'email',
  'url',
  'password',
  'sameAs',
  'submitOnChangeDebounceMs',
  'onlyShowApiErrors',
  'placeholder',
  'style',
  'onChange',
  'onFocus',
  'onBlur',
] as const;

type ValueOf<Props> = Props extends { onChange?: (value: infer Value) => void } ? Value : unknown;

/**
 * Binds a control to the form: spread `formControlProps` on `GenericFormControl` and `inputProps` on the input.
 * The value's type is that of the props' `onChange`, so type them as `MobileFieldProps<Value>`.
 */
export function useMobileField<Props extends MobileFieldProps<never>>(
  props: Props,
  { focus }: { focus?: () => void } = {},
) {
  const { name, placeholder, style, autoFocus = false } = props;
  const field = useField(props as FieldProps<ValueOf<Props>>);
  const [isFocused, setIsFocused] = useState(autoFocus);

  const onPress = useStableCallback(() => {
    focus?.();
    setIsFocused(true);
  });
  const onFocus = useStableCallback(() => {
    setIsFocused(true);
    props.onFocus?.();
  });
  const onBlur = useStableCallback(() => {
    field.handleBlur({ target: { name } });
    setIsFocused(false);
    props.onBlur?.();
  });
  const onChange = useStableCallback((value: ValueOf<Props> | undefined) => field.setFieldValue(name, value));

  const { label, value, displayErrors: errors } = field;
  const showPlaceholder = isEmptyValue(value) && !isFocused;
  return {
    ...field,
    isFocused,
    setIsFocused,
    formControlProps: { label, errors, isFocused, showPlaceholder, placeholder, style, onPress },
    inputProps: {
      'aria-label': label ?? placeholder,
      'aria-invalid': errors.length > 0,
      ...omit(props, FIELD_ONLY_KEYS),
      value,
      onFocus,
      onBlur,
      onChange,
    },
  };
}
