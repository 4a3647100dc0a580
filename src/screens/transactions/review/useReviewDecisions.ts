import { useRef, useState } from 'react';
import type { SwipeDirection } from '@/components/cardStack/types';
import { useUndoRapidReviewManager } from '@/components/cardStack/useUndoRapidReviewManager';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { RapidReviewEventNames } from '@common/constants/analytics';
import { useSetTransactionReviewedStatus } from './useSetTransactionReviewedStatus';

type Decision = { direction: SwipeDirection; undo: () => void };
type Outcome = 'reviewed' | 'skipped' | 'deleted';

/** What the person has decided during this visit. A card moves at once, and moves back if the server doesn't follow. */
export function useReviewDecisions() {
  const [outcomes, setOutcomes] = useState<ReadonlyMap<string, Outcome>>(new Map());
  const [returnedIds, setReturnedIds] = useState<readonly string[]>([]);
  const history = useUndoRapidReviewManager<Decision>();
  const toast = useToast(QelToast);

  const setReviewedStatus = useSetTransactionReviewedStatus({
    onError({ transactionId, errorType, cause, reviewed }) {
      track(RapidReviewEventNames.TransactionReviewFailed, { transactionId, errorType });
      alertFailedWrite(cause, {
        toast,
        title: reviewed ? "Couldn't mark as reviewed" : "Couldn't undo the review",
        text: reviewed ? 'The transaction still needs review. Please try again.' : 'Please try again.',
      });
    },
  });

  // Counts the moves of each card, so that a late failure doesn't overrule what the person has done since.
  const moves = useRef(new Map<string, number>());

  /** Takes a card off the stack, or without an outcome puts it back on top. Gives a test for "not moved since". */
  function move(id: string, outcome?: Outcome) {
    setOutcomes((before) => {
      const after = new Map(before);
      if (outcome) after.set(id, outcome);
      else after.delete(id);
      return after;
    });
    setReturnedIds((ids) => [...(outcome ? [] : [id]), ...ids.filter((other) => other !== id)]);

    const count = (moves.current.get(id) ?? 0) + 1;
    moves.current.set(id, count);
    return () => moves.current.get(id) === count;
  }

  async function review(id: string) {
    const decision: Decision = { direction: 'right', undo: () => void takeReviewBack(id, decision) };
    const isLatest = move(id, 'reviewed');
    history.appendToHistory(decision);
    if ((await setReviewedStatus({ id, reviewed: true })) || !isLatest()) return;
    move(id);
    history.removeFromHistory(decision);
  }

  async function takeReviewBack(id: string, decision: Decision) {
    const isLatest = move(id);
    if ((await setReviewedStatus({ id, reviewed: false })) || !isLatest()) return;
    move(id, 'reviewed');
    history.appendToHistory(decision);
  }

  function skip(id: string) {
    move(id, 'skipped');
    history.appendToHistory({ direction: 'left', undo: () => move(id) });
  }

  const count = (outcome: Outcome) => [...outcomes.values()].filter((each) => each === outcome).length;

  return {
    decidedIds: new Set(outcomes.keys()),
    returnedIds,
    reviewedCount: count('reviewed'),
    skippedCount: count('skipped'),
    history,
    review,
    skip,
    dropDeleted: (id: string) => void move(id, 'deleted'),
    /** Leaves it to the list whether this card, or any card that came back, is still shown. */
    forgetReturned: (id?: string) => setReturnedIds((ids) => (id ? ids.filter((other) => other !== id) : [])),
  };
}

export type ReviewDecisions = ReturnType<typeof useReviewDecisions>;
