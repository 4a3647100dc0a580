/*
 * Follows a reply with two effects that both depend on a start time taken at mount. One sends a
 * "viewed" and a "completed" event, each at most once per mount; the other keeps the caller's ref
 * filled with the current progress, from which getReasoningCloseProperties can work out the
 * elapsed time.
 */
import { useEffect, useRef, useState, type RefObject } from 'react';
import { track } from '@/lib/analytics/analytics';
import { AssistantEventNames } from '@common/constants/analytics';
import type { ReasoningState } from './reasoningState';

interface Progress {
  isLoading: boolean;
  /** The answer has begun. */
  hasAssistantMessages: boolean;
  stepCount: number;
  threadId?: string;
  messageId?: string;
}

/** Measures how long an answer took, if it was watched from its first step, and tells the screen how far it is. */
export function useTrackReasoningSummary(
  reasoningStateRef: RefObject<ReasoningState | null>,
  { isLoading, hasAssistantMessages, stepCount, threadId, messageId }: Progress,
) {
  // Fixed at mount. A reply that is already complete leaves this undefined for good, which
  // switches off both effects.
  const [startedAt] = useState(() => (isLoading ? Date.now() : undefined));
  const begunAt = useRef<number>(undefined);
  // A ref, so the names survive reruns of the effect, which happen whenever stepCount or an id
  // changes.
  const sent = useRef(new Set<string>());

  useEffect(() => {
    // Without a threadId nothing is sent; the effect runs again once there is one.
    if (startedAt === undefined || !threadId) return;
    const trackOnce = (name: string, properties: object) => {
      if (sent.current.has(name)) return;
      sent.current.add(name);
      track(name, { ...properties, thread_id: threadId });
    };
    trackOnce(AssistantEventNames.ReasoningSummaryViewed, {});
    if (isLoading) return;
    trackOnce(AssistantEventNames.ReasoningSummaryCompleted, {
      message_id: messageId,
      step_count: stepCount,
      duration_ms: Date.now() - startedAt,
    });
  }, [startedAt, isLoading, threadId, messageId, stepCount]);

  useEffect(() => {
    if (startedAt === undefined) return;
    // The first moment is kept: later runs find a value and leave it alone.
    if (hasAssistantMessages) begunAt.current ??= Date.now();
    const state: ReasoningState = {
      reasoningComplete: hasAssistantMessages,
      reasoningStartedAt: startedAt,
      reasoningCompletedAt: begunAt.current,
      answerComplete: !isLoading,
      stepCount,
      messageId,
    };
    reasoningStateRef.current = state;
    // Empties the ref only if it still holds this object, so a state that someone else has written
    // since is not wiped.
    return () => {
      if (reasoningStateRef.current === state) reasoningStateRef.current = null;
    };
  }, [reasoningStateRef, startedAt, isLoading, hasAssistantMessages, stepCount, messageId]);
}
