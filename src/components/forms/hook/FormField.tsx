/*
 * Binds one named form value to a Qel control and the chrome around it. Each variant passes its
 * props through `useChrome`, which reads the form and sorts them into binding, chrome and control
 * props. Changes flow back through the binding's `onChange`, and `onBlur` marks the field as left.
 * The variants differ mainly in when they call `onBlur`: text when the input loses focus, a select
 * on choosing, and the sheets on closing.
 */
import type { ReactNode } from 'react';
import { QelDateField, type QelDateFieldProps } from '../../qel/QelDateField';
import { QelField, type QelFieldProps } from '../../qel/QelField';
import { QelPickerField, type QelPickerFieldProps } from '../../qel/QelPickerField';
import { QelSelectField } from '../../qel/QelSelectField';
import type { QelSelectProps, SelectValue } from '../../qel/QelSelect';
import { TextInput, type TextInputProps } from '../TextInput';
import { useFormContext } from './FormContext';
import { resolveFieldLabel } from './resolveFieldLabel';
import { useFieldBinding, type FieldBinding } from './useFieldBinding';

export { useFieldBinding };

/** Without a `label` the name is shown in start case; null shows none. */
type ChromeProps = { name: string } & Pick<
  QelFieldProps,
  'label' | 'description' | 'disabled' | 'className' | 'optional' | 'info'
>;

/** Splits a field's props into its binding, what the chrome takes, and the rest, which is the control's. */
function useChrome<Value, Props extends ChromeProps>(props: Props) {
  const { name, label, description, disabled: ownDisabled, className, optional, info, ...rest } = props;
  const binding = useFieldBinding<Value>(name);
  const { invalid, error } = binding;
  // The field's own `disabled` wins whenever it is given, so an explicit false keeps the field
  // usable in a disabled form.
  const disabled = ownDisabled ?? binding.disabled;

  // Binding and chrome get the same resolved `disabled`, so the control and its surroundings
  // cannot disagree.
  return {
    binding: { ...binding, disabled },
    chrome: { label: resolveFieldLabel(label, name), description, error, invalid, disabled, className, optional, info },
    rest,
  };
}

type GenericProps<Value> = ChromeProps & { children: (binding: FieldBinding<Value>) => ReactNode };

/**
 * `Value` is a string unless the caller names another type; nothing converts or checks the value
 * at run time.
 */
function FieldGeneric<Value = string>(props: GenericProps<Value>) {
  const { binding, chrome } = useChrome<Value, ChromeProps>(props);
  return <QelField {...chrome}>{props.children(binding)}</QelField>;
}

type TextProps = ChromeProps & Omit<TextInputProps, 'value' | 'onChangeText' | 'onBlur' | 'editable' | 'isMoneyInput'>;

function FieldText(props: TextProps) {
  const { binding, chrome, rest } = useChrome<string, TextProps>(props);
  const { handleReturn } = useFormContext();
  // The order of props matters. `rest` follows `onSubmitEditing`, so a caller can replace the
  // return key's action, but precedes the value and handlers, so the binding stays in charge.
  // Without a visible label the input is named by its placeholder, or else by the field's name in
  // start case.
  return (
    <QelField {...chrome}>
      <TextInput
        aria-label={chrome.label === null ? (props.placeholder ?? resolveFieldLabel(undefined, props.name)) : undefined}
        onSubmitEditing={handleReturn}
        {...rest}
        style={[{ minHeight: 24 }, rest.style]}
        value={binding.value ?? ''}
        editable={!binding.disabled}
        onChangeText={binding.onChange}
        onBlur={binding.onBlur}
      />
    </QelField>
  );
}

type SelectProps<Multiple extends boolean> = ChromeProps &
  Pick<QelSelectProps<Multiple>, 'options' | 'placeholder' | 'multiple' | 'modal' | 'title'> & {
    onValueChanged?: (value: SelectValue<Multiple>) => void;
  };

function FieldSelect<Multiple extends boolean = false>({ onValueChanged, ...props }: SelectProps<Multiple>) {
  const { binding, chrome, rest } = useChrome<SelectValue<Multiple>, typeof props>(props);
  return (
    <QelSelectField<Multiple>
      {...chrome}
      {...rest}
      value={binding.value}
      onValueChange={(value) => {
        // The value is set before the blur, so the field is left with its new value. A single
        // select blurs on each choice; a multiple one only until it is touched, so later picks in
        // the list do not repeat it.
        binding.onChange(value);
        if (!(props.multiple && binding.touched)) binding.onBlur();
        onValueChanged?.(value);
      }}
    />
  );
}

type SheetProps = ChromeProps & { onValueChanged?: (value: string) => void };

/** The props of a field that picks its value in a sheet, whose closing counts as leaving the field. */
function useSheetField<Props extends ChromeProps>(props: Props, onValueChanged: SheetProps['onValueChanged']) {
  const { binding, chrome, rest } = useChrome<string, Props>(props);
  // Only changes the value. The blur waits for `onClose`, so trying several values in an open
  // sheet does not yet count as leaving the field.
  const onValueChange = (value: string) => {
    binding.onChange(value);
    onValueChanged?.(value);
  };
  return { ...rest, ...chrome, value: binding.value, onValueChange, onClose: binding.onBlur };
}

function FieldPicker({ onValueChanged, ...props }: SheetProps & Pick<QelPickerFieldProps, 'options' | 'placeholder'>) {
  return <QelPickerField {...useSheetField(props, onValueChanged)} />;
}

type DateProps = SheetProps & Pick<QelDateFieldProps, 'placeholder' | 'dateFormat' | 'minDate' | 'maxDate'>;

function FieldDate({ onValueChanged, ...props }: DateProps) {
  return <QelDateField {...useSheetField(props, onValueChanged)} />;
}

/** One value of the enclosing `Form` in the Qel field chrome. On its own it takes a function that draws the control. */
export const FormField = Object.assign(FieldGeneric, {
  Text: FieldText,
  Select: FieldSelect,
  Picker: FieldPicker,
  Date: FieldDate,
});
