/*
 * Shows the selection bar's content in the catalogue, once with three transactions chosen and once
 * with none, where "Edit" is disabled.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { TransactionBulkUpdateOverlay } from './TransactionBulkUpdateOverlay';

const meta = {
  component: TransactionBulkUpdateOverlay,
  decorators: [inColumn()],
  args: { count: 3, onEdit: fn() },
} satisfies Meta<typeof TransactionBulkUpdateOverlay>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NothingSelected: Story = { args: { count: 0 } };
