/*
 * Shows one total of the budget under, at and over its plan, with money carried over, and with a
 * pace marker. The remaining amount is passed in, not worked out by the bar, so each story
 * supplies figures that add up.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { CategoryGroupType } from '@common/generated/graphql';
import { BudgetOverviewProgressBar } from './BudgetOverviewProgressBar';

const meta = {
  component: BudgetOverviewProgressBar,
  decorators: [inColumn('bg-background-primary')],
  args: { type: CategoryGroupType.EXPENSE, title: 'Groceries', actual: 320, budgeted: 500, remaining: 180 },
  argTypes: { type: selectOf([...Object.values(CategoryGroupType), 'savings']) },
} satisfies Meta<typeof BudgetOverviewProgressBar>;
export default meta;

type Story = StoryObj<typeof meta>;

const amounts = (title: string, actual: number, budgeted: number, remaining: number) => ({
  title,
  actual,
  budgeted,
  remaining,
});

export const Default: Story = {};
export const UnderBudget: Story = { args: amounts('Dining Out', 120, 400, 280) };
/**
 * Exactly nothing left: the edge between the two neighbouring stories.
 */
export const AtBudget: Story = { args: amounts('Utilities', 200, 200, 0) };
export const OverBudget: Story = { args: amounts('Entertainment', 650, 500, -150) };
export const Income: Story = { args: { ...amounts('Salary', 4500, 5000, 500), type: CategoryGroupType.INCOME } };
/**
 * 300 planned + 100 carried over − 200 spent leaves 200.
 */
export const WithRollover: Story = { args: { ...amounts('Shopping', 200, 300, 200), rollover: 100 } };
/**
 * 400 − 266 leaves 134 with nothing spent; the negative offBudget selects the "still counts"
 * sentence.
 */
export const DeletedAccount: Story = { args: { ...amounts('Restaurants', 0, 400, 134), offBudget: -266 } };
/**
 * The pace is 500 × 0.6 = 300, so 260 is still behind it and no second fill appears.
 */
export const FlexBudgeting: Story = { args: { ...amounts('Food & Drink', 260, 500, 240), tickPercent: 0.6 } };
/**
 * 420 is 120 past the pace of 300, so the second fill appears although 80 is left.
 */
export const FlexOverTick: Story = { args: { ...amounts('Transportation', 420, 500, 80), tickPercent: 0.6 } };
export const Empty: Story = { args: amounts('Travel', 0, 1000, 1000) };
