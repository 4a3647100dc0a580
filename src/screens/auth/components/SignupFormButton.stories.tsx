/*
 * Catalogue entries for the submit button of the form of rows.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { TOGGLE } from '@/catalogue/specimens';
import { Form } from '@/components/forms/Form';
import { SignupFormButton } from './SignupFormButton';

/**
 * The button acts on the form around it, so each story is wrapped in one. No fields are needed to
 * show it.
 */
const meta = {
  component: SignupFormButton,
  decorators: [
    (Story) => (
      <Form className="p-default">
        <Story />
      </Form>
    ),
  ],
  args: { title: 'Continue' },
  argTypes: { disabled: TOGGLE },
} satisfies Meta<typeof SignupFormButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Disabled: Story = { args: { disabled: true } };
