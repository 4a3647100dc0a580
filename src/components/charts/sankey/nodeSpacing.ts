import { groupBy, sortBy, sumBy } from 'es-toolkit';
import { getCenterY, getColumns, isBusinessEntityNode, type NodeGrouping, type SankeyNode } from './graph';

const NODE_GAP = 8;
/** How far a node's two lines of text reach from its middle, so that neighbouring centres stand 40 points apart. */
const TEXT_REACH = 20;
const BUSINESS_TEXT_REACH = 46;

const getTextReachBelow = (node: SankeyNode) => (isBusinessEntityNode(node) ? BUSINESS_TEXT_REACH : TEXT_REACH);

/** Where a node ends, with its texts. */
export const getNodeBottom = (node: SankeyNode) => Math.max(node.y1, getCenterY(node) + getTextReachBelow(node));

/** Puts a node at `top`, or as far below it as its texts and the node above it need. */
function place(node: SankeyNode, top: number, above: SankeyNode | undefined, padding = 0) {
  const height = node.y1 - node.y0;
  const textTop = above ? getCenterY(above) + getTextReachBelow(above) + padding : 0;
  node.y0 = Math.max(top, above ? above.y1 + NODE_GAP + padding : 0, textTop + TEXT_REACH - height / 2);
  node.y1 = node.y0 + height;
}

function stackByGroup(columns: SankeyNode[][], grouping: NodeGrouping) {
  const { getNodeGroup, getNodeGroupSortKey, groupPadding, applyCrossColumnSpacing } = grouping;
  const groups = Object.entries(groupBy(columns.flat(), getNodeGroup));
  const lowestByColumn = new Map<number, SankeyNode>();

  for (const [key, members] of sortBy(groups, [([groupKey]) => getNodeGroupSortKey(groupKey)])) {
    const bottoms = [...lowestByColumn.values()].map((node) => getNodeBottom(node) + NODE_GAP + groupPadding);
    const top = applyCrossColumnSpacing ? Math.max(0, ...bottoms) : 0;
    for (const node of members) {
      const above = lowestByColumn.get(node.x0);
      place(node, top, above, above && getNodeGroup(above) !== key ? groupPadding : 0);
      lowestByColumn.set(node.x0, node);
    }
  }
}

/** Moves the nodes of each column apart until their texts have room. The diagram grows downwards. */
export function computeNodeSpacing(nodes: readonly SankeyNode[], grouping?: NodeGrouping) {
  const columns = getColumns(nodes);
  if (grouping) return stackByGroup(columns, grouping);
  for (const column of columns) column.forEach((node, index) => place(node, node.y0, column[index - 1]));
}

/** Orders the bands at each node by the height of their other end, so that they do not cross there. */
export function resortLinksAfterNodeSpacing(nodes: readonly SankeyNode[]) {
  for (const { sourceLinks, targetLinks } of nodes) {
    sourceLinks.sort((a, b) => a.target.y0 - b.target.y0);
    targetLinks.sort((a, b) => a.source.y0 - b.source.y0);
  }
}

/** Gives each node its share of all the money that flows through its group, which is the group's fullest column. */
export function computeNodePercentages(
  nodes: readonly SankeyNode[],
  getGroupKey: (node: SankeyNode) => string = () => '',
) {
  for (const group of Object.values(groupBy(nodes, getGroupKey))) {
    const whole = Math.max(...getColumns(group).map((column) => sumBy(column, ({ value }) => value)));
    for (const node of group) node.percent = whole > 0 ? node.value / whole : 0;
  }
}
