/*
 * Shows SpendingDashboardLine on a card, with stories that differ in how far the current period
 * has come. The previous period is first in the keys, so the current one is second and gets the
 * area, the marker and the amount.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { dailySpending } from '../charts.fixtures';
import { SpendingDashboardLine } from './SpendingDashboardLine';

const meta = {
  component: SpendingDashboardLine,
  decorators: [onCard],
  args: {
    data: dailySpending,
    height: 220,
    yDataKeys: ['previousBalance', 'balance'],
    lineOptions: [
      { lineColor: '#F97066', strokeWidth: 3 },
      { lineColor: '#12B76A', strokeWidth: 3 },
    ],
    formatYAxis: formatCurrencyThousandsDecimal,
  },
} satisfies Meta<typeof SpendingDashboardLine>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Clears the balance from the given index on: onDay(1) keeps just the first day, so the marker
 * stands at index 0.
 */
const onDay = (today: number): Story => ({
  args: {
    data: dailySpending.map((point, index) => (index < today ? point : { ...point, balance: null })),
    formatXAxis: (day) => `Day ${day}`,
  },
});

export const Default: Story = {};

export const FirstDay = onDay(1);

export const MidMonth = onDay(14);
