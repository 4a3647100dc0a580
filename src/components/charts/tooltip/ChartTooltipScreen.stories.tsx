/*
 * Shows the list of a bar's parts with the second row highlighted and a mock in place of the
 * selection callback.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { ChartTooltipScreen } from './ChartTooltipScreen';

/**
 * The long label shows how a row cuts its title to one line. The last row isn't `pressable`, so it
 * stays static although `onSelectIndex` is given.
 */
const meta = {
  component: ChartTooltipScreen,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: {
    index: 1,
    onSelectIndex: fn(),
    rows: [
      { i: 0, label: 'Groceries', color: '#12B76A', formattedValue: '$312.40', pressable: true },
      {
        i: 1,
        label: 'Restaurants, bars and coffee shops nearby',
        color: '#F97066',
        formattedValue: '$184.10',
        pressable: true,
      },
      { i: 2, label: 'Everything else', color: '#6172F3', formattedValue: '$58.00' },
    ],
  },
} satisfies Meta<typeof ChartTooltipScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
