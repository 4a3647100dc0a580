import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { selectOf } from '@/catalogue/specimens';
import { ChartContext } from '@/components/charts/ChartContext';
import { Timeframe } from '@common/generated/graphql';
import { EIGHTEEN_MONTHS, LOSING_MONTHS, SIX_MONTHS } from './cashFlow.fixtures';
import { CashFlowBarChart } from './CashFlowBarChart';

const meta = {
  component: CashFlowBarChart,
  decorators: [onCard],
  args: {
    data: SIX_MONTHS,
    timeframe: Timeframe.MONTH,
    onChangeActiveDate: fn(),
    shareCardTitle: 'Cash flow',
    shareCardSubtitle: 'Jan 1, 2026 – Jun 30, 2026',
    shareDefaultTitle: 'Cash flow',
  },
  argTypes: { timeframe: selectOf(Object.values(Timeframe)) },
} satisfies Meta<typeof CashFlowBarChart>;
export default meta;

type Story = StoryObj<typeof meta>;

const inPreview = (hideAmounts = false): Story['render'] =>
  function Preview(args) {
    return (
      <ChartContext value={{ isPreview: true, hideAmounts }}>
        <CashFlowBarChart {...args} />
      </ChartContext>
    );
  };

export const Default: Story = {};
export const Loading: Story = { args: { isLoading: true } };
export const ActiveDate: Story = { args: { activeDate: '2026-05-01' } };
export const Preview: Story = { render: inPreview() };
export const PreviewHideAmounts: Story = { render: inPreview(true) };
export const PreviewNegativeNet: Story = { args: { data: LOSING_MONTHS }, render: inPreview() };
export const PreviewManyMonths: Story = { args: { data: EIGHTEEN_MONTHS }, render: inPreview() };
