/*
 * Catalogue entries for the review button: one for a transaction that waits for review, as the
 * shared args have it, and one already reviewed, with a name and a date below.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { ReviewTransactionButton } from './ReviewTransactionButton';

const meta = {
  component: ReviewTransactionButton,
  args: { needsReview: true, onPressReview: fn(), onPressNeedsReview: fn() },
  decorators: [inColumn()],
} satisfies Meta<typeof ReviewTransactionButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Reviewed: Story = { args: { needsReview: false, reviewedAt: '2025-03-14T15:00:00Z', reviewedBy: 'Sam' } };
