/*
 * Loads receipts in pages of 25 for the given filters and reloads them on the "receipts" signal.
 * The generic paged query learns from two small readers where the rows and the total are.
 */
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import type {
  Common_GetRetailSyncsWithTotalQuery as ReceiptsPage,
  RetailSyncFilterInput,
} from '@common/generated/graphql';
import { RETAIL_SYNCS_WITH_TOTAL_QUERY } from '../documents';

const PAGE_SIZE = 25;

/**
 * A null answer reads as no rows and a total of 0.
 */
const getItems = ({ retailSyncsWithTotal }: ReceiptsPage) => retailSyncsWithTotal?.results ?? [];
const getTotalCount = ({ retailSyncsWithTotal }: ReceiptsPage) => retailSyncsWithTotal?.totalCount ?? 0;

export function usePaginatedRetailSyncs(filters: RetailSyncFilterInput) {
  const { items: retailSyncs, ...list } = usePagedQuery(RETAIL_SYNCS_WITH_TOTAL_QUERY, {
    variables: { includeTotalCount: true, filters },
    pageSize: PAGE_SIZE,
    getItems,
    getTotalCount,
  });
  // Lets other screens that change a receipt bring this list up to date without knowing about it.
  useReloadOn(['receipts'], list.refetch);
  return { ...list, retailSyncs };
}
