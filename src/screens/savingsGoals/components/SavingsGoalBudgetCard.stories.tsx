/*
 * Shows the budget card in the catalogue in the states that change its content: on track, nearly
 * done, at risk, without a target, with a planned amount from outside, and loading. The goals come
 * from one maker with common defaults, and the decorators give each story the same padded
 * background and mocked answer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { savingsGoalsOnAnswer } from '../shared/savingsGoals.fixtures';
import { GoalStatus } from '@common/generated/graphql';
import { mockAssets } from '@common/mocks/mockAssets';
import { mockSavingsGoal } from '@common/mocks/factories';
import { SavingsGoalBudgetCard, SavingsGoalBudgetCardSkeleton } from './SavingsGoalBudgetCard';

/**
 * The story's fields are spread last and so win over the defaults: Behind turns ON_TRACK into
 * AT_RISK. A null given on purpose wins as well.
 */
const makeGoal = (goal: Parameters<typeof mockSavingsGoal>[0]) =>
  mockSavingsGoal({
    status: GoalStatus.ON_TRACK,
    type: 'savings',
    archivedAt: null,
    imageStorageProvider: 'local',
    imageStorageProviderId: mockAssets.HOUSE,
    ...goal,
  });

const meta = {
  component: SavingsGoalBudgetCard,
  decorators: [inView('bg-background-secondary p-md'), withMocks([savingsGoalsOnAnswer])],
} satisfies Meta<typeof SavingsGoalBudgetCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {
  args: {
    goal: makeGoal({
      name: 'Emergency Fund',
      progress: 0.45,
      targetAmount: 10_000,
      targetDate: '2027-01-01',
      currentMonthPlannedContributionAmount: 500,
    }),
  },
};
export const NearlyComplete: Story = {
  args: {
    goal: makeGoal({
      name: 'Vacation Fund',
      progress: 0.92,
      targetAmount: 3000,
      targetDate: '2026-06-01',
      currentMonthPlannedContributionAmount: 300,
    }),
  },
};
export const Behind: Story = {
  args: {
    goal: makeGoal({
      name: 'New Car',
      status: GoalStatus.AT_RISK,
      progress: 0.15,
      targetAmount: 30_000,
      targetDate: '2026-12-31',
      currentMonthPlannedContributionAmount: 1000,
    }),
  },
};
/**
 * Without an amount the card says so and lists no date, while the 200 a month is still shown.
 */
export const NoTarget: Story = {
  args: {
    goal: makeGoal({
      name: 'Rainy Day',
      progress: 0,
      targetAmount: null,
      targetDate: null,
      currentMonthPlannedContributionAmount: 200,
    }),
  },
};
/**
 * The 1500 is shown whatever monthly amount the goal itself carries.
 */
export const WithPlannedAmountOverride: Story = {
  args: {
    goal: makeGoal({
      name: 'House Down Payment',
      progress: 0.35,
      targetAmount: 60_000,
      targetDate: '2028-06-01',
    }),
    totalPlannedAmount: 1500,
  },
};
/**
 * Typed without the card's meta, because the skeleton takes no goal and Story would ask for one.
 */
export const Loading: StoryObj = { render: () => <SavingsGoalBudgetCardSkeleton /> };
