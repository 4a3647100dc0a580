/*
 * Shows the Sankey carousel in its states: filled, selected, loading, empty, and split by
 * business. The first four vary one set of shared args. The last builds its own flow from the
 * breakdowns and summaries below, which have to agree with each other by owner id and by amount.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { cashFlowSankey } from '@/components/charts/sankey/sankey.fixtures';
import { useTheme } from '@/theme/useTheme';
import { CategoryGroupType } from '@common/generated/graphql';
import { adaptBusinessEntitySankeyData, type BusinessEntityBreakdown } from '@common/lib/sankey/businessEntitySankey';
import { createBusinessEntityLayout } from './businessEntityLayout';
import { ReportsSankeyCarousel } from './ReportsSankeyCarousel';

/**
 * The sign picks the type, so an amount of 0 would become an expense. The names double as ids, so
 * two categories of one owner need different names.
 */
function makeBreakdown(name: string, icon: string, groupName: string, amount: number): BusinessEntityBreakdown {
  const type = amount > 0 ? CategoryGroupType.INCOME : CategoryGroupType.EXPENSE;
  return { category: { id: name, name, icon, group: { id: groupName, name: groupName, type } }, amount };
}

/**
 * Keyed by the business id, with the household under null. The keys must match the ids in
 * SUMMARIES.
 */
const BREAKDOWNS = new Map([
  [
    'rental',
    [
      makeBreakdown('Rental income', '🏠', 'Revenue', 8070),
      makeBreakdown('Repairs', '🔧', 'Operating', -1245),
      makeBreakdown('Insurance', '☂️', 'Operating', -900),
    ],
  ],
  ['bakery', [makeBreakdown('Sales', '🥐', 'Revenue', 1200), makeBreakdown('Flour', '🌾', 'Operating', -2100)]],
  [
    null,
    [
      makeBreakdown('Paycheck', '💼', 'Income', 5000),
      makeBreakdown('Rent', '🔑', 'Housing', -2400),
      makeBreakdown('Groceries', '🛒', 'Food & Dining', -900),
    ],
  ],
]);
/**
 * The sums follow from the breakdowns above: the rental has 8070 - 1245 - 900 = 5925, the
 * household 5000 - 2400 - 900 = 1700, and the bakery 1200 - 2100 = -900, which gives the story a
 * business that makes a loss.
 */
const SUMMARIES = [
  { businessEntity: null, summary: { sumIncome: 5000, sumExpense: -3300, savings: 1700 } },
  {
    businessEntity: { id: 'rental', name: 'Sunset Property', color: '#3478F6' },
    summary: { sumIncome: 8070, sumExpense: -2145, savings: 5925 },
  },
  {
    businessEntity: { id: 'bakery', name: 'Corner Bakery', color: '#3478F6' },
    summary: { sumIncome: 1200, sumExpense: -2100, savings: -900 },
  },
];

const meta = {
  component: ReportsSankeyCarousel,
  decorators: [onCard],
  args: { ...cashFlowSankey, shareCardTitle: 'Cash Flow', onPressNode: fn() },
} satisfies Meta<typeof ReportsSankeyCarousel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Selected: Story = { args: { selectedNodeId: 'paycheck' } };
/**
 * The nodes and links are still passed, but isLoading switches the layout off.
 */
export const Loading: Story = { args: { isLoading: true } };
export const Empty: Story = { args: { nodes: [], links: [] } };
export const BusinessEntities: Story = {
  render: function BusinessEntities(args) {
    // The colours come from a hook, so the flow is built while rendering and can't stand in the
    // args.
    const { green9: green, red9: red, blue9: blue } = useTheme().color;
    // The same group mode goes to the adapter and to the layout below. The flow is spread after
    // the args, so its nodes and links replace the shared ones.
    const flow = adaptBusinessEntitySankeyData(BREAKDOWNS, SUMMARIES, { green, red, blue }, 'both');
    return (
      <ReportsSankeyCarousel
        {...args}
        {...flow}
        businessEntityLayout={createBusinessEntityLayout(flow.nodes, 'both')}
      />
    );
  },
};
