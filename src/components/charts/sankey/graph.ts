import { groupBy, sortBy } from 'es-toolkit';
import { BusinessEntitySankeyNodeType } from '@common/lib/sankey/businessEntityNodes';
import type { SankeyNodeData } from '@common/lib/sankey/sankeyData';

/** A node in its place, in points of the whole diagram. */
export type SankeyNode = SankeyNodeData & {
  /** The number of links on the longest chain that leads here. */
  depth: number;
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  /** The node's share, as a fraction of 1. */
  percent?: number;
  /** The links that leave the node. */
  sourceLinks: SankeyLink[];
  /** The links that reach it. */
  targetLinks: SankeyLink[];
};

/** `y0` and `y1` are the band's middle at its source and at its target. */
export type SankeyLink = {
  source: SankeyNode;
  target: SankeyNode;
  value: number;
  width: number;
  y0: number;
  y1: number;
};

export type SankeyGraph = { nodes: SankeyNode[]; links: SankeyLink[] };

export type ViewBox = { x: number; y: number; width: number; height: number };

/** Keeps the nodes of one owner together within a column. */
export type NodeGrouping = {
  getNodeGroup: (node: SankeyNode) => string;
  getNodeGroupSortKey: (groupKey: string) => number;
  groupPadding: number;
  /** A group starts at the same height in every column. */
  applyCrossColumnSpacing: boolean;
};

export type BusinessEntityLayout = NodeGrouping & {
  nodeSort: (a: SankeyNodeData, b: SankeyNodeData) => number;
};

export const getCenterX = ({ x0, x1 }: SankeyNode) => (x0 + x1) / 2;
export const getCenterY = ({ y0, y1 }: SankeyNode) => (y0 + y1) / 2;

/** Nodes of the left half have their texts on the right, and the other way round. */
export const isLeftSide = (node: SankeyNode, diagramWidth: number) => getCenterX(node) < diagramWidth / 2;

export const isBusinessEntityNode = (node: SankeyNodeData) =>
  node.businessEntityNodeType === BusinessEntitySankeyNodeType.BusinessEntity;

/** From left to right, each from top to bottom. */
export function getColumns(nodes: readonly SankeyNode[]): SankeyNode[][] {
  const columns = Object.values(groupBy(nodes, ({ x0 }) => x0));
  return sortBy(columns, [([first]) => first?.x0]).map((column) => sortBy(column, ['y0']));
}
