/*
 * Shows the stacked bars with three spending categories, and with a single one whose amounts lie
 * close together.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { isoDateToMonthAbbreviation } from '@common/lib/dates';
import { onCard } from '@/catalogue/onCard';
import { monthlySpending } from '../charts.fixtures';
import { StackedBarEChart } from './StackedBarEChart';

const GROCERIES = { name: 'groceries', color: '#12B76A' };

/**
 * Passing `onPressBar` also adds the pressable columns under the drawing.
 */
const meta = {
  component: StackedBarEChart,
  decorators: [onCard],
  args: {
    data: monthlySpending,
    height: 250,
    xDataKey: 'month',
    barDataKeys: [GROCERIES, { name: 'dining', color: '#F97066' }, { name: 'shopping', color: '#6172F3' }],
    formatXAxis: isoDateToMonthAbbreviation,
    showSplitLine: true,
    onPressBar: fn(),
  },
} satisfies Meta<typeof StackedBarEChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The axis takes in zero, so for amounts up to 1,240 the first step tried is 500, with ticks from
 * 0 to 1,500.
 */
export const DuplicateYAxisLabels: Story = {
  args: {
    data: [1010, 1075, 1130, 1170, 1215, 1240].map((groceries, index) => ({
      month: `2024-0${index + 1}-01`,
      groceries,
    })),
    barDataKeys: [GROCERIES],
  },
};
