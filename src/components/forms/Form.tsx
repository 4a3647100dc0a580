import { flattenObject, isEqual, omit, pick, pickBy } from 'es-toolkit';
import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import { Keyboard, View, type StyleProp, type ViewStyle } from 'react-native';
import { Section, type SectionProps } from '@/components/kit/layout/Section';
import { alertIfLost } from '@/lib/errors/alerts';
import { logAPIError } from '@/lib/errors/reporting';
import { nameSubject } from '@/lib/errors/subjects';
import { afterPress } from '@/platform/afterPress';
import { showAlert } from '@/platform/alert';
import { isAndroid } from '@/platform/device';
import type { FormFocusHandle } from '@/platform/FormFocus';
import { createValidationSchema, validationOptionKeys } from '@common/lib/validation/createValidationSchema';
import { findFields, findNextField, type FieldRecord } from './form/findFields';
import { useFormState, type FormStateOptions } from './form/useFormState';
import { FormArea } from './FormArea';
import { FormButton } from './FormButton';
import { FormContext, type FieldMessages, type FormContextValue, type FormValues } from './FormContext';
import { readServerErrors } from './serverErrors';
import { useIsOpen } from './useIsOpen';

export type FormHandle<Values = FormValues> = Pick<
  FormContextValue<Values>,
  'values' | 'setFieldValue' | 'setValuesAndSubmit' | 'resetForm'
> & { fields: readonly FieldRecord[]; submit: () => void; focusField: (name: string) => void };

export type FormProps<Values> = FormStateOptions<Values> & {
  ref?: Ref<FormHandle<Values>>;
  children?: ReactNode;
  /**
   * `opened` is what the form began with, or has saved since, for `getChanges`. A failure's response body is shown under
   * the fields that it names, or in an alert.
   */
  onSubmit?: (values: Values, opened: Values) => unknown;
  onPending?: (isPending: boolean) => void;
  shouldRefocusOnError?: boolean;
  /** The return key moves on to the next field. */
  shouldFocusNextFieldOnBlur?: boolean;
  submitOnLastFieldReturn?: boolean;
  enableViewWrapper?: boolean;
  className?: string;
  style?: StyleProp<ViewStyle>;
};

const NO_MESSAGES: FieldMessages = {};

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

function FormBase<Values extends object = FormValues>({
  ref,
  children,
  onSubmit,
  onPending,
  shouldRefocusOnError = true,
  shouldFocusNextFieldOnBlur = true,
  submitOnLastFieldReturn = true,
  enableViewWrapper = true,
  className,
  style,
  ...stateOptions
}: FormProps<Values>) {
  const { submitOnBlur = false } = stateOptions;
  const fields = findFields(children);
  const [rows] = useState(() => new Map<string, { focus: () => void }>());
  const [apiErrors, setApiErrors] = useState(NO_MESSAGES);
  const fieldToFocus = useRef<string>(undefined);
  const area = useRef<FormFocusHandle>(null);
  const isOpen = useIsOpen();
  const findField = (name: string) => fields.find((field) => field.name === name);
  const focusField = (name: string) => rows.get(name)?.focus();

  /** A browser also sees the fields that other components draw. */
  function findNext(name: string) {
    if (area.current) return area.current.findNextField();
    const next = findNextField(fields, name);
    return next && { focus: () => focusField(next.name) };
  }

  function showFailure(failure: unknown) {
    const canShow = (name: string) => isOpen.current && (rows.has(name) || Boolean(findField(name)));
    const { alert, fieldErrors } = readServerErrors(failure, canShow);
    if (fieldErrors) setApiErrors(fieldErrors);
    const [firstName] = Object.keys(fieldErrors ?? {});
    if (shouldRefocusOnError) fieldToFocus.current = firstName;
    if (alert) showAlert(alert, isOpen.current ? undefined : nameSubject(failure, alert));
    alertIfLost(failure);
  }

  const state = useFormState(stateOptions, useFieldSchema(fields), async (send) => {
    // Whoever left a field that saves itself may be typing in the next one by now.
    if (!submitOnBlur) Keyboard.dismiss();
    // They spoke of the attempt before.
    setApiErrors(NO_MESSAGES);
    onPending?.(true);
    try {
      await send((values, opened) => onSubmit?.(values, opened));
    } catch (failure) {
      showFailure(failure);
      logAPIError(failure);
    }
    onPending?.(false);
  });
  const messages: FieldMessages = pickBy(
    flattenObject(state.errors),
    (_, name) => state.isTouched(name) && !findField(name)?.onlyShowApiErrors,
  );
  // Before, the fields are held and can't take the focus.
  const refocus = useEffectEvent(() => {
    const name = fieldToFocus.current;
    fieldToFocus.current = undefined;
    if (name) focusField(name);
  });
  useEffect(() => {
    if (!state.isSubmitting) refocus();
  }, [state.isSubmitting]);
  const { submit, submitSoon } = state;

  const form: FormContextValue<Values> = {
    ...state,
    errors: { ...messages, ...apiErrors },
    submitForm: submit,
    handleSubmit: () => void submit(),
    setValuesAndSubmit(values) {
      void state.setValues(values);
      submitSoon();
    },
    handleChangeField: (name) => (value) => {
      setApiErrors((errors) => (name in errors ? omit(errors, [name]) : errors));
      void state.setFieldValue(name, value);
    },
    handleBlurField: (name) => () => {
      afterPress(() => void state.setFieldTouched(name));
      if (submitOnBlur) submitSoon();
    },
    handleSubmitField: (name) => () => {
      const next = findNext(name);
      if (next) {
        if (shouldFocusNextFieldOnBlur) next.focus();
      } else if (submitOnLastFieldReturn && !fields.at(-1)?.multiline && !state.isSubmitting) {
        submitSoon();
      }
    },
    registerRef: (name) => (row) => {
      if (row) rows.set(name, row);
      else rows.delete(name);
    },
    returnKeyType(name) {
      if (findField(name)?.multiline) return isAndroid ? 'none' : 'default';
      return findNextField(fields, name) ? 'next' : 'done';
    },
    isLastInSection: (name) => findField(name)?.isLastInSection,
  };

  useImperativeHandle(ref, () => ({ ...form, fields, focusField, submit: form.handleSubmit }));

  return (
    <FormContext value={form}>
      <FormArea ref={area} hasChanges={state.hasEntries} savesAtOnce={submitOnBlur} isSubmitting={state.isSubmitting}>
        {enableViewWrapper ? (
          <View className={className} style={style}>
            {children}
          </View>
        ) : (
          children
        )}
      </FormArea>
    </FormContext>
  );
}

/** Its title lines up with the labels of its rows. */
function FormSection(props: SectionProps) {
  return <Section largeSidePadding {...props} />;
}

/** A form of rows. It finds its fields, and their validation rules, among the named elements that it is given. */
export const Form = Object.assign(FormBase, { Button: FormButton, Section: FormSection });
