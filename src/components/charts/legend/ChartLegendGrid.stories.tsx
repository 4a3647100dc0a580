/*
 * Shows the legend with amounts as one entry, as a few, with shares and as a long list with a
 * choice made. The base items cover both ways to give an amount, a value with its formatter and
 * finished text, and one that can't be pressed. The other stories derive theirs from these or
 * generate them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { range } from 'es-toolkit';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { ChartLegendGrid } from './ChartLegendGrid';

const meta = {
  component: ChartLegendGrid,
  decorators: [onCard],
  args: {
    onItemPress: fn(),
    items: [
      { name: 'Groceries', color: '#12B76A', value: 1312, formatter: formatCurrencyThousandsDecimal },
      { name: 'Restaurants, bars and coffee shops', color: '#F97066', formattedValue: '$184' },
      { name: 'Everything else', color: '#6172F3', formattedValue: '$58', pressable: false },
    ],
  },
} satisfies Meta<typeof ChartLegendGrid>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const OneItem: Story = { args: { items: meta.args.items.slice(0, 1) } };

/**
 * The shares fit the amounts: 1312 of 1554 is 84.4%. Rounded down to one decimal, they add up to
 * 99.9%.
 */
export const WithShares: Story = {
  args: { items: meta.args.items.map((item, index) => ({ ...item, share: ['84.4%', '11.8%', '3.7%'][index] })) },
};

/** The chosen one is among the first few, wherever it stands in the list of all. */
export const ManyWithOneChosen: Story = {
  args: {
    selectedId: 'Category 9',
    items: range(1, 14).map((rank) => ({
      name: `Category ${rank}`,
      color: '#6172F3',
      value: 1400 - 100 * rank,
      formatter: formatCurrencyThousandsDecimal,
    })),
  },
};
