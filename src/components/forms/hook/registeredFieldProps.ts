import { validationOptionKeys, type ValidationOptions } from '@common/lib/validation/createValidationSchema';

/** What a form must know of one of its fields. */
export type RegisteredFieldProps = ValidationOptions & {
  /** Submits the form this long after the field's value last changed. */
  submitOnChangeDebounceMs?: number;
};

export const fieldAutosaveOptionKeys = ['submitOnChangeDebounceMs'] as const;
export const registeredFieldPropKeys = [...validationOptionKeys, ...fieldAutosaveOptionKeys] as const;

export const hasValidationRules = (field: RegisteredFieldProps) =>
  Boolean(
    field.required || field.minLength || field.maxLength || field.email || field.url || field.password || field.sameAs,
  );
