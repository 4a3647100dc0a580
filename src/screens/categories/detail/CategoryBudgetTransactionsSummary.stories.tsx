/*
 * Shows the budget card in the catalogue for the cases that change its content: overspent, rolled
 * over, shared, income and unbudgeted. The card doesn't add the figures up itself, so each story
 * has to keep its own consistent.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { CategoryBudgetTransactionsSummary } from './CategoryBudgetTransactionsSummary';

const amounts = { budgeted: 500, actual: 320, available: 180 };

const meta = {
  component: CategoryBudgetTransactionsSummary,
  args: { amounts },
  decorators: [inColumn('')],
} satisfies Meta<typeof CategoryBudgetTransactionsSummary>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * 500 budgeted less 650 spent gives -150.
 */
export const OverBudget: Story = { args: { amounts: { ...amounts, actual: 650, available: -150 } } };
/**
 * 500 less 320, plus the 100 rolled over, gives 280. It is `rolloverType` that makes the card show
 * its rollover part.
 */
export const WithRollover: Story = {
  args: {
    amounts: { ...amounts, available: 280, rollover: 100, rolloverType: 'monthly' },
    rolloverStartingBalance: 100,
    onPressResetRollover: fn(),
  },
};
export const SharedBudget: Story = {
  args: {
    title: 'Flexible budget',
    amounts: { budgeted: 3000, actual: 1566, available: 1434 },
    note: 'Groceries has no budget of its own. It counts in this one.',
  },
};
export const IncomeCategory: Story = {
  args: { amounts: { budgeted: 5000, actual: 4500, available: 500 }, isIncome: true },
};
export const NoBudget: Story = { args: { amounts: { budgeted: 0, actual: 200, available: 0 } } };
