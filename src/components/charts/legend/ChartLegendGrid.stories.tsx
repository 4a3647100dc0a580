import type { Meta, StoryObj } from '@storybook/react-native';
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
