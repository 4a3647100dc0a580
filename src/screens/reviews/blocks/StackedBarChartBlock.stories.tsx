/*
 * Catalogue stories for the stacked bars, with made-up records in the shape that the server sends.
 * Each record goes through `toStackedBars` and then straight to the chart, so a change in that
 * conversion shows here too.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { sum } from 'es-toolkit';
import { inColumn } from '@/catalogue/specimens';
import { withModalContext } from '@/catalogue/withModalContext';
import { StackedBarEChart } from '@/components/charts/bars/StackedBarEChart';
import { parseISODate, toISODate } from '@common/lib/dates';
import { StackedBarChartBlock, toStackedBars } from './StackedBarChartBlock';

/**
 * Counts back from a fixed month, so the stories look the same on any day: 2 gives January 2026.
 */
const monthBefore = (months: number) => toISODate(parseISODate('2026-03-01').minus({ months }));

const makeDataPoint = (x: string, groups: number[]) => ({ x, total: sum(groups), groups, links: null });

/**
 * Runs from the oldest month to the newest. The remainders make the groups rise and fall out of
 * step: index 4 gives 300, 230 and 130, with a total of 660.
 */
const generateMonthlyData = () =>
  [0, 1, 2, 3, 4, 5].map((index) =>
    makeDataPoint(monthBefore(5 - index), [300 + (index % 4) * 25, 150 + (index % 5) * 20, 100 + (index % 3) * 30]),
  );

/**
 * Takes `null` as a total as well, by which a story can draw bars without a total series.
 */
const toBlock = (
  data: (Omit<ReturnType<typeof makeDataPoint>, 'total'> & { total: number | null })[],
  groupColors: string[],
) => ({
  __typename: 'StackedBarChartBlock' as const,
  link: null,
  data,
  groupColors,
});

const meta = {
  component: StackedBarChartBlock,
  decorators: [inColumn(), withModalContext],
  args: { index: 0, data: toBlock(generateMonthlyData(), ['#12B76A', '#F97066', '#6172F3']) },
  // Without the block's own measuring and its entrance.
  render: ({ data }) => <StackedBarEChart {...toStackedBars(data)} height={320} />,
} satisfies Meta<typeof StackedBarChartBlock>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/** Values so close together that rounded labels could repeat. */
export const DuplicateYAxisLabels: Story = {
  args: {
    data: toBlock(
      [1010, 1075, 1130, 1170, 1215, 1240].map((value, index) => ({
        ...makeDataPoint(monthBefore(5 - index), [value]),
        total: null,
      })),
      ['#12B76A'],
    ),
  },
};
