/*
 * Shows the contribution graph in three states: contributions only, contributions with
 * withdrawals, and a goal with no events yet.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { GoalEventType } from '@common/generated/graphql';
import { ContributionGraph } from './ContributionGraph';

/**
 * The index gives the month, from "08" to "12"; `padStart` keeps the dates valid ISO. The amounts
 * fall above, on and below the planned 250.
 */
const contributions = [300, 250, 400, 250, 120].map((amount, index) => ({
  type: GoalEventType.CONTRIBUTION,
  amount,
  date: `2025-${String(index + 8).padStart(2, '0')}-15`,
  includeInBudget: true,
}));

const meta = {
  component: ContributionGraph,
  decorators: [onCard],
  args: { events: contributions, plannedMonthlyContribution: 250 },
} satisfies Meta<typeof ContributionGraph>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * Withdrawals are negative. December's 300 exceeds its contribution of 120, while October's 180
 * stays below 400.
 */
export const WithWithdrawals: Story = {
  args: {
    events: [
      ...contributions,
      { type: GoalEventType.WITHDRAWAL, amount: -180, date: '2025-10-20', includeInBudget: true },
      { type: GoalEventType.WITHDRAWAL, amount: -300, date: '2025-12-20', includeInBudget: true },
    ],
  },
};
/**
 * Neither events nor a plan.
 */
export const NewGoal: Story = { args: { events: [], plannedMonthlyContribution: null } };
