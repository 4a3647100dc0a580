import { FormikProvider, getIn, useFormik, type FormikErrors, type FormikValues } from 'formik';
import { useEffect, useId, useReducer, useRef, useState, type ReactNode } from 'react';
import type { ISchema } from 'yup';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { afterPress } from '@/platform/afterPress';
import type { FormFocusHandle } from '@/platform/FormFocus';
import { FormArea } from '../FormArea';
import { FormContext, type FormContextValue } from './FormContext';
import { useFieldRegistry } from './useFieldRegistry';
import { useFormSubmission, type SubmissionProps } from './useFormSubmission';

export type BaseFormProps<Values, Input = Values, Answer = unknown> = SubmissionProps<Values, Input, Answer> & {
  initialValues: Values;
  /** Starts over whenever `initialValues` change. */
  enableReinitialize?: boolean;
  /** Replaces the schema that the fields' own rules make. */
  overrideValidationSchema?: ISchema<unknown>;
  validate?: (values: Values) => FormikErrors<Values> | Partial<Record<string, string>> | undefined;
  /** What `isValid` says until a field is changed or left. */
  isInitialValid?: boolean;
  submitOnBlur?: boolean;
  /** Submits after every change of a value. */
  submitOnChange?: boolean;
  /** Disables every `FormField` that doesn't say otherwise. */
  disabled?: boolean;
  children?: ReactNode;
};

/**
 * `queueSubmit` submits after the next render, so with the newest values, and after a running submission. `submitOnce` is
 * for presses: it does nothing from the first one until its submission has ended.
 */
function useQueuedSubmit(submitForm: () => Promise<unknown>, isSubmitting: boolean) {
  const [requests, queueSubmit] = useReducer((count: number) => count + 1, 0);
  const served = useRef(0);
  const isPressed = useRef(false);
  useEffect(() => {
    if (isSubmitting || served.current === requests) return;
    served.current = requests;
    void submitForm().finally(() => (isPressed.current = false));
  }, [requests, isSubmitting, submitForm]);

  const submitOnce = useStableCallback(() => {
    if (isSubmitting || isPressed.current) return;
    isPressed.current = true;
    queueSubmit();
  });
  return { queueSubmit, submitOnce };
}

/** The engine under `Form`: values, validation, submission and autosave. */
export function BaseForm<Values extends FormikValues, Input = Values, Answer = unknown>({
  initialValues,
  enableReinitialize,
  overrideValidationSchema,
  validate,
  isInitialValid,
  submitOnBlur = false,
  submitOnChange = false,
  disabled = false,
  children,
  ...submissionProps
}: BaseFormProps<Values, Input, Answer>) {
  const formId = useId();
  const { fields, schema, registerFieldProps, unregisterFieldProps } = useFieldRegistry();
  const { submit, apiErrors } = useFormSubmission(submissionProps, (name) => Object.hasOwn(fields, name));
  const submission = useSubmission<Values>();
  // Formik needs it before it gives the values that decide.
  const [isInDoubt, setIsInDoubt] = useState(false);
  const validationSchema = isInDoubt ? undefined : (overrideValidationSchema ?? schema);

  const formik = useFormik<Values>({
    initialValues,
    enableReinitialize,
    validationSchema,
    validate: isInDoubt ? undefined : validate,
    onSubmit: (given) => submission.run(given, () => submit(given)),
    // Formik would validate a blur against the values from before a change in the same handler; the effect doesn't.
    validateOnChange: false,
    validateOnBlur: false,
  });
  const { values, touched, errors, dirty, submitCount, isSubmitting, validateForm } = formik;
  if (submission.isInDoubt(values) !== isInDoubt) setIsInDoubt(!isInDoubt);
  useEffect(() => {
    void validateForm(values);
  }, [values, touched, validationSchema, validate, validateForm]);

  const { queueSubmit, submitOnce: handleSubmit } = useQueuedSubmit(formik.submitForm, isSubmitting);

  const area = useRef<FormFocusHandle>(null);
  const handleReturn = useStableCallback(() => {
    const next = area.current?.findNextField();
    if (next) next.focus();
    else if (area.current) handleSubmit();
  });

  const latestValues = useRef(values);
  useEffect(() => {
    if (latestValues.current === values) return;
    latestValues.current = values;
    // A form that starts over holds the very record it was given.
    if (submitOnChange && values !== formik.initialValues) queueSubmit();
  }, [submitOnChange, values, formik.initialValues, queueSubmit]);

  const autosaveTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useUnmount(() => {
    const isWaiting = autosaveTimer.current !== undefined;
    clearTimeout(autosaveTimer.current);
    // The last text isn't lost when the screen closes on it.
    if (isWaiting || (submitOnBlur && dirty)) void formik.submitForm();
  });
  const setFieldValue = useStableCallback((name: string, value: unknown) => {
    void formik.setFieldValue(name, value);
    const delay = fields[name]?.submitOnChangeDebounceMs;
    if (delay === undefined) return;
    clearTimeout(autosaveTimer.current);
    autosaveTimer.current = setTimeout(() => {
      autosaveTimer.current = undefined;
      queueSubmit();
    }, delay);
  });
  const handleBlur = useStableCallback(({ target }: { target: { name: string } }) => {
    afterPress(() => void formik.setFieldTouched(target.name));
    if (submitOnBlur) queueSubmit();
  });

  const isPristine = !dirty && submitCount === 0 && Object.keys(touched).length === 0;
  const form: FormContextValue<Values> = {
    ...formik,
    ...apiErrors,
    isInDoubt,
    isValid: isInDoubt || (isPristine ? (isInitialValid ?? formik.isValid) : formik.isValid),
    disabled,
    setFieldValue,
    handleBlur,
    handleSubmit,
    handleReturn,
    submitForm: handleSubmit,
    registerFieldProps,
    unregisterFieldProps,
    getIdForFieldName: (name) => `${formId}-${name}`,
    getFieldMeta: <Value,>(name: string) => ({
      value: getIn(values, name) as Value,
      error: isInDoubt ? undefined : (getIn(errors, name) as string | undefined),
      // A submission touches only the fields that have a value.
      touched: Boolean(getIn(touched, name)) || submitCount > 0,
    }),
  };

  return (
    <FormikProvider value={formik}>
      <FormContext value={form}>
        <FormArea
          ref={area}
          hasChanges={dirty}
          savesAtOnce={submitOnBlur || submitOnChange}
          isSubmitting={isSubmitting}
        >
          {children}
        </FormArea>
      </FormContext>
    </FormikProvider>
  );
}
