/*
 * Reads a field's value from the form around it and offers to empty it.
 */
import { useFormContext } from '../FormContext';
import { isEmptyValue } from '../isEmptyValue';
import { ClearButton } from './ClearButton';

/** Shown while the field holds something. */
export function ClearFieldButton({ name, hide }: { name: string; hide?: boolean }) {
  const { getFieldMeta, setFieldValue } = useFormContext();
  const { value } = getFieldMeta<unknown>(name);
  if (hide || isEmptyValue(value)) return null;
  // A list becomes `[]`, so the field still holds an array; any other value becomes undefined.
  return <ClearButton onPress={() => void setFieldValue(name, Array.isArray(value) ? [] : undefined)} />;
}
