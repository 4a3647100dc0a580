/*
 * Turns a field's props into an input row through `useFieldRow`, with the type choosing the kind
 * of row.
 */
import { InputRow } from './InputRow';
import { InputType } from './inputRow/types';
import { useFieldRow, type FieldProps, type TypedFieldProps } from './useFieldRow';

export type { FieldProps, TypedFieldProps };

const FieldBase = ({ type, ...props }: FieldProps) => <InputRow {...useFieldRow(props)} type={type} />;

/**
 * Fixes the type and narrows the props to it. Call it at module level only: during a render it
 * would make a new component each time, and React would remount the field.
 */
function fieldOfType<Type extends InputType>(type: Type) {
  return function TypedField(props: TypedFieldProps<Type>) {
    return <FieldBase {...props} type={type} />;
  };
}

/** An `InputRow` bound to one value of the nearest `Form`. */
export const Field = Object.assign(FieldBase, {
  Text: fieldOfType(InputType.Text),
  Currency: fieldOfType(InputType.Currency),
  Switch: fieldOfType(InputType.Switch),
  Date: fieldOfType(InputType.Date),
  Button: fieldOfType(InputType.Button),
  Picker: fieldOfType(InputType.Picker),
  Color: fieldOfType(InputType.Color),
  Emoji: fieldOfType(InputType.Emoji),
});
