/*
 * Storybook stories for the amount field, at rest and during a save; both hold 42.75, and a mock
 * function stands where the save would be.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { MagicImportEditableCurrencyField } from './MagicImportEditableCurrencyField';

const meta = {
  component: MagicImportEditableCurrencyField,
  decorators: [inView('items-end p-default')],
  args: { value: 42.75, isSaving: false, onSave: fn() },
} satisfies Meta<typeof MagicImportEditableCurrencyField>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Saving: Story = { args: { isSaving: true } };
