/*
 * Shows the pending and the success view of a money move, each in a box of fixed height.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn } from '@/catalogue/specimens';
import { QelView } from '@/components/qel/QelView';
import { MoveMoneyPending, MoveMoneySuccess } from './MoveMoneyOutcome';

/**
 * Both views are flex-1 and take their height from this box.
 */
export default {
  decorators: [(Story) => <QelView className="h-[184px]">{Story()}</QelView>, inColumn('bg-background-primary')],
} satisfies Meta;

export const Pending: StoryObj = {
  // The icon never comes to rest.
  parameters: { visualDiff: false },
  render: () => <MoveMoneyPending amount={65} fromCategoryLabel="Restaurants" toCategoryLabel="Groceries" />,
};
export const Success: StoryObj = { render: () => <MoveMoneySuccess /> };
