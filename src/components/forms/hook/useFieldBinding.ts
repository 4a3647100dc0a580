import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useFormContext } from './FormContext';
import { useField } from './useField';

export type FieldBinding<Value> = {
  value: Value | undefined;
  onChange: (value: Value) => void;
  onBlur: () => void;
  /** There is a message to show: the server's, or a validation error once the field was left or the form submitted. */
  invalid: boolean;
  error?: string;
  touched: boolean;
  disabled: boolean;
};

/** Binds one value of the enclosing form. It brings no rules: give the form an `overrideValidationSchema`. */
export function useFieldBinding<Value = string>(name: string): FieldBinding<Value> {
  const { disabled } = useFormContext();
  const { value, touched, displayErrors, setFieldValue, handleBlur } = useField<Value>({ name });
  const onChange = useStableCallback((next: Value) => setFieldValue(name, next));
  const onBlur = useStableCallback(() => handleBlur({ target: { name } }));

  return { value, onChange, onBlur, invalid: displayErrors.length > 0, error: displayErrors[0], touched, disabled };
}
