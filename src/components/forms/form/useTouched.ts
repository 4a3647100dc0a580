import { getIn, type FormikProps } from 'formik';
import { useState } from 'react';
import type { Schema } from 'yup';
import { useStableCallback } from '@/lib/hooks/useStableCallback';

/** Whether a form has a field at the moment, which its schema tells of. */
const hasField = (schema: Schema, name: string) =>
  'fields' in schema && Object.hasOwn(schema.fields as object, name.split('.')[0] ?? '');

/**
 * Which fields say what is wrong with them: those that were left, and all that were there at a submission. Formik touches every
 * one that has a value, also those that only come with the answer.
 */
export function useTouched<Values>(
  { touched, submitCount, ...formik }: Pick<FormikProps<Values>, 'touched' | 'submitCount' | 'setFieldTouched'>,
  schema: Schema,
) {
  const [left, setLeft] = useState<readonly string[]>([]);
  const [submitted, setSubmitted] = useState(schema);
  const hasComeSince = (name: string) => hasField(schema, name) && !hasField(submitted, name);
  return {
    noteSubmission: () => setSubmitted(schema),
    setFieldTouched: useStableCallback((name: string, isTouched?: boolean) => {
      setLeft((names) => (names.includes(name) ? names : [...names, name]));
      return formik.setFieldTouched(name, isTouched);
    }),
    isTouched: (name: string) =>
      (left.includes(name) && Boolean(getIn(touched, name))) || (submitCount > 0 && !hasComeSince(name)),
  };
}
