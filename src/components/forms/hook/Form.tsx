/*
 * Wraps `BaseForm` with the app's error handling and a styled container for the fields. The
 * alerting component sits inside `BaseForm` because it reads the form's context, which throws when
 * there is none.
 */
import type { FormikValues } from 'formik';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { logAPIError } from '@/lib/errors/reporting';
import { BaseForm, type BaseFormProps } from './BaseForm';
import { FormGeneralErrorHandler } from './FormGeneralErrorHandler';

export type FormProps<Values, Input = Values, Answer = unknown> = Omit<
  BaseFormProps<Values, Input, Answer>,
  'onUnhandledError'
> & { className?: string; style?: StyleProp<ViewStyle> };

/** The form whose fields bind themselves by name, at any depth: `FormField.*`, `TextField`, `CurrencyField`... */
export function Form<Values extends FormikValues, Input = Values, Answer = unknown>({
  children,
  className,
  style,
  ...props
}: FormProps<Values, Input, Answer>) {
  // `onUnhandledError` comes after the spread, so nothing in `props` can replace the logging.
  return (
    <BaseForm {...props} onUnhandledError={logAPIError}>
      <FormGeneralErrorHandler />
      <View className={className} style={style}>
        {children}
      </View>
    </BaseForm>
  );
}
