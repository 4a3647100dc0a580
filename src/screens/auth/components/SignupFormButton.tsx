import { FormButton, type FormButtonProps } from '@/components/forms/FormButton';
import { cn } from '@/theme/classNames';
import { SIGNUP_BUTTON_CLASS } from './SignupButton';

/** Submits the enclosing form of rows. */
export function SignupFormButton({ className, ...props }: FormButtonProps) {
  // The caller's className comes last, so it can add to the size shared with SignupButton.
  return <FormButton {...props} className={cn(SIGNUP_BUTTON_CLASS, className)} />;
}
