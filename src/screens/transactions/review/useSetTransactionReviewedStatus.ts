import { useRef } from 'react';
import { useMutation } from '@/lib/graphQl/useMutation';
import { Common_MarkTransactionAsReviewedDocument } from '@common/generated/graphql';
import { updateTransactionOptimisticResponse } from '../updateTransactionOptimisticResponse';

type Mark = { id: string; reviewed: boolean };

/** "silent": the server answered without complaint, but the transaction is not reviewed. */
type ReviewErrorType = 'payload' | 'silent' | 'network';
type ReviewError = { transactionId: string; errorType: ReviewErrorType; reviewed: boolean };

/** Gives a function that marks a transaction as reviewed or as needing review, and answers whether that held. */
export function useSetTransactionReviewedStatus({ onError }: { onError: (error: ReviewError) => void }) {
  const [mutate] = useMutation(Common_MarkTransactionAsReviewedDocument);
  const latestMarks = useRef(new Map<string, Promise<unknown>>());

  async function send({ id, reviewed }: Mark): Promise<ReviewErrorType | undefined> {
    const reviewedAt = reviewed ? new Date().toISOString() : null;
    try {
      const { data } = await mutate({
        variables: { input: reviewed ? { id, reviewed: true } : { id, needsReview: true } },
        optimisticResponse: updateTransactionOptimisticResponse({
          __typename: 'Transaction' as const,
          id,
          reviewedAt,
          needsReview: !reviewed,
        }),
      });
      const { errors, transaction } = data?.updateTransaction ?? {};
      if (errors || !transaction) return 'payload';
      return reviewed && !transaction.reviewedAt ? 'silent' : undefined;
    } catch {
      return 'network';
    }
  }

  return async function setTransactionReviewedStatus(mark: Mark) {
    // One after the other for each transaction, or a quick undo could overtake the review that it takes back.
    const sent = Promise.resolve(latestMarks.current.get(mark.id)).then(() => send(mark));
    latestMarks.current.set(mark.id, sent);

    const errorType = await sent;
    if (errorType) onError({ transactionId: mark.id, errorType, reviewed: mark.reviewed });
    return !errorType;
  };
}
