import { union } from 'es-toolkit';
import { useState } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import {
  Mobile_RapidTransactionReviewScreenDocument,
  type TransactionFilterInput,
  type TransactionOrdering,
} from '@common/generated/graphql';
import { useRapidReviewTransactionFormQuery } from './card/useRapidReviewTransactionFormQuery';

/** The limit that the list's document asks for. */
const PAGE_SIZE = 50;
/** With this many cards left, the next ones are fetched. */
const LOW_WATER_MARK = 5;

type ReviewEntry = { id: string };

type Options = {
  filters: TransactionFilterInput;
  orderBy?: TransactionOrdering;
  /** Its card is loaded together with the list. */
  preloadTransactionId?: string;
  /** Reviewed, skipped or deleted during this visit. */
  decidedIds: ReadonlySet<string>;
  /** Cards that came back, latest first. They lie on top whether or not the present page holds them. */
  returnedIds: readonly string[];
};

/** The transactions still to review. A page is the first 50 matches that haven't been dealt with. */
export function useRapidTransactionReviewData(options: Options) {
  const { filters, orderBy, preloadTransactionId, decidedIds, returnedIds } = options;
  const [excludeIds, setExcludeIds] = useState<string[]>([]);

  const list = useQuery(Mobile_RapidTransactionReviewScreenDocument, {
    variables: { filters: excludeIds.length > 0 ? { ...filters, excludeIds } : filters, orderBy },
  });
  const preload = useRapidReviewTransactionFormQuery(preloadTransactionId);

  const { results = [], totalCount = 0 } = list.data?.allTransactions ?? {};
  const openIds = results.filter(({ id, reviewedAt }) => !reviewedAt && !decidedIds.has(id)).map(({ id }) => id);
  const transactions: ReviewEntry[] = union(returnedIds, openIds).map((id) => ({ id }));
  // Not less `results.length`: a deleted transaction drops out of the cached page, but not out of its total.
  const unfetchedTransactionCount = Math.max(totalCount - PAGE_SIZE, 0);

  const isSettled = list.isDataAvailable && !list.isNetworkRequestInFlight && !list.error;
  if (isSettled && transactions.length <= LOW_WATER_MARK && unfetchedTransactionCount > 0) {
    // Reviewed ones are named too, as the server may not have heard of them yet: each page must bring new cards.
    const doneIds = results.map(({ id }) => id).filter((id) => !openIds.includes(id));
    const next = union(excludeIds, [...decidedIds, ...doneIds]);
    if (next.length > excludeIds.length) setExcludeIds(next);
  }

  return {
    transactions,
    unfetchedTransactionCount,
    isLoading: list.isLoadingInitialData || preload.isLoadingInitialData,
    /** The server has confirmed that nothing is left. */
    isComplete: isSettled && transactions.length === 0 && unfetchedTransactionCount === 0,
    error: list.error,
    refetch: () => void list.refetch(),
  };
}
