import { useFormContext } from '@/components/forms/hook/FormContext';
import type { QelButtonProps } from '@/components/qel/QelButton';
import { SignupButton } from './SignupButton';

/** Submits the enclosing form of `forms/hook`. */
export function SignupSubmitButton(props: QelButtonProps) {
  // Blocked while the form is invalid or being sent. The caller's props are spread last and can
  // replace `disabled` or `onPress`.
  const { isSubmitting, isValid, handleSubmit } = useFormContext();
  return (
    <SignupButton isLoading={isSubmitting} disabled={isSubmitting || !isValid} onPress={handleSubmit} {...props} />
  );
}
