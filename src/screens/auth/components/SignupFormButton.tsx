import { FormButton, type FormButtonProps } from '@/components/forms/FormButton';
import { cn } from '@/theme/classNames';
import { BUTTON_HEIGHT_CLASS } from './SignupButton';

/** Submits the enclosing form of rows. */
export function SignupFormButton({ className, ...props }: FormButtonProps) {
  return <FormButton {...props} className={cn(BUTTON_HEIGHT_CLASS, className)} />;
}
