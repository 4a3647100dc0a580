import { groupBy } from 'es-toolkit';
import type { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '../guards';
import { sumCurrencyAmounts } from '../money';
import { createSankeyBuilder } from './sankeyBuilder';
import { INCOME_NODE_ID, NodeType, SAVINGS_NODE_ID, SHORTFALL_NODE_ID, type SankeyNodeData } from './sankeyData';

/** The levels to show; with "both", categories stand inside their groups. */
export type SankeyGroupMode = 'both' | 'group' | 'category';

export type CashFlowSankeyRow = {
  category?: Maybe<{ id: string; name: string; icon?: Maybe<string>; group: { id: string; type: CategoryGroupType } }>;
  categoryGroup?: Maybe<{ id: string; name: string; type: CategoryGroupType }>;
  /** Signed: money out is negative. */
  amount: number;
};

export const labelWithIcon = ({ icon, name }: { icon?: Maybe<string>; name: string }) =>
  icon ? `${icon} ${name}` : name;

/** The category and its group, as far as the mode shows them. */
function getNodes({ category, categoryGroup }: CashFlowSankeyRow, groupMode: SankeyGroupMode, amount: number) {
  const value = Math.abs(amount);
  const nodes: SankeyNodeData[] = [];
  if (category && groupMode !== 'group') {
    nodes.push({
      id: category.id,
      label: labelWithIcon(category),
      value,
      type: NodeType.Category,
      categoryGroupType: category.group.type,
      categoryId: category.id,
      categoryGroupId: category.group.id,
    });
  }
  if (categoryGroup && groupMode !== 'category') {
    nodes.push({
      id: `${categoryGroup.id}_${amount > 0 ? 'INFLOW' : 'OUTFLOW'}`,
      label: categoryGroup.name,
      value,
      type: NodeType.CategoryGroup,
      categoryGroupType: categoryGroup.type,
      categoryGroupId: categoryGroup.id,
    });
  }
  return nodes;
}

/**
 * The flow from all that brought money, through the income, to all that cost some and to what is left. Where refunds
 * exceed the spending they count as brought in, and the other way round, so that no band is negative. Spending beyond
 * the income comes from savings or credit, unless the rows are filtered: a card alone has no income.
 */
export function buildCashFlowSankey({
  rows,
  summary: { savings },
  groupMode,
  isFiltered = false,
}: {
  rows: readonly CashFlowSankeyRow[];
  summary: { savings: number };
  groupMode: SankeyGroupMode;
  isFiltered?: boolean;
}) {
  const { addNode, addFlow, build } = createSankeyBuilder();
  const getKey = ({ category, categoryGroup }: CashFlowSankeyRow) =>
    groupMode === 'group' ? categoryGroup?.id : category?.id;

  for (const [first, ...others] of Object.values(groupBy(rows, (row) => getKey(row) ?? ''))) {
    if (!first || !getKey(first)) continue;
    const amount = sumCurrencyAmounts([first, ...others].map((row) => row.amount));
    if (amount === 0) continue;
    const nodes = getNodes(first, groupMode, amount);
    nodes.forEach(addNode);
    const path = [...nodes.map(({ id }) => id), INCOME_NODE_ID];
    addFlow(amount > 0 ? path : path.toReversed(), Math.abs(amount));
  }
  const flow = build();
  if (flow.nodes.length === 0) return flow;

  const sumLinks = (end: 'source' | 'target') =>
    sumCurrencyAmounts(flow.links.map((link) => (link[end] === INCOME_NODE_ID ? link.value : 0)));
  const value = Math.max(sumLinks('target'), sumLinks('source'));
  addNode({ id: INCOME_NODE_ID, label: 'Income', value, type: NodeType.Generic });
  if (savings < 0 && !isFiltered) {
    addNode({ id: SHORTFALL_NODE_ID, label: 'Savings or credit', value: -savings, type: NodeType.Generic });
    addFlow([SHORTFALL_NODE_ID, INCOME_NODE_ID], -savings);
  }
  if (savings > 0) {
    addNode({ id: SAVINGS_NODE_ID, label: 'Savings', value: savings, type: NodeType.Generic });
    addFlow([INCOME_NODE_ID, SAVINGS_NODE_ID], savings);
  }
  return build();
}
