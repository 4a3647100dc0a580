import { noop } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Mobile_CreateReviewCheckinMutationDocument as CREATE_REVIEW_CHECKIN_MUTATION,
  Mobile_UpdateReviewCheckinMutationDocument,
  type CreateReviewCheckinInput,
} from '@common/generated/graphql';

export { CREATE_REVIEW_CHECKIN_MUTATION };

export const ReviewTypeName = { YEARLY: 'yearly', MONTHLY: 'monthly' } as const;

type Checkin = CreateReviewCheckinInput & {
  /** The pass that is being resumed; without it, one is begun. */
  id?: string;
};

type Changes = { lastPageIndexViewed: number } | { completed: true };

/** Gives a function that notes how far a pass through a review has come. It rejects when that wasn't saved. */
export function useReviewCheckin({ id, reviewStartDate, reviewType }: Checkin) {
  const create = useWrite(CREATE_REVIEW_CHECKIN_MUTATION);
  const update = useWrite(Mobile_UpdateReviewCheckinMutationDocument);
  // Changes that are made before a new pass has its id wait for it.
  const checkinId = useRef<Promise<string | undefined>>(null);

  const begin = useStableCallback(async () => {
    const { checkin } = await create({ input: { reviewStartDate, reviewType } });
    return checkin?.id;
  });

  useEffect(() => {
    checkinId.current ??= id ? Promise.resolve(id) : begin();
    // Whoever waits for it is told of a failure.
    checkinId.current.catch(noop);
  }, [id, begin]);

  const newest = useRef<Changes>(null);
  const lastWrite = useRef<Promise<unknown>>(Promise.resolve());

  return useStableCallback((changes: Changes) => {
    newest.current = changes;
    const write = lastWrite.current.then(async () => {
      const knownId = await checkinId.current;
      if (!knownId) throw new Error('This review has no check-in');
      // Of pages that are turned faster than they are noted, only the last one matters.
      if ('lastPageIndexViewed' in changes && newest.current !== changes) return;
      await update({ input: { id: knownId, ...changes } });
    });
    lastWrite.current = write.catch(noop);
    return write;
  });
}
