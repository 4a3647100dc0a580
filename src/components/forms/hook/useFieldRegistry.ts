/*
 * Keeps the rules of the mounted fields by name and derives a validation schema from them, rebuilt
 * only when a field is added, changed or removed.
 */
import { omit } from 'es-toolkit';
import { useCallback, useMemo, useState } from 'react';
import { createValidationSchema } from '@common/lib/validation/createValidationSchema';
import { hasValidationRules, type RegisteredFieldProps } from './registeredFieldProps';

/** The fields that a form shows at the moment, and the schema that their rules make. */
export function useFieldRegistry() {
  const [fields, setFields] = useState<Record<string, RegisteredFieldProps>>({});

  const registerFieldProps = useCallback((field: RegisteredFieldProps) => {
    // Several fields can register in one pass, so each update builds on the current state. A
    // second field of the same name replaces the first.
    setFields((current) => ({ ...current, [field.name]: field }));
  }, []);
  const unregisterFieldProps = useCallback(({ name }: { name: string }) => {
    setFields((current) => omit(current, [name]));
  }, []);
  const schema = useMemo(() => createValidationSchema(Object.values(fields).filter(hasValidationRules)), [fields]);

  return { fields, schema, registerFieldProps, unregisterFieldProps };
}
