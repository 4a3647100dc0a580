import { flattenObject, isEqual, pick, pickBy } from 'es-toolkit';
import { getIn, prepareDataForValidation, useFormik, type FormikConfig } from 'formik';
import { useEffect, useMemo, useRef, useState } from 'react';
import type { Schema } from 'yup';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createValidationSchema, validationOptionKeys } from '@common/lib/validation/createValidationSchema';
import type { FieldMessages } from '../FormContext';
import type { FieldRecord } from './findFields';
import { useNewerValues } from './useNewerValues';

export type FormStateOptions<Values> = Pick<
  FormikConfig<Values>,
  'validate' | 'validateOnBlur' | 'validateOnChange'
> & {
  /** Shows newer `initialValues` in the fields that haven't been changed. */
  enableReinitialize?: boolean;
  initialValues?: Values;
  /** Whether the form is valid before any change; by default, whether its schema accepts the initial values. */
  isInitialValid?: boolean;
  overrideValidationSchema?: Schema;
};

/** Built anew only when a rule changes, not with every new tree of children. */
function useFieldSchema(fields: readonly FieldRecord[]) {
  const latestRules = fields.map((field) => ({
    ...pick(field, validationOptionKeys),
    // Any named element counts as a field, and some have an element for a label.
    label: typeof field.label === 'string' && field.label ? field.label : undefined,
  }));
  const [rules, setRules] = useState(latestRules);
  if (!isEqual(rules, latestRules)) setRules(latestRules);
  return useMemo(() => createValidationSchema(rules), [rules]);
}

/** Formik's state, validated by the rules that the fields carry. */
export function useFormState<Values extends object>(
  options: FormStateOptions<Values>,
  fields: readonly FieldRecord[],
  onSubmit: (values: Values, opened: Values) => Promise<void>,
) {
  const { initialValues = {} as Values, validateOnChange = true, validateOnBlur = true } = options;
  const fieldSchema = useFieldSchema(fields);
  const schema = options.overrideValidationSchema ?? fieldSchema;
  const submission = useSubmission<Values>();
  // Formik needs it before it gives the values that decide.
  const [isInDoubt, setIsInDoubt] = useState(false);
  const send = (given: Values) => submission.run(given, () => onSubmit(given, formik.initialValues));
  const begun = useRef<Promise<unknown>>(undefined);
  const [filledIn, setFilledIn] = useState<Partial<Values>>({});

  const formik = useFormik<Values>({
    initialValues,
    validate: isInDoubt ? undefined : options.validate,
    validationSchema: isInDoubt ? undefined : schema,
    validateOnChange: false,
    validateOnBlur: false,
    onSubmit: (given): Promise<unknown> => begun.current ?? send(given),
  });
  // What is in doubt is sent again as it was, so it is compared with the same values too.
  useNewerValues(formik, initialValues, !!options.enableReinitialize && !isInDoubt);
  const { values, touched, dirty, submitCount, validateForm } = formik;

  if (submission.isInDoubt(values) !== isInDoubt) setIsInDoubt(!isInDoubt);

  // Validated after the render: Formik's own blur would judge the old value of a field that changed in the same event.
  useEffect(() => {
    if (validateOnChange) void validateForm();
  }, [validateOnChange, validateForm, values, fieldSchema, isInDoubt]);
  useEffect(() => {
    if (validateOnBlur && Object.keys(touched).length > 0) void validateForm();
  }, [validateOnBlur, validateForm, touched]);

  const isValid =
    isInDoubt ||
    (dirty ? formik.isValid : (options.isInitialValid ?? schema.isValidSync(prepareDataForValidation(values))));

  // Formik draws the whole form twice before it submits, which a person would wait for where the form closes at once.
  const submitForm = useStableCallback(async () => {
    const isKnownValid = isInDoubt || (!options.validate && schema.isValidSync(prepareDataForValidation(values)));
    begun.current = isKnownValid ? send(values) : undefined;
    await formik.submitForm();
  });

  // A submission touches only the fields that have a value, so it is counted by itself.
  const isShown = (name: string) =>
    !isInDoubt &&
    (submitCount > 0 || Boolean(getIn(touched, name))) &&
    !fields.find((field) => field.name === name)?.onlyShowApiErrors;
  const errors: FieldMessages = pickBy(flattenObject(formik.errors), (_, name) => isShown(name));

  const untouched: Values = { ...formik.initialValues, ...filledIn };
  const fillIn = useStableCallback((suggested: Partial<Values>) => {
    // In place of what somebody has chosen, it is a choice of theirs too.
    const isUntouched = (_: unknown, name: string) => isEqual(getIn(values, name), getIn(untouched, name));
    setFilledIn((earlier) => ({ ...earlier, ...pickBy(suggested as Values, isUntouched) }));
    for (const [name, value] of Object.entries(suggested)) void formik.setFieldValue(name, value);
  });
  const hasEntries = dirty && !isEqual(values, untouched);

  return { ...formik, submitForm, fillIn, hasEntries, isValid, isInDoubt, errors };
}
