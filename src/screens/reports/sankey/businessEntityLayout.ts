/*
 * Decides the order of the nodes in the business Sankey and how they are gathered into stacks. The
 * businesses are ranked once, and that position leads the ranks of each node, ahead of savings,
 * group size and the node's own size. The stacks are sorted by the same positions, so nodes and
 * stacks can't disagree. It is all worked out from the nodes given at creation, so changed nodes
 * need a new layout.
 */
import { sortBy } from 'es-toolkit';
import type { BusinessEntityLayout } from '@/components/charts/sankey/graph';
import { isBusinessEntityNode } from '@/components/charts/sankey/graph';
import {
  BusinessEntitySankeyNodeType as Kind,
  getBusinessEntityNodeGroupKey,
} from '@common/lib/sankey/businessEntityNodes';
import type { SankeyGroupMode } from '@common/lib/sankey/cashFlowSankey';
import { NodeType, SAVINGS_NODE_ID, type SankeyNodeData } from '@common/lib/sankey/sankeyData';

const BUSINESS_STACK_GAP = 5;

/** The kinds whose stacks would run into each other if each column were stacked for itself. */
const NEEDS_COMMON_HEIGHT = new Set<Kind | undefined>([
  Kind.HouseholdIncomeCategory,
  Kind.HouseholdExpenseCategory,
  Kind.EntityExpenseCategory,
]);

/** Of one owner's income or expenses. */
const getGroupKey = ({ id, businessEntityNodeType, categoryGroupId }: SankeyNodeData) =>
  [getBusinessEntityNodeGroupKey(id), businessEntityNodeType, categoryGroupId].join(':');

/**
 * Sums by owner, kind and category group. Group nodes are used alone when there are any; otherwise
 * the categories are added up, so rent 80 and paint 20 give their group 100.
 */
function getGroupValues(nodes: readonly SankeyNodeData[]) {
  const [groups, leaves] = [NodeType.CategoryGroup, NodeType.Category].map((type) =>
    nodes.filter((node) => node.type === type),
  );
  const values = new Map<string, number>();
  for (const node of groups?.length ? groups : (leaves ?? [])) {
    const key = getGroupKey(node);
    values.set(key, (values.get(key) ?? 0) + node.value);
  }
  return values;
}

function compareRanks(first: readonly (number | string)[], second: readonly (number | string)[]) {
  for (const [index, rank] of first.entries()) {
    // A missing rank counts as a tie. Both lists come from `getRanks`, so numbers meet numbers and
    // strings meet strings.
    const other = second[index] ?? rank;
    if (rank !== other) return rank < other ? -1 : 1;
  }
  return 0;
}

/** Stacks each business by itself: first those with a loss, then by size, and under them the household. */
export function createBusinessEntityLayout(
  nodes: readonly SankeyNodeData[],
  groupMode: SankeyGroupMode,
): BusinessEntityLayout {
  // `false` sorts before `true`, hence the negation. Businesses of equal value fall back to their
  // label.
  const entities = sortBy(nodes.filter(isBusinessEntityNode), [
    ({ isLossMaking }) => !isLossMaking,
    ({ value }) => -value,
    'label',
  ]);
  const positions = new Map(entities.map(({ id }, index) => [id, index]));
  // Keys that are no business share the position after the last one.
  const getPosition = (groupKey: string) => positions.get(groupKey) ?? positions.size;
  const groupValues = getGroupValues(nodes);

  // Sizes are negated to put the larger first. The group id comes before the node's own value, or
  // the categories of two equally large groups would mix.
  const getRanks = (node: SankeyNodeData) => [
    getPosition(getBusinessEntityNodeGroupKey(node.id)),
    node.id === SAVINGS_NODE_ID ? 0 : 1,
    -(groupValues.get(getGroupKey(node)) ?? node.value),
    node.categoryGroupId ?? '',
    -node.value,
  ];

  return {
    nodeSort: (a, b) => compareRanks(getRanks(a), getRanks(b)),
    getNodeGroup: ({ id }) => getBusinessEntityNodeGroupKey(id),
    getNodeGroupSortKey: getPosition,
    groupPadding: BUSINESS_STACK_GAP,
    applyCrossColumnSpacing:
      groupMode === 'both' &&
      nodes.some(
        ({ businessEntityNodeType, isLossMaking }) => isLossMaking || NEEDS_COMMON_HEIGHT.has(businessEntityNodeType),
      ),
  };
}
