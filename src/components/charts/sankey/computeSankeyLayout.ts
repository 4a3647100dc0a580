import { sankey, sankeyJustify, sankeyLeft, sankeyRight } from 'd3-sankey';
import { cloneDeep } from 'es-toolkit';
import { getBusinessEntityNodeGroupKey } from '@common/lib/sankey/businessEntityNodes';
import {
  countSankeyColumns,
  INCOME_NODE_ID,
  SAVINGS_NODE_ID,
  SHORTFALL_NODE_ID,
  type SankeyLinkData,
  type SankeyNodeData,
} from '@common/lib/sankey/sankeyData';
import type { BaseTheme } from '@/theme/Theme';
import { getColumns, type BusinessEntityLayout, type SankeyGraph, type SankeyNode } from './graph';
import { assignBusinessEntitySankeyNodeColors, assignNodeColors } from './nodeColors';
import { computeNodePercentages, computeNodeSpacing, resortLinksAfterNodeSpacing } from './nodeSpacing';
import { countFacingSteps } from './pages';

const NODE_WIDTH = 12;

export type SankeyInput = {
  nodes: readonly SankeyNodeData[];
  links: readonly SankeyLinkData[];
  assignColorToCategories?: boolean;
  businessEntityLayout?: BusinessEntityLayout;
};

/** The layout routine throws on an unknown id or a circle, and has no scale for a graph in which nothing flows. */
function canBeLaidOut(nodes: readonly SankeyNodeData[], links: readonly SankeyLinkData[]) {
  const ids = new Set(nodes.map(({ id }) => id));
  return (
    links.every(({ source, target, value }) => ids.has(source) && ids.has(target) && value >= 0) &&
    links.some(({ value }) => value > 0) &&
    countSankeyColumns(links) > 0
  );
}

/** Savings leave a node first, then the larger amounts. */
function rankTarget(target: SankeyNodeData | string | number) {
  if (typeof target !== 'object') return 0;
  return target.id === SAVINGS_NODE_ID ? Number.MAX_VALUE : Math.abs(target.value);
}

/** Widens the gap between the halves, in which the texts of two columns face each other. */
function spreadHalves(nodes: readonly SankeyNode[], totalWidth: number) {
  const columns = getColumns(nodes);
  const steps = countFacingSteps(columns.length);
  const firstOnTheRight = Math.floor(columns.length / 2);
  columns.forEach((column, index) => {
    const step = index < firstOnTheRight ? index : steps - (columns.length - 1 - index);
    for (const node of column) {
      node.x0 = ((totalWidth - NODE_WIDTH) / steps) * step;
      node.x1 = node.x0 + NODE_WIDTH;
    }
  });
}

/** Places, spaces and colours a copy of the graph. Null when the links make no diagram. */
export function computeSankeyLayout({
  nodes,
  links,
  totalWidth,
  diagramHeight,
  theme,
  assignColorToCategories,
  businessEntityLayout,
}: SankeyInput & { totalWidth: number; diagramHeight: number; theme: BaseTheme }): SankeyGraph | null {
  if (!canBeLaidOut(nodes, links)) return null;

  const routine = sankey<SankeyNodeData, object>()
    .nodeId(({ id }) => id)
    .nodeWidth(NODE_WIDTH)
    .nodePadding(0)
    .size([totalWidth, diagramHeight])
    .nodeAlign((node, columnCount) => {
      if (node.id === SHORTFALL_NODE_ID) return sankeyRight(node, columnCount);
      const align = businessEntityLayout || node.id === SAVINGS_NODE_ID ? sankeyLeft : sankeyJustify;
      return align(node, columnCount);
    })
    .linkSort((a, b) => rankTarget(b.target) - rankTarget(a.target));
  if (businessEntityLayout) routine.nodeSort(businessEntityLayout.nodeSort);

  // The routine fills in every field that its own types leave optional.
  const graph = routine(cloneDeep({ nodes: [...nodes], links: [...links] })) as SankeyGraph;

  if (businessEntityLayout) spreadHalves(graph.nodes, totalWidth);
  computeNodeSpacing(graph.nodes, businessEntityLayout);
  if (businessEntityLayout) {
    resortLinksAfterNodeSpacing(graph.nodes);
    assignBusinessEntitySankeyNodeColors(graph.nodes, theme.color);
    computeNodePercentages(graph.nodes, ({ id }) => getBusinessEntityNodeGroupKey(id));
  } else {
    assignNodeColors(graph.nodes, graph.links, theme, assignColorToCategories);
    computeNodePercentages(graph.nodes);
  }
  routine.update(graph);

  const income = graph.nodes.find(({ id }) => id === INCOME_NODE_ID);
  if (income) income.label = '';
  return graph;
}
