/*
 * Shows the spending graph on a card for a month, a week and a year, with made-up points in which
 * the current line stops partway through the period.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { noisySeries } from '@common/lib/random';
import { SpendingDashboardGraph } from './SpendingDashboardGraph';
import { CashFlowTimeRange } from './timeRanges';

/**
 * `index` starts at 0 and `day` at 1, so with `today` at 18 the days 1 to 18 have a balance and 19
 * to 31 have undefined, the shape mergeSpending gives for days still to come.
 */
const getPoints = (dayCount: number, today: number) =>
  noisySeries(dayCount, 7, (index, random) => ({
    day: index + 1,
    balance: index < today ? 60 * index + random() * 90 : undefined,
    previousBalance: 50 * index + random() * 90,
  }));

const meta = {
  component: SpendingDashboardGraph,
  decorators: [onCard],
  args: { mergedData: getPoints(31, 18), selectedTimeRange: CashFlowTimeRange.ThisMonthVersusLastMonth },
} satisfies Meta<typeof SpendingDashboardGraph>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Month: Story = {};
export const Week: Story = {
  args: { mergedData: getPoints(7, 3), selectedTimeRange: CashFlowTimeRange.ThisWeekVersusLastWeek },
};
export const Year: Story = {
  args: { mergedData: getPoints(365, 200), selectedTimeRange: CashFlowTimeRange.ThisYearVersusLastYear },
};
