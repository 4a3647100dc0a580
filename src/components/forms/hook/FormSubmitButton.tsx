/*
 * Connects a kit button to the enclosing form: it submits on press, shows the submission as
 * pending and is disabled while the form is invalid.
 */
import { Button, type ButtonProps } from '@/components/kit/buttons/Button';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { useFormContext } from './FormContext';

export type FormSubmitButtonProps = Pick<
  ButtonProps,
  'type' | 'size' | 'disabled' | 'pending' | 'wide' | 'onPress' | 'style' | 'accessibilityLabel' | 'testID'
> & { children: string };

/** Submits the form. A caller's `disabled` replaces the form's validity, so add that to it where it matters. */
export function FormSubmitButton({ children, type = 'primary', size = 'large', ...props }: FormSubmitButtonProps) {
  const { isSubmitting, isValid, isInDoubt, handleSubmit } = useFormContext();
  const { pending = isSubmitting, onPress = handleSubmit, wide = true } = props;
  // When the form is in doubt the button is enabled whatever the caller says, so the same values
  // can be sent again. Otherwise `disabled={false}` enables it even for an invalid form.
  const disabled = !isInDoubt && (props.disabled ?? !isValid);
  const button = { ...props, size, pending, disabled, onPress, wide };

  if (type === 'primary') return <PrimaryButton {...button}>{children}</PrimaryButton>;
  return <Button {...button} type={type} text={children} />;
}
