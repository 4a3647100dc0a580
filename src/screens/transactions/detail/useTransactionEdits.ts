/*
 * Turns choices made on the detail rows into mutations that show their expected result at once,
 * and settles what the user is told when one fails. The hook gathers the writes, the current user
 * and some stable callbacks, and `createEdits` closes over them. Tags go straight to `attempt`,
 * the other edits reach it through `attemptUpdateTransaction`. The answer is true, false, or
 * `undefined` for an unknown outcome, and a saved owner or entity is followed by the offer of a
 * rule.
 */
import { omitBy, isNil, pick } from 'es-toolkit';
import { useMemo } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { getRefusalText, isOutcomeUnknown } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { BusinessListOption } from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import type { OwnerListOption } from '@/screens/household/shared/useSelectOwnershipScreen';
import { setTransactionTagsOptimisticResponse, useSetTransactionTags } from '@/screens/tags/useSetTransactionTags';
import { useSelectors } from '@/state/hooks';
import { getUserDisplayName, getUserId } from '@/state/user/selectors';
import {
  Mobile_UpdateTransactionDetailScreenDocument,
  type UpdateTransactionMutationInput,
} from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import type { ManualEdit } from '../ruleOffers/TransactionRuleToast';
import { useRuleToast } from '../ruleOffers/useRuleToast';
import { updateTransactionOptimisticResponse } from '../updateTransactionOptimisticResponse';
import type { DetailTransaction } from './documents';

type Changes = Omit<UpdateTransactionMutationInput, 'id'>;

/** The inputs that bear the name and the shape of the field they change. */
const PLAIN_FIELDS = ['amount', 'date', 'hideFromReports', 'isLinkedToPaydownBudget', 'needsReview', 'notes'] as const;

const useUpdateTransaction = () => useWrite(Mobile_UpdateTransactionDetailScreenDocument);

export type TransactionEdits = ReturnType<typeof createEdits>;

/**
 * Each edit shows at once. One that the server doesn't take is withdrawn, with an alert, unless the whole transaction has gone,
 * of which the screen tells.
 * The edits stay the same object, so that they give no row a reason to be redrawn.
 */
export function useTransactionEdits(transaction: DetailTransaction, isGone: () => Promise<boolean>) {
  const updateTransaction = useUpdateTransaction();
  const setTransactionTags = useSetTransactionTags();
  // Edits read the transaction through this getter when they are called. As a dependency of the
  // memo, the transaction itself would renew the edits with each change; captured once, it would
  // go stale.
  const getTransaction = useStableCallback(() => transaction);
  const ruleToast = useRuleToast();
  const offerRule = useStableCallback((edit: Omit<ManualEdit, 'currentTransactionName'>) =>
    ruleToast.open({ ...edit, currentTransactionName: transaction.merchant.name, onPress: ruleToast.close }),
  );
  const [userId, displayName] = useSelectors([getUserId, getUserDisplayName]);
  return useMemo(() => {
    // Built inside the memo, because an object made on each render would renew the edits each
    // time.
    const user = userId ? { __typename: 'User' as const, id: userId, displayName } : null;
    return createEdits(updateTransaction, setTransactionTags, getTransaction, isGone, offerRule, user);
  }, [updateTransaction, setTransactionTags, getTransaction, isGone, offerRule, userId, displayName]);
}

