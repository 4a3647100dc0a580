/*
 * Shows the section of one business in the three group modes, with fixed sample data. The harness
 * supplies what the report would otherwise pass in: the expansion state, a drilldown that does
 * nothing, and no selection.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { noop } from 'es-toolkit';
import { onCard } from '@/catalogue/onCard';
import { CategoryGroupType } from '@common/generated/graphql';
import type { CashFlowGroupMode } from '../saved/viewState';
import { useProfitLossTableExpansion } from './expansion';
import { ProfitLossBusinessEntitySection } from './ProfitLossBusinessEntitySection';
import type { ProfitLossBusinessEntity } from './profitLossData';

const { INCOME, EXPENSE } = CategoryGroupType;

/**
 * The two amounts add up to the gross income below: 8070 + 2000 = 10070.
 */
const incomeBreakdown = [
  { id: 'cat-rent-income', name: 'Rental income', icon: '🏠', amount: 8070, type: INCOME },
  { id: 'cat-fees', name: 'Late fees', icon: '💵', amount: 2000, type: INCOME },
];
/**
 * Expenses are negative: -4535.67 - 1245.49 = -5781.16, which is the expenses total of the
 * business and of its one group.
 */
const expenseBreakdown = [
  { id: 'cat-housing', name: 'Housing', icon: '🏘️', amount: -4535.67, type: EXPENSE },
  { id: 'cat-business', name: 'Business', icon: '💼', amount: -1245.49, type: EXPENSE },
];
/**
 * The totals are written out and not computed, so a changed amount has to be carried through by
 * hand. The net income is 10070 - 5781.16 = 4288.84.
 */
const BUSINESS: ProfitLossBusinessEntity = {
  id: 'biz-1',
  name: 'Sunset Property LLC',
  color: '#5B8DEF',
  grossIncome: 10070,
  netIncome: 4288.84,
  expenses: -5781.16,
  incomeBreakdown,
  incomeGroupedBreakdown: [
    { id: 'grp-revenue', name: 'Revenue', type: INCOME, amount: 10070, categories: incomeBreakdown },
  ],
  expenseBreakdown,
  expenseGroupedBreakdown: [
    { id: 'grp-operating', name: 'Operating', type: EXPENSE, amount: -5781.16, categories: expenseBreakdown },
  ],
};

/**
 * The expansion comes from a hook, so it needs a component around it; with it, the sections can be
 * opened and closed in the story.
 */
function Harness({ groupMode }: { groupMode: CashFlowGroupMode }) {
  return (
    <ProfitLossBusinessEntitySection
      businessEntity={BUSINESS}
      groupMode={groupMode}
      expansion={useProfitLossTableExpansion()}
      onCategoryDrilldown={noop}
      selection={null}
    />
  );
}

export default { component: Harness, decorators: [onCard] } satisfies Meta<typeof Harness>;

type Story = StoryObj<typeof Harness>;

export const ByCategory: Story = { args: { groupMode: 'category' } };
export const ByGroup: Story = { args: { groupMode: 'group' } };
/**
 * The only story that reads the grouped lists, so Revenue and Operating appear here alone.
 */
export const ByCategoryAndGroup: Story = { args: { groupMode: 'both' } };
