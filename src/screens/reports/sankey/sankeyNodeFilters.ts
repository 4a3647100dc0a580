import { isBusinessEntityNode } from '@/components/charts/sankey/graph';
import { NodeType, type SankeyNodeData } from '@common/lib/sankey/sankeyData';
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';

/** What a press on a node narrows the report to. The income and the savings are everybody's, and narrow nothing. */
export function getSankeyNodeFilters(node: SankeyNodeData): QuickViewFilters | undefined {
  const { businessEntityNodeType, businessEntityId, categoryGroupId, categoryId } = node;
  const owner: QuickViewFilters = businessEntityNodeType
    ? {
        businessEntitySet: {
          businessEntityIds: businessEntityId ? [businessEntityId] : [],
          includeUnassigned: !businessEntityId,
        },
      }
    : {};

  if (isBusinessEntityNode(node)) return owner;
  if (node.type === NodeType.Category && categoryId) return { categories: [categoryId], ...owner };
  if (node.type === NodeType.CategoryGroup && categoryGroupId) return { categoryGroups: [categoryGroupId], ...owner };
  return undefined;
}
