/*
 * Links a transaction to a savings goal, or takes it off its goal, and then points the cached
 * transaction at the new goal event. A feature flag chooses between two mutations that take the
 * same input, and the account sent along is worked out from the transaction's category. The cache
 * is changed from the mutation's answer, so screens that read the transaction follow without a
 * refetch.
 */
import type { ApolloCache } from '@apollo/client';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { LINK_TRANSACTION_TO_GOAL_MUTATION, SPEND_FROM_GOAL_MUTATION } from '@/screens/savingsGoals/shared/documents';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

export interface GoalTransaction {
  transactionId: string;
  transactionAccountId?: Maybe<string>;
  categoryGroupType?: Maybe<CategoryGroupType>;
}

/** Only spending can be tracked in an account other than the transaction's own. */
export function getLinkAccountId(
  { transactionAccountId, categoryGroupType }: Omit<GoalTransaction, 'transactionId'>,
  reconciliationAccountId: Maybe<string>,
) {
  const isExpense = categoryGroupType === CategoryGroupType.EXPENSE;
  // An expense from account A with reconciliation account B gives B, while an income gives A even
  // if B is passed. An expense without B falls back to A, and null is left when there is neither.
  return (isExpense && reconciliationAccountId) || transactionAccountId || null;
}

function setGoalEvent(
  cache: ApolloCache,
  transactionId: string,
  event: Maybe<{ __typename?: 'GoalEvent'; id: string }>,
) {
  // Without an event there is nothing to identify, and the field below is then set to null, which
  // unlinks the transaction in the cache.
  const id = event && cache.identify({ __typename: 'GoalEvent', id: event.id });
  // Only this one field is replaced, and by a reference rather than a copy, so the event stays a
  // single cached object. Apollo's modify leaves the cache alone if the transaction is not in it.
  cache.modify({
    id: cache.identify({ __typename: 'Transaction', id: transactionId }),
    fields: { savingsGoalEvent: () => (id ? { __ref: id } : null) },
  });
}

/** Gives the transaction to a goal, or with null to none. Rejects unless it was done. */
export function useLinkTransactionToGoal(transaction: GoalTransaction) {
  const { transactionId } = transaction;
  const { isTransactionLinkingEnabled } = useSavingsGoalsFeatureStatus();
  const link = useWrite(LINK_TRANSACTION_TO_GOAL_MUTATION);
  const spend = useWrite(SPEND_FROM_GOAL_MUTATION);

  return useStableCallback(async (goalId: string | null, reconciliationAccountId: Maybe<string>) => {
    // Chosen at the time of the call. Both mutations have to answer with goalEvent, since one
    // cache update serves them both.
    const send = isTransactionLinkingEnabled ? link : spend;
    const accountId = getLinkAccountId(transaction, reconciliationAccountId);
    await send(
      { input: { transactionId, goalId, accountId } },
      { update: (cache, { goalEvent }) => setGoalEvent(cache, transactionId, goalEvent) },
    );
  });
}
