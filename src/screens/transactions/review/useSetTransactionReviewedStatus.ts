/*
 * Marks a transaction as reviewed or takes that back, and turns every way the write can fail into
 * one kind of report. `send` does the write and returns a failure or nothing; the function given
 * to callers passes a failure to `onError` and answers with a boolean. Callers can thus await it
 * and test the result without a `try`.
 */
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { Common_MarkTransactionAsReviewedDocument } from '@common/generated/graphql';
import { updateTransactionOptimisticResponse } from '../updateTransactionOptimisticResponse';

type Mark = { id: string; reviewed: boolean };

/** "silent": the server answered without complaint, but the transaction is not reviewed. */
type ReviewErrorType = 'payload' | 'silent' | 'network';
type ReviewError = { transactionId: string; errorType: ReviewErrorType; cause?: unknown; reviewed: boolean };

/** Gives a function that marks a transaction as reviewed or as needing review, and answers whether that held. */
export function useSetTransactionReviewedStatus({ onError }: { onError: (error: ReviewError) => void }) {
  const updateTransaction = useWrite(Common_MarkTransactionAsReviewedDocument);

  // Resolves to `undefined` on success, so a result means failure.
  async function send({ id, reviewed }: Mark): Promise<Pick<ReviewError, 'errorType' | 'cause'> | undefined> {
    // A local time that stands in until the server's answer arrives.
    const reviewedAt = reviewed ? new Date().toISOString() : null;
    try {
      const { transaction } = await updateTransaction(
        { input: reviewed ? { id, reviewed: true } : { id, needsReview: true } },
        {
          optimisticResponse: updateTransactionOptimisticResponse({
            __typename: 'Transaction' as const,
            id,
            reviewedAt,
            needsReview: !reviewed,
          }),
        },
      );
      if (!transaction) return { errorType: 'payload' };
      // Only marking as reviewed is checked against `reviewedAt`; a take-back counts as held once
      // a transaction is returned.
      return reviewed && !transaction.reviewedAt ? { errorType: 'silent' } : undefined;
    } catch (cause) {
      // Any error that isn't a `GraphQlMutationError` is reported as "network", whatever caused
      // it.
      return { errorType: cause instanceof GraphQlMutationError ? 'payload' : 'network', cause };
    }
  }

  return async function setTransactionReviewedStatus(mark: Mark) {
    const failure = await send(mark);
    if (failure) onError({ ...failure, transactionId: mark.id, reviewed: mark.reviewed });
    return !failure;
  };
}
