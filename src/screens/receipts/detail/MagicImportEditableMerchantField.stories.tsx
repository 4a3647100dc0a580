/*
 * Storybook stories for the merchant field: with a name, during a save, and with an empty name,
 * which brings up the "Select merchant" prompt. A mock function takes the place of the save.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { MagicImportEditableMerchantField } from './MagicImportEditableMerchantField';

const meta = {
  component: MagicImportEditableMerchantField,
  decorators: [inView('items-start p-default')],
  args: { merchantName: 'Greenleaf Market', isSaving: false, onSave: fn() },
} satisfies Meta<typeof MagicImportEditableMerchantField>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Saving: Story = { args: { isSaving: true } };
export const NoMerchant: Story = { args: { merchantName: '' } };
