/*
 * Runs three businesses and a household through the adapter, then checks the order in which the
 * layout sorts the nodes and when it asks for spacing across columns. The helper passes one
 * grouping to both adapter and layout, so the two always agree.
 */
import { adaptBusinessEntitySankeyData, type BusinessEntityBreakdown } from '@common/lib/sankey/businessEntitySankey';
import type { SankeyGroupMode } from '@common/lib/sankey/cashFlowSankey';
import { CategoryGroupType } from '@common/generated/graphql';
import { createBusinessEntityLayout } from './businessEntityLayout';

/**
 * Expenses go in as negative amounts, and the id doubles as the name.
 */
const spend = (id: string, groupId: string, amount: number): BusinessEntityBreakdown => ({
  category: { id, name: id, group: { id: groupId, name: groupId, type: CategoryGroupType.EXPENSE } },
  amount,
});

function layOut(groupMode: SankeyGroupMode) {
  const summarize = (id: string | null, sumIncome: number, sumExpense: number) => ({
    businessEntity: id ? { id, name: id } : null,
    summary: { sumIncome, sumExpense, savings: sumIncome + sumExpense },
  });
  // The null key holds the household's own spending: 90 + 80 + 20 = 190, which matches the -190 of
  // its summary.
  const { nodes } = adaptBusinessEntitySankeyData(
    new Map([[null, [spend('tea', 'food', -90), spend('rent', 'home', -80), spend('paint', 'home', -20)]]]),
    [summarize('small', 400, 0), summarize('large', 900, 0), summarize('losing', 10, -50), summarize(null, 0, -190)],
    { green: '', red: '', blue: '' },
    groupMode,
  );
  return { nodes, layout: createBusinessEntityLayout(nodes, groupMode) };
}

test('businesses with a loss come first, then the larger ones, then the household', () => {
  const { nodes, layout } = layOut('category');
  const ids = nodes.toSorted(layout.nodeSort).map(({ id }) => id);
  expect(ids).toEqual([
    'entity_losing',
    'entity_large',
    'entity_small',
    'savings',
    'household_income',
    // Their group is larger than that of the tea.
    'household_expense_rent',
    'household_expense_paint',
    'household_expense_tea',
  ]);
  // The losing business is 0, the large one 1 and the small one 2. A key that is no business gets
  // the number of businesses, 3, and so comes last.
  expect(['entity_losing', 'entity_small', 'household'].map(layout.getNodeGroupSortKey)).toEqual([0, 2, 3]);
});

test('only the diagram of groups and categories keeps its stacks level', () => {
  expect(layOut('both').layout.applyCrossColumnSpacing).toBe(true);
  expect(layOut('group').layout.applyCrossColumnSpacing).toBe(false);
});
