/*
 * Shows the goal row of a transaction's detail in three states, with mocked queries and a modal
 * context around it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { goalFieldArgs, goalFieldMocks } from './goalFields.fixtures';
import { LinkTransactionToSavingsGoalField } from './LinkTransactionToSavingsGoalField';

const meta = {
  component: LinkTransactionToSavingsGoalField,
  decorators: [withMocks(goalFieldMocks), withModalContext],
  args: goalFieldArgs,
} satisfies Meta<typeof LinkTransactionToSavingsGoalField>;
export default meta;

type Story = StoryObj<typeof meta>;

export const NoGoalSelected: Story = {};

/**
 * The shared arguments describe an expense, so a positive 50 is the combination to be refused.
 */
export const UnsupportedPositiveExpense: Story = { args: { amount: 50 } };

/**
 * This is the id of the goal in the mocked list.
 */
export const WithGoal: Story = { args: { savingsGoalId: 'goal-1' } };