function createEdits(
  updateTransaction: ReturnType<typeof useUpdateTransaction>,
  setTransactionTags: ReturnType<typeof useSetTransactionTags>,
  getTransaction: () => DetailTransaction,
  isGone: () => Promise<boolean>,
  offerRule: (edit: Omit<ManualEdit, 'currentTransactionName'>) => void,
  user: DetailTransaction['reviewedByUser'],
) {
  /** Answers whether the change was saved; nothing if nobody knows. */
  async function attempt(write: Promise<unknown>) {
    // A failed write ends here as an answer instead of a rejection, so callers can test the result
    // without a `try` of their own.
    try {
      await write;
      return true;
    } catch (failure) {
      const isRefused = getRefusalText(failure) !== undefined;
      // `isGone` costs a refetch, so it is asked only after a refusal. Any other failure is
      // alerted right away.
      if (!isRefused || !(await isGone())) alertFailedWrite(failure);
      // Both answers are falsy, so neither leads to the offer of a rule.
      return isOutcomeUnknown(failure) ? undefined : false;
    }
  }

  // The server gets `changes` alone. `optimisticFields` only shape the expected result, for inputs
  // that differ from the field they change, such as `ownerUserId` and `ownedByUser`.
  function attemptUpdateTransaction(
    changes: Changes,
    isOptimistic = true,
    optimisticFields: Partial<DetailTransaction> = {},
  ) {
    const transaction = getTransaction();
    // Null and `undefined` are left out, so the expected result keeps the present value there; 0,
    // false and an empty string count as changes. `{ amount: 0, notes: null }` gives `{ amount: 0
    // }` here, while the input still carries both.
    const plainFields: object = omitBy(pick(changes, PLAIN_FIELDS), isNil);
    // Later spreads win: an amount of -42.5 with a change to 42.5 is expected as 42.5, and
    // `optimisticFields` override both.
    const expected = { ...transaction, ...plainFields, ...optimisticFields };
    return attempt(
      updateTransaction(
        { input: { ...changes, id: transaction.id } },
        { optimisticResponse: isOptimistic ? updateTransactionOptimisticResponse(expected) : undefined },
      ),
    );
  }

  async function onSelectOwner({ value: id, name, profilePictureUrl = null }: OwnerListOption) {
    // The shared entry of the list is no user, so the transaction gets null for it, in the input
    // as in the expected result.
    const isShared = id === OWNERSHIP_SHARED_VALUE;
    const isSaved = await attemptUpdateTransaction({ ownerUserId: isShared ? null : id }, true, {
      ownedByUser: isShared ? null : { __typename: 'User', id, displayName: name, profilePictureUrl },
    });
    // The rule gets the list's own value, also for the shared entry.
    if (isSaved) offerRule({ newOwnerId: id });
    return isSaved;
  }

  async function onSelectEntity({ value: id, name, logoUrl = null, color = null }: BusinessListOption) {
    // As with the owner, the entry for none becomes null on the transaction but reaches the rule
    // as it is.
    const isNone = id === BUSINESS_ENTITY_NONE_VALUE;
    const isSaved = await attemptUpdateTransaction({ businessEntityId: isNone ? null : id }, true, {
      businessEntity: isNone ? null : { __typename: 'BusinessEntity', id, name, logoUrl, color },
    });
    if (isSaved) offerRule({ newBusinessEntityId: id });
    return isSaved;
  }

  // `reviewed` is not among the plain fields, so everything it moves is spelled out, `needsReview`
  // included. The time is the device's until the server's answer replaces it.
  const markReviewed = () =>
    attemptUpdateTransaction({ reviewed: true }, true, {
      needsReview: false,
      needsReviewByUser: null,
      reviewStatus: ReviewStatus.Reviewed,
      reviewedAt: new Date().toISOString(),
      reviewedByUser: user,
    });

  // `needsReview` is a plain field and shows without being repeated. A null user asks for a review
  // without naming anyone, and the traces of an earlier review are cleared.
  const requestReview = (userId: string | null) =>
    attemptUpdateTransaction({ needsReview: true, needsReviewByUser: userId }, true, {
      needsReviewByUser: userId ? { __typename: 'User', id: userId } : null,
      reviewStatus: ReviewStatus.NeedsReview,
      reviewedAt: null,
      reviewedByUser: null,
    });

  // The expected result is built from `tagIds` alone, so they have to be the full new list and not
  // just the added ones.
  const setTags = (tagIds: string[], previousTagIds: string[]) =>
    attempt(
      setTransactionTags(
        { input: { transactionId: getTransaction().id, tagIds, previousTagIds } },
        { optimisticResponse: setTransactionTagsOptimisticResponse(getTransaction().id, tagIds) },
      ),
    );

  return { attemptUpdateTransaction, onSelectOwner, onSelectEntity, markReviewed, requestReview, setTags };
}
