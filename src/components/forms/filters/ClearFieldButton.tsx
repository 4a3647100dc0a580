import { isNil } from 'es-toolkit';
import { useFormContext } from '../FormContext';
import { ClearButton } from './ClearButton';

/** False and 0 are values. */
const isEmpty = (value: unknown) =>
  isNil(value) || value === '' || (typeof value === 'object' && Object.keys(value).length === 0);

/** Shown while the field holds something. */
export function ClearFieldButton({ name, hide }: { name: string; hide?: boolean }) {
  const { getFieldMeta, setFieldValue } = useFormContext();
  const { value } = getFieldMeta<unknown>(name);
  if (hide || isEmpty(value)) return null;
  return <ClearButton onPress={() => void setFieldValue(name, Array.isArray(value) ? [] : undefined)} />;
}
