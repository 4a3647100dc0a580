/*
 * Shows GoalDashboardRow in the catalogue for goals at different stages, including a debt. Each
 * story overrides a few fields of the sample goal.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { makeEarlierGoal } from './earlierGoals.fixtures';
import { GoalDashboardRow } from './GoalDashboardRow';

/**
 * The view has no padding, unlike a card's, so the row's own padding and its bottom border reach
 * the edges.
 */
const meta = {
  component: GoalDashboardRow,
  decorators: [inView('bg-background-primary')],
  args: { goal: makeEarlierGoal(), onPress: fn() },
} satisfies Meta<typeof GoalDashboardRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NearlyComplete: Story = {
  args: { goal: makeEarlierGoal({ name: 'Emergency Fund', currentAmount: 9200, completionPercent: 92 }) },
};
export const JustStarted: Story = {
  args: { goal: makeEarlierGoal({ name: 'Vacation Fund', currentAmount: 500, completionPercent: 5 }) },
};
/**
 * The type matters here as much as the negative amount: it decides how the month's change is
 * signed and how the trend is judged.
 */
export const DebtGoal: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Credit Card Payoff',
      type: GoalType.Debt,
      currentAmount: -2000,
      completionPercent: 60,
    }),
  },
};
/**
 * Has a completion date, but the row itself shows no status for it, only the amount, bar and
 * trend.
 */
export const Completed: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'New Car',
      currentAmount: 15_000,
      completionPercent: 100,
      completedAt: '2026-02-15',
    }),
  },
};
