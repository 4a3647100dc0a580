/*
 * Cuts typed text down to a decimal quantity within bounds before it is written to the form.
 * Holding a text rather than a number lets an unfinished `1.` stay as it was typed.
 */
import { Field, type TypedFieldProps } from './Field';
import { useFormContext } from './FormContext';

/**
 * Each part is optional, so this matches any text, if only with nothing: `12.5kg` gives `12.5`,
 * and `abc` gives an empty text. Decimals after the eighth are cut off, not rounded.
 */
const LEADING_QUANTITY = /^\d*(\.\d{0,8})?/;

/** Null turns a bound off. */
type Bounds = { minValue?: number | null; maxValue?: number | null };

/**
 * An empty text counts as 0: it stays empty with the default least of 0, but becomes `5` with a
 * least of 5. A lone `.` is not a number, so it fails both comparisons and is returned as typed.
 */
export function cleanQuantity(text: string, { minValue = 0, maxValue = 999_999_999 }: Bounds = {}): string {
  const quantity = LEADING_QUANTITY.exec(text)?.[0] ?? '';
  if (maxValue !== null && Number(quantity) > maxValue) return String(maxValue);
  if (minValue !== null && Number(quantity) < minValue) return String(minValue);
  return quantity;
}

/** A decimal quantity, which the form holds as a text. */
export function NumericField({ minValue, maxValue, ...props }: TypedFieldProps<'text'> & Bounds) {
  const { handleChangeField } = useFormContext();
  return (
    <Field.Text
      keyboardType="numeric"
      onValueChange={(text) => handleChangeField(props.name)(cleanQuantity(text, { minValue, maxValue }))}
      {...props}
    />
  );
}
