/*
 * Holds the state of a card stack whose decisions are written after the card has moved. Deciding
 * moves the card, records an undo step and then sends the write; undoing moves it back and writes
 * the status PENDING. Both go through `move`, and a failed write reverses its own move only if the
 * card hasn't moved again since.
 */
import { useRef, useState } from 'react';
import {
  Common_MarkAsNotRecurringDocument as MARK_STREAM_AS_NOT_RECURRING,
  Common_ReviewStreamDocument as REVIEW_STREAM,
  RecurringStreamReviewStatus,
} from '@common/generated/graphql';
import type { SwipeDirection } from '@/components/cardStack/types';
import { useUndoRapidReviewManager } from '@/components/cardStack/useUndoRapidReviewManager';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { getReviewInput, getReviewValues, type ReviewedStream, type ReviewValues } from './reviewValues';

type Decision = { direction: SwipeDirection; undo: () => void };

/** A card moves at once, and moves back if the server doesn't follow. Right approves; left is not recurring. */
export function useStreamDecisions() {
  const [decidedIds, setDecidedIds] = useState<ReadonlySet<string>>(new Set());
  const [returnedStreams, setReturnedStreams] = useState<readonly ReviewedStream[]>([]);
  const history = useUndoRapidReviewManager<Decision>();
  const toast = useToast(QelToast);
  const review = useWrite(REVIEW_STREAM);
  const markAsNotRecurring = useWrite(MARK_STREAM_AS_NOT_RECURRING);
  // A ref, because a write that fails many renders later must still see the newest move.
  const latestMoves = useRef(new Map<string, symbol>());

  /** Takes a card off the stack or puts it back on top. Gives a test for "not moved since". */
  function move(stream: ReviewedStream, isDecided: boolean) {
    setDecidedIds((before) => {
      const after = new Set(before);
      if (isDecided) after.add(stream.id);
      else after.delete(stream.id);
      return after;
    });
    // Filtering before adding keeps a stream in the list at most once, however often it returns.
    setReturnedStreams((streams) => [
      ...(isDecided ? [] : [stream]),
      ...streams.filter((other) => other.id !== stream.id),
    ]);
    // Each symbol is unique. After decide, undo and decide on one stream, the first two tests give
    // false and the third gives true.
    const thisMove = Symbol();
    latestMoves.current.set(stream.id, thisMove);
    return () => latestMoves.current.get(stream.id) === thisMove;
  }

  /** The same key for all writes to a stream: an undo waits for the decision that it takes back. */
  const inOrder = ({ id }: ReviewedStream) => ({ orderKey: `recurring stream ${id}` });

  function send(stream: ReviewedStream, direction: SwipeDirection, values: ReviewValues) {
    if (direction === 'left') return markAsNotRecurring({ streamId: stream.id }, inOrder(stream));
    const input = getReviewInput(stream.id, RecurringStreamReviewStatus.APPROVED, values);
    return review({ input }, inOrder(stream));
  }

  async function decide(stream: ReviewedStream, direction: SwipeDirection, values: ReviewValues) {
    const isLatest = move(stream, true);
    // The undo passes on this very object, so that a failed undo can put the same step back into
    // the history.
    const decision: Decision = { direction, undo: () => void takeBack(stream, decision) };
    history.appendToHistory(decision);
    try {
      await send(stream, direction, values);
    } catch (error) {
      // Done even if the card has moved since; only the return of the card and the alert depend on
      // the test below.
      history.removeFromHistory(decision);
      if (!isLatest()) return;
      move(stream, false);
      alertFailedWrite(error, {
        toast,
        title: `Couldn't save your decision on ${stream.name}`,
        text: 'Its card is back. Please try again.',
      });
    }
  }

  async function takeBack(stream: ReviewedStream, decision: Decision) {
    const isLatest = move(stream, false);
    // The values come from the stream itself, not from those sent with the decision.
    const input = getReviewInput(stream.id, RecurringStreamReviewStatus.PENDING, getReviewValues(stream));
    try {
      await review({ input }, inOrder(stream));
    } catch (error) {
      if (!isLatest()) return;
      // The decision still stands, so its card leaves again and its undo step becomes available
      // once more.
      move(stream, true);
      history.appendToHistory(decision);
      alertFailedWrite(error, { toast, title: `Couldn't undo your decision on ${stream.name}` });
    }
  }

  return { decidedIds, returnedStreams, decidedCount: decidedIds.size, history, decide };
}
