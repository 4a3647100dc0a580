/*
 * Shows the goal row of the review card in three states, on the page background and with the same
 * mocks and arguments as the row of the detail.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { goalFieldArgs, goalFieldMocks } from './goalFields.fixtures';
import { RapidReviewTransactionSpendFromGoalField } from './RapidReviewTransactionSpendFromGoalField';

const meta = {
  component: RapidReviewTransactionSpendFromGoalField,
  decorators: [inView('bg-background-page'), withMocks(goalFieldMocks), withModalContext],
  args: goalFieldArgs,
} satisfies Meta<typeof RapidReviewTransactionSpendFromGoalField>;
export default meta;

type Story = StoryObj<typeof meta>;

export const NoGoalSelected: Story = {};

/**
 * Overrides the expense of -42.5 with a positive amount.
 */
export const UnsupportedPositiveExpense: Story = { args: { amount: 50 } };

/**
 * The id matches the one goal in the mocks.
 */
export const WithGoal: Story = { args: { savingsGoalId: 'goal-1' } };
