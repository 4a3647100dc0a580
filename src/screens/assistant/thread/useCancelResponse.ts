import { useState } from 'react';
import { isToldAppWide } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { Common_CancelMessageThreadDocument } from '@common/generated/graphql';
import { isOptimisticId } from './optimisticIds';

/** Writes of the assistant with this key keep their order: a question that follows a stop must not overtake it. */
export const ASSISTANT_ORDER_KEY = 'assistant';

interface Options {
  threadId: string | undefined;
  onError?: (message: string) => void;
}

/** Stops the reply in progress. It shows as stopped at once, and goes on if the server refuses. */
export function useCancelResponse({ threadId, onError }: Options) {
  const cancelThread = useWrite(Common_CancelMessageThreadDocument, { orderKey: ASSISTANT_ORDER_KEY });
  const [cancelledThreadId, setCancelledThreadId] = useState<string>();
  const [isStopping, setIsStopping] = useState(false);
  // A stop never marks another thread, nor this one when it is opened again.
  if (cancelledThreadId !== undefined && cancelledThreadId !== threadId) setCancelledThreadId(undefined);
  const canCancelResponse = threadId !== undefined && !isOptimisticId(threadId);

  const cancelResponse = useStableCallback(async () => {
    if (!canCancelResponse) return;
    setCancelledThreadId(threadId);
    setIsStopping(true);
    try {
      await cancelThread({ threadId });
    } catch (error) {
      setCancelledThreadId(undefined);
      if (!isToldAppWide(error)) onError?.('Failed to stop response');
    } finally {
      setIsStopping(false);
    }
  });

  return {
    isOptimisticallyCancelled: cancelledThreadId !== undefined && cancelledThreadId === threadId,
    /** The server may not know of it yet. */
    isStopping,
    canCancelResponse,
    cancelResponse,
    clearOptimisticCancellation: useStableCallback(() => setCancelledThreadId(undefined)),
  };
}
