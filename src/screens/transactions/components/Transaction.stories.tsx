/*
 * Shows the transaction row in the states that change its look. Each story overrides a few of the
 * shared args, an expense with an emoji and both press handlers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { QelText } from '@/components/qel/QelText';
import { Transaction } from './Transaction';

const meta = {
  component: Transaction,
  args: { name: 'Old Mill Bakery', amount: -26.08, icon: '🥐', onPress: fn(), onPressIcon: fn() },
} satisfies Meta<typeof Transaction>;
export default meta;

type Story = StoryObj<typeof meta>;

const TAGS = [
  { name: 'Tax', color: '#3e63dd' },
  { name: 'Trip', color: '#30a46c' },
];

export const Default: Story = {};
/**
 * The shared `onPressIcon` has no effect here, since a pending row needs
 * `pendingTransactionsCanBeEdited` too.
 */
export const PendingIncome: Story = { args: { name: 'Payroll', icon: '💰', amount: 2600, isPending: true } };
export const WithMarks: Story = {
  args: {
    hasNotes: true,
    isSplitTransaction: true,
    hasAttachments: true,
    showHiddenIcon: true,
    tags: TAGS,
    showChevron: true,
  },
};
/**
 * Falls back to the default merchant name in italics and the card emoji.
 */
export const SelectedWithoutName: Story = {
  args: { name: '', icon: undefined, selectionMode: 'multiple', isChecked: true },
};
/**
 * Details turn the fixed height into a minimum.
 */
export const WithDetails: Story = {
  args: {
    transactionDetails: (
      <QelText size="sm" color="secondary">
        Joint Checking
      </QelText>
    ),
  },
};
