import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { CategoryBudgetTransactionsSummary } from './CategoryBudgetTransactionsSummary';

const meta = {
  component: CategoryBudgetTransactionsSummary,
  args: { plannedAmount: 500, actualAmount: 320, remainingAmount: 180 },
  decorators: [inColumn('')],
} satisfies Meta<typeof CategoryBudgetTransactionsSummary>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const OverBudget: Story = { args: { actualAmount: 650, remainingAmount: -150 } };
export const WithRollover: Story = {
  args: { remainingAmount: 280, rolloverAmount: 100, rolloverStartingBalance: 100, onPressResetRollover: fn() },
};
export const IncomeCategory: Story = {
  args: { plannedAmount: 5000, actualAmount: 4500, remainingAmount: 500, isIncome: true },
};
export const NoBudget: Story = { args: { plannedAmount: 0, actualAmount: 200, remainingAmount: 0 } };
