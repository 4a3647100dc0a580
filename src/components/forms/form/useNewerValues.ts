import { isEqual, pick, pickBy } from 'es-toolkit';
import type { useFormik } from 'formik';
import { useEffect, useRef } from 'react';

/**
 * While a form is open, newer values from the server show in the fields that the person hasn't changed since the last ones
 * were `saved`. Of the others, `initialValues` keep what the person has written over, until it is saved.
 */
export function useNewerValues<Values extends object>(
  formik: ReturnType<typeof useFormik<Values>>,
  latest: Values,
  saved: Values,
  isWanted: boolean,
) {
  const shown = useRef(latest);
  useEffect(() => {
    // What is just being saved may be among them already, and could still be refused.
    if (!isWanted || formik.isSubmitting || isEqual(shown.current, latest)) return;
    shown.current = latest;
    const { values, touched, errors, submitCount } = formik;
    const isChanged = (value: unknown, key: string) =>
      [saved, latest].every((stored) => !isEqual(value, stored[key as keyof Values]));
    const changed = pickBy(values, isChanged);
    const writtenOver = pick(saved, Object.keys(changed) as (keyof Values)[]);
    formik.resetForm({ values: { ...latest, ...writtenOver }, touched, errors, submitCount });
    void formik.setValues({ ...latest, ...changed });
  });
}
