/*
 * Shows the large bar row at 62% of its width and with nothing to show.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { HorizontalBarChartBarLarge } from './HorizontalBarChartBarLarge';

const meta = {
  component: HorizontalBarChartBarLarge,
  decorators: [onCard],
  args: { label: 'US Stocks', rightLabel: '$120,500', barPercent: 0.62, barColor: 'rgba(61, 126, 255, 0.3)' },
} satisfies Meta<typeof HorizontalBarChartBarLarge>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * A sliver of the bar stays visible here, because its style has a minimum width of 8.
 */
export const Zero: Story = { args: { barPercent: 0, rightLabel: '$0' } };
