import type { FormikContextType, FormikValues } from 'formik';
import { createContext, use } from 'react';
import type { FieldApiErrors } from '@/lib/graphQl/errors';
import type { RegisteredFieldProps } from './registeredFieldProps';

export type FieldMeta<Value = unknown> = { value: Value; error?: string; touched: boolean };

export type FormContextValue<Values = FormikValues> = Pick<
  FormikContextType<Values>,
  | 'values'
  | 'initialValues'
  | 'errors'
  | 'touched'
  | 'dirty'
  | 'isSubmitting'
  | 'isValid'
  | 'resetForm'
  | 'handleChange'
> & {
  disabled: boolean;
  /** The answer to these very values was lost. They are sent again as they are, without any check. */
  isInDoubt: boolean;
  setFieldValue: (name: string, value: unknown) => void;
  setValues: (values: Values) => void;
  setFieldTouched: (name: string, isTouched?: boolean) => void;
  handleBlur: (event: { target: { name: string } }) => void;
  /** Validates and submits, including a value that was set in the same handler. Does nothing during a submission. */
  handleSubmit: () => void;
  submitForm: () => void;
  /** Enter in a browser: on to the next field, and after the last one a submission. Phones' return keys only type. */
  handleReturn: () => void;
  getFieldMeta: <Value = unknown>(name: string) => FieldMeta<Value>;
  registerFieldProps: (field: RegisteredFieldProps) => void;
  unregisterFieldProps: (field: Pick<RegisteredFieldProps, 'name'>) => void;
  getIdForFieldName: (name: string) => string;
  fieldApiErrors: FieldApiErrors;
  generalApiErrors: string[];
};

/** Untyped inside, since each form has values of its own; readers name them in `useFormContext`. */
export const FormContext = createContext<unknown>(null);

export function useFormContext<Values = FormikValues>() {
  const form = use(FormContext);
  if (!form) throw new Error('Fields must be used inside <Form> of components/forms/hook');
  return form as FormContextValue<Values>;
}
