import { QelButton, type QelButtonProps } from '../qel/QelButton';
import { useFormContext } from './FormContext';

export type FormButtonProps = Omit<QelButtonProps, 'children' | 'onPress'> & { title?: string };

/** Submits the enclosing `Form`. It is disabled while the form is invalid, unless `disabled` says otherwise. */
export function FormButton({ title = 'Submit', disabled, isLoading, ...props }: FormButtonProps) {
  const { handleSubmit, isSubmitting, isValid, isInDoubt } = useFormContext();
  const isPending = isSubmitting || isLoading;
  return (
    <QelButton
      variant="primary"
      size="lg"
      {...props}
      isLoading={isPending}
      disabled={isPending || (!isInDoubt && (disabled ?? !isValid))}
      onPress={handleSubmit}
    >
      {title}
    </QelButton>
  );
}
