/*
 * Turns a rule into a paged preview request, and reports the pages together with loading, error
 * and count. The rule first passes through a debounce, then through a memo that builds the query
 * variables, and then into the paged query. Loading and errors are judged against the newest rule,
 * not the one last sent.
 */
import { isNil, omit, omitBy } from 'es-toolkit';
import { useMemo } from 'react';
import { usePagedQuery } from '@/lib/graphQl/usePagedQuery';
import { useDebounce } from '@/lib/hooks/useDebounce';
import type { Common_PreviewTransactionRuleQuery } from '@common/generated/graphql';
import type { RuleInput } from '@common/lib/rules/submitRule';
import { PREVIEW_RULE_QUERY } from '../documents';

const DEBOUNCE_MS = 500;
const PAGE_SIZE = 30;

export type PreviewResult = Common_PreviewTransactionRuleQuery['transactionRulePreview']['results'][number];

/**
 * Each result gets the id of its transaction at the top level, beside the fields it already had.
 */
const getItems = ({ transactionRulePreview }: Common_PreviewTransactionRuleQuery) =>
  transactionRulePreview.results.map((result) => ({ ...result, id: result.transaction.id }));

const getTotalCount = ({ transactionRulePreview }: Common_PreviewTransactionRuleQuery) =>
  transactionRulePreview.totalCount;

/** The existing transactions that a rule would change. Keep `rule` the same object while its values are. */
export function usePreviewRuleQuery(rule: RuleInput | undefined) {
  // This stays undefined until a first complete rule has settled, and the query is skipped as long
  // as it is.
  const settledRule = useDebounce(rule, DEBOUNCE_MS);
  // The rule's own id and null or undefined fields are left out, while false, 0 and empty lists
  // are sent. The memo keeps the variables the same object between renders.
  const variables = useMemo(() => ({ rule: omitBy(omit(settledRule ?? {}, ['id']), isNil) }), [settledRule]);
  const { data, error, items, isNetworkRequestInFlight, ...list } = usePagedQuery(PREVIEW_RULE_QUERY, {
    variables,
    pageSize: PAGE_SIZE,
    getItems,
    getTotalCount,
    fetchPolicy: 'network-only',
    skip: !settledRule,
  });

  // The comparison is by identity, so the wait for the debounce counts as loading too. A rule
  // rebuilt on every render would never equal the settled one.
  const loading = !!rule && (rule !== settledRule || isNetworkRequestInFlight);
  return {
    loading,
    error: loading ? undefined : error,
    totalCount: rule && data && !loading && !error ? getTotalCount(data) : undefined,
    results: items,
    hasNextPage: list.hasNextPage,
    nextPageError: list.nextPageError,
    onRequestNextPage: list.fetchNextPage,
    refetch: list.refresh,
  };
}
