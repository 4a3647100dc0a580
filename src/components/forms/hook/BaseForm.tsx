/*
 * Joins the field registry, the form state and the submission into one context for the fields.
 * Fields register their rules, which make the schema that `useFormState` validates with; their
 * changes, blurs and return keys come back through the handlers here. Saving from these handlers
 * goes through `submitSoon`, which waits for the render, so the latest change is among the values
 * sent.
 */
import { FormikProvider, getIn, type FormikValues } from 'formik';
import { useId, useRef, type ReactNode } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { afterPress } from '@/platform/afterPress';
import type { FormFocusHandle } from '@/platform/FormFocus';
import { useFormState, type FormStateOptions } from '../form/useFormState';
import { FormArea } from '../FormArea';
import { FormContext, type FormContextValue } from './FormContext';
import { useFieldRegistry } from './useFieldRegistry';
import { useFormSubmission, type SubmissionProps } from './useFormSubmission';

export type BaseFormProps<Values, Input = Values, Answer = unknown> = SubmissionProps<Values, Input, Answer> &
  FormStateOptions<Values> & {
    initialValues: Values;
    /** Disables every `FormField` that doesn't say otherwise. */
    disabled?: boolean;
    children?: ReactNode;
  };

/** What `Form` gives its fields: the state, and what they register. */
export function BaseForm<Values extends FormikValues, Input = Values, Answer = unknown>({
  disabled = false,
  children,
  ...props
}: BaseFormProps<Values, Input, Answer>) {
  const formId = useId();
  const { fields, schema, registerFieldProps, unregisterFieldProps } = useFieldRegistry();
  // The submission can ask whether a name belongs to a field that is registered at the moment.
  const { submit, apiErrors } = useFormSubmission(props, (name) => Object.hasOwn(fields, name));
  const autosaveTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A running timer counts as an unsaved change, so closing the screen or leaving the app saves at
  // once and doesn't lose the edit.
  const state = useFormState(props, schema, submit, () => autosaveTimer.current !== undefined);
  const { values, errors, isSubmitting, submitSoon } = state;

  const area = useRef<FormFocusHandle>(null);
  const handleReturn = useStableCallback(() => {
    // After the last field there is no next one, and return submits. Without an area the form
    // isn't mounted, and nothing happens.
    const next = area.current?.findNextField();
    if (next) next.focus();
    else if (area.current) submitSoon();
  });

  const setFieldValue = useStableCallback((name: string, value: unknown) => {
    void state.setFieldValue(name, value);
    // Undefined means that the field doesn't save on change; 0 is a valid delay and still goes
    // through the timer.
    const delay = fields[name]?.submitOnChangeDebounceMs;
    if (delay === undefined) return;
    // The whole form shares one timer. A change with a delay of 500 followed by one with 200 gives
    // a single submission, 200 ms after the second, with both values.
    clearTimeout(autosaveTimer.current);
    autosaveTimer.current = setTimeout(() => {
      // Cleared first, or the form would go on reporting a change that waits.
      autosaveTimer.current = undefined;
      submitSoon();
    }, delay);
  });
  const handleBlur = useStableCallback(({ target }: { target: { name: string } }) => {
    afterPress(() => void state.setFieldTouched(target.name));
    if (props.submitOnBlur) submitSoon();
  });

  // The order matters: what stands below `state` replaces its members of the same name, so fields
  // get the `setFieldValue` that starts the timer. `FormikProvider` is given the plain `state`,
  // whose setter doesn't.
  const form: FormContextValue<Values> = {
    ...state,
    ...apiErrors,
    disabled,
    setFieldValue,
    handleBlur,
    handleSubmit: submitSoon,
    handleReturn,
    submitForm: submitSoon,
    registerFieldProps,
    unregisterFieldProps,
    // The prefix keeps ids apart when two forms on a screen have fields of the same name.
    getIdForFieldName: (name) => `${formId}-${name}`,
    getFieldMeta: <Value,>(name: string) => ({
      value: getIn(values, name) as Value,
      error: getIn(errors, name) as string | undefined,
      touched: state.isTouched(name),
    }),
  };

  return (
    <FormikProvider value={state}>
      <FormContext value={form}>
        <FormArea
          ref={area}
          hasChanges={state.hasEntries}
          savesAtOnce={!!props.submitOnBlur}
          isSubmitting={isSubmitting}
        >
          {children}
        </FormArea>
      </FormContext>
    </FormikProvider>
  );
}
