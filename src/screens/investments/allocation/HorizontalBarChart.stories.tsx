/*
 * Storybook stories that show the bar chart with five bars, with one, with eight and while
 * loading. The args in meta are the defaults, which a story keeps or overrides with its own.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { HorizontalBarChart, type HorizontalBar } from './HorizontalBarChart';

const bar = (color: string, percent: number, label: string, rightLabel: string): HorizontalBar => ({
  color,
  percent,
  label,
  rightLabel,
});

/**
 * The full-width bar to which the others are scaled: $74,300 of $120,500 is about 0.62, the
 * percent of the second default bar.
 */
const US_STOCKS = bar('#3D7EFF', 1, 'US Stocks', '$120,500');

const meta = {
  component: HorizontalBarChart,
  decorators: [inView('h-full p-md')],
  parameters: { layout: 'fullscreen' },
  argTypes: { isLoading: { control: 'boolean' } },
  args: {
    isLoading: false,
    data: [
      US_STOCKS,
      bar('#34C759', 0.62, 'International Stocks', '$74,300'),
      bar('#FF9500', 0.38, 'Bonds', '$45,200'),
      bar('#AF52DE', 0.15, 'Real Estate', '$18,000'),
      bar('#FF3B30', 0.05, 'Cash', '$6,100'),
    ],
  },
} satisfies Meta<typeof HorizontalBarChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const SingleBar: Story = { args: { data: [US_STOCKS] } };

/**
 * Eight bars at the minimum height need 8 × 32 + 7 × 6 = 298 points, so in less room than that
 * they scroll.
 */
export const ManyBars: Story = {
  args: {
    data: [
      US_STOCKS,
      bar('#34C759', 0.82, 'International Stocks', '$98,300'),
      bar('#FF9500', 0.71, 'Emerging Markets', '$85,200'),
      bar('#AF52DE', 0.58, 'Bonds', '$70,000'),
      bar('#FF2D55', 0.44, 'Real Estate', '$52,800'),
      bar('#5AC8FA', 0.33, 'Commodities', '$39,600'),
      bar('#FFCC00', 0.21, 'Crypto', '$25,100'),
      bar('#8E8E93', 0.08, 'Cash', '$9,600'),
    ],
  },
};

/**
 * The data of meta is still passed, but the chart returns its spinner before reading it.
 */
export const Loading: Story = { args: { isLoading: true } };
