/*
 * Asks the server which of the selected transactions a goal can take, and turns the answer into
 * the counts that the bulk linking flow shows. Without a goal id the query is skipped. Both counts
 * are 0 for as long as there is no answer, so a caller has to read isLoading before it takes a 0
 * as a result.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { TRANSACTION_ELIGIBILITY_FOR_SAVINGS_GOAL_LINKING_QUERY } from '@/screens/savingsGoals/shared/documents';
import type { TransactionFilterInput } from '@common/generated/graphql';
import type { LinkingEligibility } from './bulkGoal';

interface Options {
  isAllSelected: boolean;
  selectedIds: string[];
  /**
   * Sent only while isAllSelected is true; otherwise selectedIds goes in its place, so the two
   * lists are never sent together.
   */
  excludedIds: string[];
  filters?: TransactionFilterInput;
  savingsGoalToLinkId?: string;
}

/** How many of the selected transactions a goal can have, and how many of those were paid from elsewhere. */
export function useBulkTransactionLinkingEligibility(options: Options): LinkingEligibility {
  const { isAllSelected, selectedIds, excludedIds, filters, savingsGoalToLinkId: goalId } = options;
  const { data, isDataAvailable, isNetworkRequestInFlight } = useQuery(
    TRANSACTION_ELIGIBILITY_FOR_SAVINGS_GOAL_LINKING_QUERY,
    {
      variables: {
        allSelected: isAllSelected,
        savingsGoalId: goalId ?? '',
        ...(isAllSelected ? { excludedTransactionIds: excludedIds } : { selectedTransactionIds: selectedIds }),
        filters,
      },
      skip: !goalId,
      fetchPolicy: 'network-only',
    },
  );
  // The goal id is tested here as well as in skip, so no counts are reported once the goal is
  // cleared, whatever data the query still holds.
  const answer = goalId && isDataAvailable ? data?.transactionEligibilityForSavingsGoalLinking : undefined;

  // With a totalCount of 10 and an eligibleCount of 7, 3 transactions are reported as ineligible.
  return {
    goalId,
    isLoading: !!goalId && !answer && isNetworkRequestInFlight,
    ineligibleCountForGoalLinking: answer ? answer.totalCount - answer.eligibleCount : 0,
    externalSpendCount: answer?.externalSpendCount ?? 0,
  };
}
