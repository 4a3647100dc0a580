/*
 * Draws two option records with the chart component: a doughnut, and stepped lines with a filled
 * area and marks at a target. Each story passes a function from theme to option, and `ThemedChart`
 * calls it with the current theme, so the colours follow the theme.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useMemo } from 'react';
import { onCard } from '@/catalogue/onCard';
import { formatCurrencyThousandsDecimal } from '@/lib/privacy/formatCurrency';
import { rgba } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';
import { sizes } from '@/theme/typography';
import { useTheme } from '@/theme/useTheme';
import { BARE_CATEGORY_AXIS, getAxisLabelStyle, getValueAxis, getValueTicks } from './axes';
import { EChart, type EChartOption } from './EChart';

/**
 * The engine works out the shares from the raw amounts: the mortgage is 212,000 of 259,500, about
 * 82% of the ring.
 */
const getDoughnut = ({ variables: { color } }: Theme): EChartOption => ({
  animation: false,
  series: {
    type: 'pie',
    radius: ['70%', '100%'],
    padAngle: 2,
    label: { show: false },
    itemStyle: { borderRadius: 12 },
    data: [
      { name: 'Mortgage', value: 212_000, itemStyle: { color: color.chart.fill.blue } },
      { name: 'Car loan', value: 38_000, itemStyle: { color: color.chart.fill.orange } },
      { name: 'Credit card', value: 9500, itemStyle: { color: color.chart.fill.purple } },
    ],
  },
});

/**
 * One amount for each month on the axis, matched by position, so these arrays and the month names
 * must stay equally long.
 */
const SAVED = [400, 900, 1400, 1750, 2300, 2900];
const SPENT = [0, 0, 250, 250, 600, 600];
/**
 * Higher than any amount in the series, so the axis is built from this and not from the data. A
 * quarter of 3,500 is 875, which is widened to steps of 1,000, and the axis ends at 4,000.
 */
const TARGET = 3500;

function getTimeline(theme: Theme): EChartOption {
  const { chart, content } = theme.variables.color;
  // Each line holds its value until the next month and then jumps. `as const` keeps the literal
  // types, which the option type needs after the spread.
  const step = { type: 'line', step: 'end', symbol: 'none' } as const;
  return {
    animation: false,
    grid: { top: 20, right: 24, bottom: 56, left: 48 },
    legend: {
      bottom: 0,
      icon: 'circle',
      itemWidth: 8,
      textStyle: { color: content.secondary, fontSize: sizes.xsmall },
    },
    tooltip: { trigger: 'axis' },
    xAxis: {
      ...BARE_CATEGORY_AXIS,
      boundaryGap: false,
      data: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun'],
      axisLabel: getAxisLabelStyle(theme),
    },
    yAxis: getValueAxis(
      theme,
      getValueTicks([0, TARGET], formatCurrencyThousandsDecimal),
      formatCurrencyThousandsDecimal,
    ),
    series: [
      {
        ...step,
        name: 'Savings',
        data: SAVED,
        color: chart.incomeActive,
        areaStyle: { color: rgba(chart.income, 0.25) },
        markLine: { symbol: 'none', label: { show: false }, data: [{ yAxis: TARGET }] },
        markPoint: { symbol: 'circle', symbolSize: 14, data: [{ name: 'Target', coord: ['Jun', TARGET] }] },
      },
      { ...step, name: 'Spending', data: SPENT, color: content.primary },
    ],
  };
}

/**
 * `getOption` must keep its identity between renders. A function written inline would give a new
 * option each time, and the chart would be drawn afresh.
 */
function ThemedChart({ getOption }: { getOption: (theme: Theme) => EChartOption }) {
  const theme = useTheme();
  return <EChart option={useMemo(() => getOption(theme), [getOption, theme])} height={260} />;
}

const meta = { component: ThemedChart, decorators: [onCard] } satisfies Meta<typeof ThemedChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Doughnut: Story = { args: { getOption: getDoughnut } };

export const LinesWithMarks: Story = { args: { getOption: getTimeline } };
