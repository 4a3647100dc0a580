/*
 * Shows the summary row in five states, with each story overriding only some of the shared args.
 * The decorator puts the row in the `AggregatedSummary` card, as on the month screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { AggregatedSummary } from './AggregatedSummary';
import { AggregateSummaryItem } from './AggregateSummaryItem';

/**
 * `satisfies` checks the args but keeps their exact type, so the stories may leave out required
 * props that are given here.
 */
const meta = {
  component: AggregateSummaryItem,
  decorators: [
    (Story) => (
      <AggregatedSummary>
        <Story />
      </AggregatedSummary>
    ),
  ],
  args: {
    title: 'Bills',
    completedText: 'paid',
    education: { title: 'Bills', description: ['Your recurring bills.'] },
    isEmpty: false,
    emptyText: 'Add a bill',
    onEmptyAction: fn(),
    aggregatedSummary: { total: 1500, completed: 900, remaining: 600 },
  },
} satisfies Meta<typeof AggregateSummaryItem>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const AllPaid: Story = { args: { aggregatedSummary: { total: 1200, completed: 1200, remaining: 0 } } };

/**
 * 150 of 2000 gives a bar of 7.5 percent.
 */
export const JustStarted: Story = { args: { aggregatedSummary: { total: 2000, completed: 150, remaining: 1850 } } };

/**
 * Still inherits the totals of the shared args, but `isEmpty` wins and the button replaces them.
 */
export const Empty: Story = { args: { isEmpty: true, emptyText: 'Set up recurring bills' } };

export const Subscriptions: Story = {
  args: {
    title: 'Subscriptions',
    completedText: 'charged',
    aggregatedSummary: { total: 450, completed: 300, remaining: 150 },
  },
};
