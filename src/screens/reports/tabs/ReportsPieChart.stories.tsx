/*
 * Shows the pie chart with made-up groups: spending, income, one category, many, a refund, and the
 * loading and empty states. `makeGroupDetail` builds each group, and a decorator turns the args
 * `isPreview` and `hideAmounts` into the chart's context, so that both can be switched as if they
 * were props.
 */
import type { Decorator, Meta, StoryObj } from '@storybook/react-native';
import { range } from 'es-toolkit';
import { fn } from 'storybook/test';
import { ChartContext } from '@/components/charts/ChartContext';
import { onCard } from '@/catalogue/onCard';
import { TOGGLE } from '@/catalogue/specimens';
import { CategoryGroupType } from '@common/generated/graphql';
import type { ReportsGroupDetail } from './adaptReportsData';
import { makeRow } from './reports.fixtures';
import { ReportsPieChart } from './ReportsPieChart';

const { EXPENSE, INCOME } = CategoryGroupType;

/**
 * The name doubles as the category's id, so names must differ within a story, and "Shopping" can
 * serve as `selectedId`. The chart itself reads only `entities` and `total`.
 */
function makeGroupDetail(name: string, total: number, type: CategoryGroupType = EXPENSE): ReportsGroupDetail {
  const category = { id: name, name, icon: '🛒', group: { id: 'group-1', type } };
  const original = makeRow({ category }, { sum: -total, sumExpense: -total, count: 1 });
  return { entities: { category }, categoryGroupType: type, original, summary: original.summary, total };
}

/**
 * Adds up to 3,000, which gives round shares: 40%, 25%, 15%, 10% and 10%.
 */
const SPENDING = [
  makeGroupDetail('Food & Dining', 1200),
  makeGroupDetail('Shopping', 750),
  makeGroupDetail('Transportation', 450),
  makeGroupDetail('Entertainment', 300),
  makeGroupDetail('Utilities', 300),
];
const EARNINGS = [
  makeGroupDetail('Salary', 5000, INCOME),
  makeGroupDetail('Freelance', 1500, INCOME),
  makeGroupDetail('Investments', 650, INCOME),
];
/**
 * Runs from 500 down to 220, already the largest first. Eleven keep their own slice, down to 300;
 * the last four, 280, 260, 240 and 220, join into one of 1,000.
 */
const FIFTEEN = range(15).map((index) => makeGroupDetail(`Category ${index + 1}`, 500 - 20 * index));

type ContextArgs = { isPreview?: boolean; hideAmounts?: boolean };

const withChartContext: Decorator = (Story, { args }) => {
  // Both default to false, since the chart's own args name neither.
  const { isPreview = false, hideAmounts = false } = args as ContextArgs;
  return (
    <ChartContext value={{ isPreview, hideAmounts }}>
      <Story />
    </ChartContext>
  );
};

const meta = {
  component: ReportsPieChart,
  decorators: [withChartContext, onCard],
  args: {
    groups: SPENDING,
    onPressSlice: fn(),
    shareCardTitle: 'Spending',
    shareCardSubtitle: 'Apr 1 - Apr 30, 2026',
    shareDefaultTitle: 'Spending',
  },
  argTypes: { isPreview: TOGGLE, hideAmounts: TOGGLE },
} satisfies Meta<React.ComponentProps<typeof ReportsPieChart> & ContextArgs>;
export default meta;

type Story = StoryObj<React.ComponentProps<typeof ReportsPieChart> & ContextArgs>;

export const Spending: Story = {};
export const Income: Story = { args: { groups: EARNINGS } };
export const SliceSelected: Story = { args: { selectedId: 'Shopping' } };
export const SingleCategory: Story = { args: { groups: [makeGroupDetail('Food & Dining', 3000)] } };
/** The largest eleven, and the rest as one. A refund has no slice. */
export const ManyCategories: Story = { args: { groups: FIFTEEN } };
/**
 * The total falls to 2,920, but the shares are still taken from the 3,000 spent. The refund comes
 * last in the legend, as its amount is the smallest.
 */
export const WithRefund: Story = { args: { groups: [...SPENDING, makeGroupDetail('Returns', -80)] } };
/**
 * Has no groups, like `Empty`; the flag alone tells them apart.
 */
export const Loading: Story = { args: { groups: [], isLoading: true } };
export const Empty: Story = { args: { groups: [] } };
export const HideAmounts: Story = { args: { hideAmounts: true } };
export const IncomeHideAmounts: Story = { args: { groups: EARNINGS, hideAmounts: true } };
export const Preview: Story = { args: { isPreview: true } };
export const PreviewManyCategories: Story = { args: { groups: FIFTEEN, isPreview: true } };
/**
 * Shares stay in the legend; only the amounts and the total in the ring go.
 */
export const PreviewHideAmounts: Story = { args: { isPreview: true, hideAmounts: true } };
