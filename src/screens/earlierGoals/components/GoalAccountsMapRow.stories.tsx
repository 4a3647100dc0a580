/*
 * Shows GoalAccountsMapRow in the catalogue at different stages of a goal. Each story replaces the
 * goal and keeps the chevron and account logos from the shared args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { makeEarlierGoal } from './earlierGoals.fixtures';
import { GoalAccountsMapRow } from './GoalAccountsMapRow';

/**
 * Checked with satisfies rather than annotated, so that the story type below still knows which
 * args are already given here.
 */
const meta = {
  component: GoalAccountsMapRow,
  decorators: [inView('bg-background-secondary p-md')],
  args: { goal: makeEarlierGoal(), showChevron: true, showAccountLogos: true },
} satisfies Meta<typeof GoalAccountsMapRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NearlyComplete: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Emergency Fund',
      currentAmount: 9500,
      targetAmount: 10_000,
      completionPercent: 95,
    }),
  },
};
/**
 * At 0 percent the row still draws a short piece of bar, which this story makes visible.
 */
export const JustStarted: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Vacation Savings',
      currentAmount: 0,
      targetAmount: 5000,
      completionPercent: 0,
    }),
  },
};
/**
 * Debts are negative amounts. From -25,000 to -10,000 means 15,000 paid of 25,000, which is the 60
 * percent given here.
 */
export const DebtGoal: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Student Loan Payoff',
      type: GoalType.Debt,
      startingAmount: -25_000,
      currentAmount: -10_000,
      completionPercent: 60,
    }),
  },
};
