/*
 * Shows the legend on a card with its three kinds of entry: a solid swatch, a dashed one and a
 * name alone.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { ChartLegend } from './ChartLegend';

export default { component: ChartLegend, decorators: [onCard] } satisfies Meta<typeof ChartLegend>;

export const Default: StoryObj<typeof ChartLegend> = {
  args: {
    items: [
      { name: 'Balance', color: '#12B76A' },
      { name: 'Forecast', color: '#6172F3', isDashed: true },
      { name: 'Before tax', showOnlyText: true },
    ],
  },
};
