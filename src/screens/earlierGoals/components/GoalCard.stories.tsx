/*
 * Shows GoalCard in the catalogue, from a goal just begun to one that is completed or archived,
 * and with different accounts and pictures. The stories change the goal, apart from one that
 * disables the card.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { allocateFrom, makeEarlierGoal } from './earlierGoals.fixtures';
import { GoalCard } from './GoalCard';

/**
 * The press handler is a mock that records its calls, so the card can be pressed without leading
 * anywhere.
 */
const meta = {
  component: GoalCard,
  decorators: [inView('bg-background-secondary p-lg')],
  args: { goal: makeEarlierGoal(), onPress: fn() },
} satisfies Meta<typeof GoalCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const NearlyComplete: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Emergency Fund',
      currentAmount: 9200,
      targetAmount: 10_000,
      completionPercent: 92,
    }),
  },
};
export const JustStarted: Story = {
  args: {
    goal: makeEarlierGoal({ name: 'New Car', currentAmount: 1000, targetAmount: 30_000, completionPercent: 3 }),
  },
};
/**
 * Several accounts, to show how their logos share the corner with the goal's name and amount.
 */
export const MultipleAccounts: Story = {
  args: { goal: makeEarlierGoal({ accountAllocations: allocateFrom('Savings', 'Checking', 'Brokerage') }) },
};
/**
 * The default name is given because the label for a goal whose setup is incomplete is built from
 * it.
 */
export const WithoutAccounts: Story = {
  args: { goal: makeEarlierGoal({ defaultName: 'Down Payment', accountAllocations: [] }) },
};
/**
 * The completion date is what brings up the status, not the 100 percent. It takes the place of the
 * account logos.
 */
export const Completed: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Vacation',
      currentAmount: 5000,
      targetAmount: 5000,
      completionPercent: 100,
      completedAt: '2026-02-15',
    }),
  },
};
/**
 * Archived well short of its target. The date changes the status in the corner and is also passed
 * on to the picture as a flag.
 */
export const Archived: Story = {
  args: {
    goal: makeEarlierGoal({
      name: 'Old Savings',
      currentAmount: 2000,
      targetAmount: 10_000,
      completionPercent: 20,
      archivedAt: '2026-01-01',
    }),
  },
};
export const Disabled: Story = { args: { disabled: true } };
export const NoImage: Story = {
  args: { goal: makeEarlierGoal({ imageStorageProvider: null, imageStorageProviderId: null }) },
};
