/*
 * Shows the filter footer inside a `Form`, which its "Apply" button belongs to, with a control to
 * switch `isValid`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { TOGGLE } from '@/catalogue/specimens';
import { Form } from '../Form';
import { FilterFooterButtons } from './FilterFooterButtons';

const meta = {
  component: FilterFooterButtons,
  decorators: [
    (Story) => (
      <Form className="p-md">
        <Story />
      </Form>
    ),
  ],
  args: { onClear: fn(), isValid: true },
  argTypes: { isValid: TOGGLE },
} satisfies Meta<typeof FilterFooterButtons>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * Only "Clear all" is disabled here; `isValid` has no effect on "Apply".
 */
export const ClearDisabled: Story = { args: { isValid: false } };
