/*
 * Shows the progress bar at several statuses and degrees of progress, with the legacy goals query
 * answered by a mock that says the household has already moved to savings goals.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { savingsGoalsOnAnswer } from './savingsGoals.fixtures';
import { GoalStatus } from '@common/generated/graphql';
import { SavingsGoalProgressBar } from './SavingsGoalProgressBar';

/**
 * Progress is a fraction, which the bar multiplies by 100: 0.45 fills it to 45. Each goal here is
 * an unarchived one of type "savings".
 */
const withGoal = (status: GoalStatus, progress: number) => ({
  args: { goal: { status, progress, type: 'savings', archivedAt: null } },
});

const meta = {
  component: SavingsGoalProgressBar,
  decorators: [inView('p-md'), withMocks([savingsGoalsOnAnswer])],
} satisfies Meta<typeof SavingsGoalProgressBar>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = withGoal(GoalStatus.ON_TRACK, 0.45);
export const AlmostComplete: Story = withGoal(GoalStatus.ON_TRACK, 0.92);
export const JustStarted: Story = withGoal(GoalStatus.ON_TRACK, 0.05);
export const Complete: Story = withGoal(GoalStatus.COMPLETED, 1);
export const AtRisk: Story = withGoal(GoalStatus.AT_RISK, 0.3);
