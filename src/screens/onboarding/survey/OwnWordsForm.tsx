/*
 * Shows a text field of several lines with a submit button and hands the entered text to the
 * caller. Saving is left to the caller, so the same form serves both the priority and the
 * attribution question.
 */
import type { AnyObjectSchema } from 'yup';
import { Form } from '@/components/forms/hook/Form';
import { FormField } from '@/components/forms/hook/FormField';
import { useInputFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { SignupSubmitButton } from '@/screens/auth/components/SignupSubmitButton';

interface Props {
  /** What a screen reader calls the field. */
  label: string;
  placeholder: string;
  maxLength?: number;
  /**
   * Its rule has to sit under the key otherText, the name of the form's only field.
   */
  schema?: AnyObjectSchema;
  /**
   * The returned promise is handed on as the result of the form's own submit handler.
   */
  onSubmit: (otherText: string) => Promise<void>;
}

/** What follows the answer "Other". */
export function OwnWordsForm({ label, placeholder, maxLength, schema, onSubmit }: Props) {
  const input = useInputFocusOnAppear();
  return (
    <Form
      initialValues={{ otherText: '' }}
      overrideValidationSchema={schema}
      onSubmit={({ otherText }) => onSubmit(otherText)}
      className="gap-default"
    >
      <FormField.Text
        ref={input}
        name="otherText"
        label={null}
        aria-label={label}
        placeholder={placeholder}
        maxLength={maxLength}
        multiline
        numberOfLines={6}
        textAlignVertical="top"
        style={{ minHeight: 120 }}
      />
      <SignupSubmitButton>Continue</SignupSubmitButton>
    </Form>
  );
}
