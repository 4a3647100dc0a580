import type { FormikProps } from 'formik';
import { createContext, use } from 'react';
import type { ReturnKeyTypeOptions } from 'react-native';
import type { InputRowHandle } from './inputRow/types';

export type FormValues = Record<string, unknown>;

/** One message for each field, by the field's full name. */
export type FieldMessages = Partial<Record<string, string>>;

export type FormContextValue<Values = FormValues> = Omit<FormikProps<Values>, 'errors' | 'handleSubmit'> & {
  /** What to show: the validation messages of touched fields, and the server's. */
  errors: FieldMessages;
  /** The answer to these very values was lost. They are sent again as they are, without any check. */
  isInDoubt: boolean;
  handleSubmit: () => void;
  /** Writes the value, and takes back the server's message about the old one. */
  handleChangeField: (name: string) => (value: unknown) => void;
  handleBlurField: (name: string) => () => void;
  /** The field's return key. */
  handleSubmitField: (name: string) => () => void;
  registerRef: (name: string) => (handle: Pick<InputRowHandle, 'focus'> | null) => void;
  returnKeyType: (name: string) => ReturnKeyTypeOptions;
  isLastInSection: (name: string) => boolean | undefined;
  setValuesAndSubmit: (values: Values) => void;
  /** For what the app suggests by itself: whoever leaves it at that loses nothing when the form closes. */
  fillIn: (suggested: Partial<Values>) => void;
};

export const FormContext = createContext<unknown>(undefined);

/** The nearest `Form`. The caller names the type of its values. */
export function useFormContext<Values = FormValues>() {
  const form = use(FormContext);
  if (!form) throw new Error('useFormContext must be used inside a <Form>');
  return form as FormContextValue<Values>;
}
