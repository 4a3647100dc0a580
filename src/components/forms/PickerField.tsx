/*
 * Fixes the text styles and the chevron for this layout by setting them after the caller's props.
 * `labelOnTop` comes before them, so a caller can still turn it off.
 */
import { Font } from '@/theme/typography';
import { Field, type TypedFieldProps } from './Field';

type Props = Omit<
  TypedFieldProps<'picker'>,
  'value' | 'valueStyle' | 'placeholderStyle' | 'chevronSize' | 'chevronPlacement'
>;

/** A picker row with its label above the value. */
export function PickerField(props: Props) {
  return (
    <Field.Picker
      labelOnTop
      {...props}
      valueStyle={Font.small}
      placeholderStyle={Font.small}
      chevronSize={18}
      chevronPlacement="right"
    />
  );
}
