/*
 * Shows MultipleLineChart on a card in the catalogue, with a solid balance line over its area and
 * a dashed forecast line. The stories start from the shared args and replace just the fields that
 * make their case. Animation is off, so a story shows its final state at once.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { isoDateToMonthAbbreviationAndDay } from '@common/lib/dates';
import { onCard } from '@/catalogue/onCard';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { dailyBalances, narrowBalances } from '../charts.fixtures';
import { MultipleLineChart } from './MultipleLineChart';

const meta = {
  component: MultipleLineChart,
  decorators: [onCard],
  args: {
    data: dailyBalances,
    height: 250,
    xDataKey: 'date',
    yDataKeys: ['balance', 'forecast'],
    lineOptions: [
      { lineColor: '#12B76A', legendName: 'Balance', hasArea: true },
      { lineColor: '#6172F3', legendName: 'Forecast', isDashed: true },
    ],
    formatXAxis: isoDateToMonthAbbreviationAndDay,
    formatYAxis: formatCurrencyThousandsDecimal,
    showLegend: true,
    animationEnabled: false,
  },
} satisfies Meta<typeof MultipleLineChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const DuplicateYAxisLabels: Story = { args: { data: narrowBalances } };

/**
 * Taking the balance from 6500 turns a larger one negative: 7000 becomes -500.
 */
export const Overdrawn: Story = {
  args: { data: dailyBalances.map((row) => ({ ...row, balance: 6500 - row.balance })), xAxisTickIndices: [0, 44, 89] },
};

/**
 * A lone row makes the chart centre its category and show a symbol in place of a line.
 */
export const OnePoint: Story = { args: { data: dailyBalances.slice(0, 1) } };

export const Empty: Story = { args: { data: [] } };
