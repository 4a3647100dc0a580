/*
 * Storybook stories for the date field: with a date, during a save, and with none.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { MagicImportEditableDateField } from './MagicImportEditableDateField';

const meta = {
  component: MagicImportEditableDateField,
  decorators: [inView('items-start p-default')],
  args: { date: '2026-02-15', isSaving: false, onSave: fn() },
} satisfies Meta<typeof MagicImportEditableDateField>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Saving: Story = { args: { isSaving: true } };
/**
 * An empty string counts as no date, so the field shows its "Select date" prompt.
 */
export const NoDate: Story = { args: { date: '' } };
