import { isEqual, pick } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { getDisplayErrorsForField } from '@/lib/graphQl/errors';
import { useFormContext } from './FormContext';
import { registeredFieldPropKeys, type RegisteredFieldProps } from './registeredFieldProps';
import { resolveFieldLabel } from './resolveFieldLabel';

export type FieldProps<Value> = Omit<RegisteredFieldProps, 'label'> & {
  /** The name in start case unless given; null for none. */
  label?: string | null;
  /** Called after each change of the value, but not for the first value. */
  onChange?: (value: Value) => void;
  onlyShowApiErrors?: boolean;
};

/** Attaches a field and its rules to the enclosing form for as long as it is shown. */
export function useField<Value>(props: FieldProps<Value>) {
  const { name, label, onChange, onlyShowApiErrors } = props;
  const form = useFormContext();
  const { registerFieldProps, unregisterFieldProps } = form;
  const { value, error, touched } = form.getFieldMeta<Value | undefined>(name);

  const latestRecord = { ...pick(props, registeredFieldPropKeys), label: label ?? undefined };
  const [record, setRecord] = useState(latestRecord);
  if (!isEqual(record, latestRecord)) setRecord(latestRecord);
  useEffect(() => {
    registerFieldProps(record);
    return () => unregisterFieldProps(record);
  }, [record, registerFieldProps, unregisterFieldProps]);

  const reportedValue = useRef(value);
  useEffect(() => {
    if (Object.is(reportedValue.current, value)) return;
    reportedValue.current = value;
    onChange?.(value as Value);
  }, [value, onChange]);

  return {
    id: form.getIdForFieldName(name),
    label: resolveFieldLabel(label, name),
    value,
    touched,
    displayErrors: getDisplayErrorsForField({
      name,
      touched,
      // A list's or record's errors are those of its members, which show their own.
      validationError: typeof error === 'string' ? error : undefined,
      fieldApiErrors: form.fieldApiErrors,
      onlyShowApiErrors,
    }),
    ...pick(form, ['handleChange', 'handleBlur', 'handleSubmit', 'handleReturn', 'setFieldValue', 'setFieldTouched']),
  };
}
