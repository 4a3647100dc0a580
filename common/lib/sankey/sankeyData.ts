import type { CategoryGroupType } from '@common/generated/graphql';
import type { BusinessEntitySankeyNodeType } from './businessEntityNodes';

/** The node where all income meets. */
export const INCOME_NODE_ID = 'income';
export const SAVINGS_NODE_ID = 'savings';
/** The part of the spending that exceeds the income, and came from savings or credit. */
export const SHORTFALL_NODE_ID = 'shortfall';

export const NodeType = { Category: 'category', CategoryGroup: 'categoryGroup', Generic: 'generic' } as const;
export type NodeType = (typeof NodeType)[keyof typeof NodeType];

export type SankeyNodeData = {
  id: string;
  label: string;
  value: number;
  type: NodeType;
  categoryGroupType?: CategoryGroupType;
  /** A node that brings a colour keeps it. */
  color?: string;
  /** Replaces the sum of the node's links as its size. */
  fixedValue?: number;
  isClickable?: boolean;
  categoryId?: string;
  categoryGroupId?: string;
  businessEntityNodeType?: BusinessEntitySankeyNodeType;
  businessEntityId?: string | null;
  /** Signed; for a business, what it made or lost. */
  rawValue?: number;
  isLossMaking?: boolean;
};

/** `source` and `target` are node ids. */
export type SankeyLinkData = { source: string; target: string; value: number };

/** The number of nodes on the longest chain of links; 0 for links that run in a circle. */
export function countSankeyColumns(links: readonly SankeyLinkData[]): number {
  let column = new Set(links.map(({ source }) => source));
  let count = 0;
  while (column.size > 0) {
    if (count > links.length) return 0;
    const sources = column;
    column = new Set(links.filter(({ source }) => sources.has(source)).map(({ target }) => target));
    count++;
  }
  return count;
}
