/*
 * Shows the tooltip box in the catalogue with fixed sample rows. The rows are children, so each
 * story has its own `render`, which passes the args on to the box and writes the rows inside it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { ChartTooltip, ChartTooltipDataRow } from './ChartTooltip';

/**
 * The title here is the default for each story; `items-start` is there to keep the box from
 * stretching across the view.
 */
const meta = {
  component: ChartTooltip,
  decorators: [inView('items-start p-md')],
  args: { title: 'January 2026' },
} satisfies Meta<typeof ChartTooltip>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {
  render: (args) => (
    <ChartTooltip {...args}>
      <ChartTooltipDataRow name="Groceries" color="#12B76A" value="$312.40" />
      <ChartTooltipDataRow name="Dining" color="#F97066" value="$184.10" />
      <ChartTooltipDataRow name="Entertainment" color="#6172F3" value="$58.00" />
    </ChartTooltip>
  ),
};

/**
 * The explicit `undefined` overrides the shared title, so the box starts straight with its rows.
 */
export const NoTitle: Story = {
  args: { title: undefined },
  render: (args) => (
    <ChartTooltip {...args}>
      <ChartTooltipDataRow name="Net income" color="#12B76A" value="$4,218.00" />
      <ChartTooltipDataRow name="Net spend" color="#F97066" value="$2,109.60" />
    </ChartTooltip>
  ),
};

/**
 * Both rows share one colour, which leaves the dash as the only difference between their markers.
 */
export const DashedRow: Story = {
  render: (args) => (
    <ChartTooltip {...args}>
      <ChartTooltipDataRow name="Actual" color="#36BFFA" value="$1,200.00" />
      <ChartTooltipDataRow name="Budget" color="#36BFFA" value="$1,500.00" isDashed />
    </ChartTooltip>
  ),
};
