/*
 * Shows the net worth chart with a full history, while loading, with one month and without data.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { monthlyNetWorth } from '../charts.fixtures';
import { NetWorthChart } from './NetWorthChart';

const meta = {
  component: NetWorthChart,
  decorators: [onCard],
  args: { data: monthlyNetWorth, height: 230 },
} satisfies Meta<typeof NetWorthChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Loading: Story = { args: { data: [], isLoading: true } };

export const OneMonth: Story = { args: { data: monthlyNetWorth.slice(-1) } };

/**
 * The chart puts in a zero row for today, so its axes are still drawn.
 */
export const Empty: Story = { args: { data: [] } };
