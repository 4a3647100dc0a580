/** How far the latest reply has come. Times are milliseconds since the epoch. */
export interface ReasoningState {
  reasoningComplete: boolean;
  reasoningStartedAt?: number;
  reasoningCompletedAt?: number;
  answerComplete: boolean;
  stepCount: number;
  messageId?: string;
}

/** What the event of closing the assistant tells about a reply that was still being watched. */
export function getReasoningCloseProperties(state?: ReasoningState | null) {
  if (!state) return undefined;
  const { reasoningStartedAt, reasoningCompletedAt = Date.now() } = state;
  return {
    reasoning_complete: state.reasoningComplete,
    answer_complete: state.answerComplete,
    reasoning_elapsed_ms: reasoningStartedAt === undefined ? undefined : reasoningCompletedAt - reasoningStartedAt,
  };
}
