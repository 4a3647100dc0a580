/*
 * Catalogue entries that draw the submit button in several looks. The button reads its state from
 * the form context and throws without one, so the decorator puts each story inside an empty form.
 * The stories differ only in the arguments that they lay over the shared title.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { selectOf, TOGGLE } from '@/catalogue/specimens';
import { Form } from './Form';
import { FormButton } from './FormButton';

const meta = {
  component: FormButton,
  decorators: [
    (Story) => (
      <Form className="p-md">
        <Story />
      </Form>
    ),
  ],
  args: { title: 'Submit' },
  argTypes: {
    disabled: TOGGLE,
    size: selectOf(['xs', 'sm', 'md', 'lg']),
    variant: selectOf(['primary', 'default', 'danger']),
  },
} satisfies Meta<typeof FormButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Medium: Story = { args: { size: 'md' } };
export const Disabled: Story = { args: { disabled: true } };
export const DefaultVariant: Story = { args: { variant: 'default', title: 'Continue' } };
export const DangerVariant: Story = { args: { variant: 'danger', title: 'Delete' } };
