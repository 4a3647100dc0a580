import type { ComponentProps } from 'react';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { FormField } from '@/components/forms/hook/FormField';

/** The `email` of a form of `forms/hook` that asks for nothing else, so its return key submits. */
export function EmailField(props: Omit<ComponentProps<typeof FormField.Text>, 'name'>) {
  const { handleSubmit } = useFormContext();
  return (
    <FormField.Text
      name="email"
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      onSubmitEditing={handleSubmit}
      {...props}
    />
  );
}
