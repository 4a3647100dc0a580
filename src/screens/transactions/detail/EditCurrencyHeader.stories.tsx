/*
 * Catalogue entries for the amount header: a debit of -42.5 by default, and a credit that
 * overrides only the value with 128.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { EditCurrencyHeader } from './EditCurrencyHeader';

const meta = {
  component: EditCurrencyHeader,
  decorators: [inColumn()],
  args: { value: -42.5, editable: true, onChange: fn() },
} satisfies Meta<typeof EditCurrencyHeader>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Debit: Story = {};

export const Credit: Story = { args: { value: 128 } };
