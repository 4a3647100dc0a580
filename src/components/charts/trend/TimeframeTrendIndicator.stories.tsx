/*
 * Shows the trend row with fixed amounts and then wired to a chart. In the wired story a drag on
 * the line calls the row's imperative handle, and letting go returns it to its props, so the chart
 * itself isn't rendered again during the drag.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useRef } from 'react';
import { onCard } from '@/catalogue/onCard';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { dailyBalances } from '../charts.fixtures';
import { EChart, type EChartOption } from '../EChart';
import { TimeframeTrendIndicator, type TimeframeTrendIndicatorHandle } from './TimeframeTrendIndicator';

/**
 * From 12,000 to 12,840 is a rise of 840, and 840 / 12,000 reads as 7.00%.
 */
const meta = {
  component: TimeframeTrendIndicator,
  decorators: [onCard],
  args: { startAmount: 12_000, endAmount: 12_840, timeframeDisplay: '1 month', isAsset: true },
} satisfies Meta<typeof TimeframeTrendIndicator>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The same rise takes the danger colour, as growth counts against a debt.
 */
export const GrowingDebt: Story = { args: { isAsset: false } };

/**
 * A change of zero leaves no arrow and no percentage, and the amount turns to the secondary
 * colour.
 */
export const Unchanged: Story = { args: { endAmount: 12_000 } };

/**
 * The dot takes the arrow's place and the custom title the amount's; the percentage still follows
 * in brackets.
 */
export const WithDot: Story = { args: { showDot: true, dotColor: '#6172F3', customTitle: 'Your portfolio' } };

const BALANCES = dailyBalances.map(({ balance }) => balance);
/**
 * `scale` frees the value axis from having to include zero, so small moves stay visible.
 * `boundaryGap: false` runs the line from edge to edge.
 */
const LINE: EChartOption = {
  grid: { top: 16, right: 0, bottom: 0, left: 0 },
  xAxis: { type: 'category', show: false, boundaryGap: false },
  yAxis: { type: 'value', show: false, scale: true },
  series: { type: 'line', data: BALANCES, color: '#12B76A', showSymbol: false },
};

function ScrubbedChart() {
  const trend = useRef<TimeframeTrendIndicatorHandle>(null);
  return (
    <>
      <TimeframeTrendIndicator
        ref={trend}
        startAmount={BALANCES[0]}
        endAmount={BALANCES.at(-1)}
        timeframeDisplay="3 months"
      />
      <EChart
        option={LINE}
        height={160}
        scrubbing={{
          // Indices start at 0, so the first point reads "Day 1". An index with no balance counts
          // as an amount of 0.
          onScrub: (index) => trend.current?.setEndAmount(BALANCES[index] ?? 0, `Day ${index + 1}`),
          describePoint: (index) => `Day ${index + 1}, ${formatCurrency(BALANCES[index])}`,
          onScrubEnd: () => trend.current?.reset(),
        }}
      />
    </>
  );
}

export const FollowingADrag: Story = { render: () => <ScrubbedChart /> };
