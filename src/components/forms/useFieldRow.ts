/*
 * Connects a form field's props to the props of an input row. The value, error, return key and
 * divider come from the form context under the field's `name`, and the row's events go to the form
 * first and then to the caller's own handlers. Props that only validation needs are taken out on
 * the way.
 */
import { omit, startCase } from 'es-toolkit';
import { getIn } from 'formik';
import type { ValidationOptions } from '@common/lib/validation/createValidationSchema';
import { useFormContext } from './FormContext';
import type { InputRowProps, InputType, InputValues, RowInputProps } from './inputRow/types';

export type FieldProps<Value = unknown> = ValidationOptions &
  Omit<InputRowProps, 'ref' | 'title' | 'error' | 'showDivider' | 'onChange' | 'onFocus' | 'onBlur' | 'onSubmit'> & {
    type: InputType;
    /** Validation messages stay hidden; the server's are shown. */
    onlyShowApiErrors?: boolean;
    hideAllErrors?: boolean;
    hideDivider?: boolean;
    /** Told after the form has been given the new value. */
    onValueChange?(value: Value): void;
    onFocus?: (name: string) => void;
    onBlur?: (name: string) => void;
  };

/**
 * Ties the value that `onValueChange` receives to the input type of the row.
 */
export type TypedFieldProps<Type extends InputType> = Omit<FieldProps<InputValues[Type]>, 'type'>;

/** Read by the `Form`, and of no use to the row. */
const FORM_ONLY_KEYS = ['minLength', 'email', 'url', 'password', 'sameAs', 'errorLabel', 'onlyShowApiErrors'] as const;

/**
 * The first match wins, in the order email, password, url. None of the three wants its text
 * capitalised or corrected by the keyboard.
 */
function getInputPreset({ email, password, url }: Partial<ValidationOptions>): RowInputProps {
  const verbatim = { autoCapitalize: 'none', autoCorrect: false } as const;
  if (email) return { ...verbatim, textContentType: 'emailAddress', keyboardType: 'email-address' };
  if (password) return verbatim;
  return url ? { ...verbatim, textContentType: 'URL', keyboardType: 'url' } : {};
}

/** Binds a row to one value of the nearest `Form`. */
export function useFieldRow({
  name,
  label,
  hideAllErrors,
  hideDivider,
  onValueChange,
  onFocus,
  onBlur,
  ...props
}: Omit<FieldProps, 'type'>): Omit<InputRowProps, 'type'> {
  const form = useFormContext();
  // Only `undefined` falls back to the form, so a caller can pass null as a value. `getIn` also
  // resolves nested names such as "address.city".
  const value: unknown = props.value === undefined ? getIn(form.values, name) : props.value;

  // The order of the spreads matters: the caller's props override the preset, and the bound ones
  // below override both.
  return {
    ...getInputPreset(props),
    ...omit(props, FORM_ONLY_KEYS),
    ref: form.registerRef(name),
    title: label || startCase(name),
    value,
    error: hideAllErrors ? undefined : form.errors[name],
    returnKeyType: props.returnKeyType ?? form.returnKeyType(name),
    showDivider: !hideDivider && !form.isLastInSection(name),
    labelOnTop: props.labelOnTop ?? props.multiline,
    onChange: (newValue) => {
      form.handleChangeField(name)(newValue);
      onValueChange?.(newValue);
    },
    onFocus: () => onFocus?.(name),
    onBlur: () => {
      form.handleBlurField(name)();
      onBlur?.(name);
    },
    onSubmit: form.handleSubmitField(name),
  };
}
