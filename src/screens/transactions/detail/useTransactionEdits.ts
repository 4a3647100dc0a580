import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { omitBy, isNil, pick } from 'es-toolkit';
import { useMemo } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { BusinessListOption } from '@/screens/businessEntities/useSelectBusinessEntityScreen';
import type { OwnerListOption } from '@/screens/household/useSelectOwnershipScreen';
import { setTransactionTagsOptimisticResponse, useSetTransactionTags } from '@/screens/tags/useSetTransactionTags';
import {
  Mobile_UpdateTransactionDetailScreenDocument,
  type UpdateTransactionMutationInput,
} from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { updateTransactionOptimisticResponse } from '../updateTransactionOptimisticResponse';
import type { DetailTransaction } from './documents';

type Changes = Omit<UpdateTransactionMutationInput, 'id'>;

/** The inputs that bear the name and the shape of the field they change. */
const PLAIN_FIELDS = ['amount', 'date', 'hideFromReports', 'needsReview', 'notes'] as const;

export type TransactionEdits = ReturnType<typeof createEdits>;

/**
 * Each edit shows at once. One that the server doesn't take is withdrawn, with an alert.
 * The edits stay the same object, so that they give no row a reason to be redrawn.
 */
export function useTransactionEdits(transaction: DetailTransaction) {
  // The client rather than a hook's mutation, whose `loading` would redraw the screen twice more.
  const client = useApolloClient();
  const setTransactionTags = useSetTransactionTags();
  const getTransaction = useStableCallback(() => transaction);
  return useMemo(
    () => createEdits(client, setTransactionTags, getTransaction),
    [client, setTransactionTags, getTransaction],
  );
}

function createEdits(
  client: ApolloClient,
  setTransactionTags: ReturnType<typeof useSetTransactionTags>,
  getTransaction: () => DetailTransaction,
) {
  async function attempt(request: Promise<{ data?: object }>) {
    try {
      throwIfHasMutationErrors((await request).data);
      return true;
    } catch (failure) {
      alertFailedWrite(failure);
      return false;
    }
  }

  /** Answers whether the change was saved. */
  function attemptUpdateTransaction(
    changes: Changes,
    isOptimistic = true,
    optimisticFields: Partial<DetailTransaction> = {},
  ) {
    const transaction = getTransaction();
    const plainFields: object = omitBy(pick(changes, PLAIN_FIELDS), isNil);
    const expected = { ...transaction, ...plainFields, ...optimisticFields };
    return attempt(
      client.mutate({
        mutation: Mobile_UpdateTransactionDetailScreenDocument,
        variables: { input: { ...changes, id: transaction.id } },
        optimisticResponse: isOptimistic ? updateTransactionOptimisticResponse(expected) : undefined,
      }),
    );
  }

  function onSelectOwner({ value: id, name, profilePictureUrl = null }: OwnerListOption) {
    const isShared = id === OWNERSHIP_SHARED_VALUE;
    return attemptUpdateTransaction({ ownerUserId: isShared ? null : id }, true, {
      ownedByUser: isShared ? null : { __typename: 'User', id, displayName: name, profilePictureUrl },
    });
  }

  function onSelectEntity({ value: id, name, logoUrl = null, color = null }: BusinessListOption) {
    const isNone = id === BUSINESS_ENTITY_NONE_VALUE;
    return attemptUpdateTransaction({ businessEntityId: isNone ? null : id }, true, {
      businessEntity: isNone ? null : { __typename: 'BusinessEntity', id, name, logoUrl, color },
    });
  }

  const markReviewed = () =>
    attemptUpdateTransaction({ reviewed: true }, true, {
      needsReview: false,
      needsReviewByUser: null,
      reviewStatus: ReviewStatus.Reviewed,
      reviewedAt: new Date().toISOString(),
    });

  const requestReview = (userId: string | null) =>
    attemptUpdateTransaction({ needsReview: true, needsReviewByUser: userId }, true, {
      needsReviewByUser: userId ? { __typename: 'User', id: userId } : null,
      reviewStatus: ReviewStatus.NeedsReview,
      reviewedAt: null,
    });

  const setTags = (tagIds: string[]) =>
    attempt(
      setTransactionTags({
        variables: { input: { transactionId: getTransaction().id, tagIds } },
        optimisticResponse: setTransactionTagsOptimisticResponse(getTransaction().id, tagIds),
      }),
    );

  return { attemptUpdateTransaction, onSelectOwner, onSelectEntity, markReviewed, requestReview, setTags };
}
