import { isEqual, pickBy } from 'es-toolkit';
import { getIn, prepareDataForValidation, useFormik, type FormikErrors } from 'formik';
import { useEffect, useRef, useState } from 'react';
import type { Schema } from 'yup';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNewerValues } from './useNewerValues';
import { useSingleSubmission } from './useSingleSubmission';
import { useTouched } from './useTouched';

export interface FormStateOptions<Values> {
  initialValues?: Values;
  /** Shows newer `initialValues` in the fields that haven't been changed. */
  enableReinitialize?: boolean;
  /** Whether the form is valid before any change; by default, whether its schema accepts the initial values. */
  isInitialValid?: boolean;
  /** Replaces the schema that the fields' own rules make. */
  overrideValidationSchema?: Schema;
  validate?: (values: Values) => FormikErrors<Values> | Partial<Record<string, string>> | undefined;
  validateOnChange?: boolean;
  validateOnBlur?: boolean;
  /** Saves each field when it is left, when the screen closes, and when the app is put away. */
  submitOnBlur?: boolean;
}

/** Calls what sends the values. `opened` is what the form began with, or has saved since. */
export type Send<Values> = <Answer>(onSubmit: (values: Values, opened: Values) => Answer) => Promise<Awaited<Answer>>;

/**
 * The engine under both forms: Formik's state, its validation, and one submission at a time. `submit` tells of failures by
 * itself. Changes of which `isWaiting` tells are saved without a button, too.
 */
export function useFormState<Values extends object>(
  options: FormStateOptions<Values>,
  fieldSchema: Schema,
  submit: (send: Send<Values>) => Promise<void>,
  isWaiting = () => false,
) {
  const { initialValues = {} as Values, validateOnChange = true, validateOnBlur = true, submitOnBlur } = options;
  const schema = options.overrideValidationSchema ?? fieldSchema;
  // Formik needs it before it gives the values that decide.
  const [isInDoubt, setIsInDoubt] = useState(false);
  const validate = isInDoubt ? undefined : options.validate;
  const begun = useRef<Promise<void>>(undefined);
  const [filledIn, setFilledIn] = useState<Partial<Values>>({});

  const formik = useFormik<Values>({
    initialValues,
    validate,
    validationSchema: isInDoubt ? undefined : schema,
    validateOnChange: false,
    validateOnBlur: false,
    onSubmit: (given): Promise<void> => begun.current ?? send(given),
  });
  const { values, touched, dirty, validateForm } = formik;
  const { noteSubmission, ...touching } = useTouched(formik, schema);
  const submission = useSubmission(formik.initialValues);
  const send = (given: Values) =>
    submit((onSubmit) => submission.run(given, (opened: Values) => onSubmit(given, opened)));
  // What may have been saved is compared with what it was sent for.
  useNewerValues(formik, initialValues, submission.saved, !!options.enableReinitialize && submission.isSettled);
  if (submission.isInDoubt(values) !== isInDoubt) setIsInDoubt(!isInDoubt);

  // Validated after the render: Formik's own blur would judge the old value of a field that changed in the same event.
  useEffect(() => {
    if (validateOnChange) void validateForm();
  }, [validateOnChange, validateForm, values, schema, validate]);
  useEffect(() => {
    if (validateOnBlur && Object.keys(touched).length > 0) void validateForm();
  }, [validateOnBlur, validateForm, touched]);

  const isAccepted = () => schema.isValidSync(prepareDataForValidation(values));
  const isValid = isInDoubt || (dirty ? formik.isValid : (options.isInitialValid ?? (formik.isValid && isAccepted())));

  // Formik draws the whole form twice before it submits, which a person would wait for where the form closes at once.
  const submitForm = useStableCallback(async () => {
    noteSubmission();
    begun.current = isInDoubt || (!options.validate && isAccepted()) ? send(values) : undefined;
    await formik.submitForm();
  });
  const hasUnsaved = () =>
    (submitOnBlur && !(submission.isSettled && isEqual(values, submission.saved))) || isWaiting();

  const untouched: Values = { ...formik.initialValues, ...filledIn };
  const fillIn = useStableCallback((suggested: Partial<Values>) => {
    // In place of what somebody has chosen, it is a choice of theirs too.
    const isUntouched = (_: unknown, name: string) => isEqual(getIn(values, name), getIn(untouched, name));
    setFilledIn((earlier) => ({ ...earlier, ...pickBy(suggested as Values, isUntouched) }));
    for (const [name, value] of Object.entries(suggested)) void formik.setFieldValue(name, value);
  });

  return {
    ...formik,
    ...touching,
    ...useSingleSubmission(submitForm, values, hasUnsaved),
    fillIn,
    hasEntries: dirty && !isEqual(values, untouched),
    isValid,
    isInDoubt,
    errors: isInDoubt ? {} : formik.errors,
  };
}
