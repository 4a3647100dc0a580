/*
 * Shows the password field inside a form, which holds its value. The story's `name` must match the
 * key in `initialValues`, here `password`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Form } from '@/components/forms/Form';
import { PasswordField } from './PasswordField';

const meta = {
  component: PasswordField,
  decorators: [
    (Story) => (
      <Form initialValues={{ password: '' }} className="p-md">
        <Story />
      </Form>
    ),
  ],
} satisfies Meta<typeof PasswordField>;
export default meta;

export const Default: StoryObj<typeof meta> = {
  args: { name: 'password', label: 'Password', placeholder: 'Enter password', autoFocus: false },
};
