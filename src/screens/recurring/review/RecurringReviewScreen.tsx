/*
 * Runs the review of detected streams as a stack of cards. The cards are put together from the
 * loaded streams and from what useStreamDecisions knows of decided and returned ones. Swipes and
 * footer buttons both go through the stack, which holds the handlers that call decide with the
 * card's corrected values. Without cards, the same space shows the closing words, an error with a
 * retry, or the loading area.
 */
import { useEffect, useRef, useState } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { pluralize } from '@common/lib/pluralize';
import { CardStackBackgroundGradient } from '@/components/cardStack/CardStackBackgroundGradient';
import { ReviewCompleteAnimation } from '@/components/cardStack/ReviewCompleteAnimation';
import { ReviewFooter } from '@/components/cardStack/ReviewFooter';
import { ReviewHeader } from '@/components/cardStack/ReviewHeader';
import { SwipeableCardStack } from '@/components/cardStack/SwipeableCardStack';
import type { CardStackHandle, SwipeDirection } from '@/components/cardStack/types';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { QelView } from '@/components/qel/QelView';
import { useTheme } from '@/theme/useTheme';
import { RecurringReviewFormConnected, type ReviewEdits } from './RecurringReviewForm';
import { getReviewValues, type ReviewedStream } from './reviewValues';
import { useRecurringStreams } from './useRecurringStreams';
import { useStreamDecisions } from './useStreamDecisions';

const countItems = (count: number) => pluralize('recurring item', count, { inclusive: true });

const getCompletionWords = (decidedCount: number) =>
  decidedCount > 0
    ? { title: 'Nice work!', subtitle: `You reviewed ${countItems(decidedCount)}.` }
    : { title: "You're all caught up", subtitle: 'No recurring items are waiting for your review.' };

/** The detected streams as a stack of cards: right approves, left is not recurring. */
export function RecurringReviewScreen() {
  const { color } = useTheme();
  const stack = useRef<CardStackHandle>(null);
  // One map for the life of the screen, changed in place by the forms. An edit therefore doesn't
  // redraw the stack, and a card finds its corrections when it returns.
  const [edits] = useState<ReviewEdits>(() => new Map());
  const { pendingStreams, isLoading, isReloading, error, refetch } = useRecurringStreams();
  const { decidedIds, returnedStreams, decidedCount, history, decide } = useStreamDecisions();

  // Returned streams come first, and the pending list may still hold them, so their ids are
  // filtered out there to avoid a double card. With gym returned and gym and card pending, the
  // result is gym, card.
  const returnedIds = new Set(returnedStreams.map(({ id }) => id));
  const cards = [...returnedStreams, ...pendingStreams.filter(({ id }) => !decidedIds.has(id) && !returnedIds.has(id))];
  // Whoever comes from a bill that was just found may know of it before the list does.
  const mayMissSome = isReloading && decidedCount === 0;
  // An empty stack alone doesn't mean done: the streams may be loading, may have failed to load,
  // or may be out of date during a reload. The reload stops counting after the first decision, so
  // the closing words needn't wait for it.
  const isComplete = !isLoading && !mayMissSome && !error && cards.length === 0;

  // A decision can fail so fast that its card is back before it was ever taken off the screen.
  useEffect(() => stack.current?.resetGestureState(), [returnedStreams]);

  // The edits are looked up when the swipe happens, not when the screen renders. A card nobody
  // touched has no entry and sends the values of its stream.
  const handle = (direction: SwipeDirection) => ({
    handler: (stream: ReviewedStream) =>
      void decide(stream, direction, edits.get(stream.id) ?? getReviewValues(stream)),
    undo: history.undoAction,
  });

  // Asks the stack to bring the card back from the side it left by; history.undoAction is handed
  // to the stack as the undo of both sides. With an empty history nothing happens.
  function undo() {
    const last = history.getLastAction();
    if (last) stack.current?.undoAction(last.direction);
  }

  function renderWithoutCards() {
    if (isComplete) return <ReviewCompleteAnimation {...getCompletionWords(decidedCount)} />;
    return error ? <ErrorScreen screenError={{ onRetry: refetch }} /> : <LoadingArea />;
  }

  return (
    <Screen style={{ overflow: 'hidden' }}>
      <CardStackBackgroundGradient />
      <SafeAreaView edges={['top', 'left', 'right']} style={{ flex: 1 }}>
        <ReviewHeader
          title={cards.length > 0 ? `${cards.length} to review` : 'Review'}
          canUndo={history.historySize > 0}
          onPressUndo={undo}
        />
        <QelView className="flex-1 justify-center">
          <QelView className="max-h-[560px] w-full max-w-[520px] flex-1 self-center">
            <SwipeableCardStack
              stackRef={stack}
              data={cards}
              swipeLeftAction={{ title: 'Not recurring', icon: 'x', color: color.blue9, ...handle('left') }}
              swipeRightAction={{ title: 'Recurring', icon: 'check', color: color.green9, ...handle('right') }}
              renderCardContent={({ item }) => <RecurringReviewFormConnected stream={item} edits={edits} />}
            />
          </QelView>
          {cards.length === 0 && <QelView className="absolute inset-0">{renderWithoutCards()}</QelView>}
        </QelView>
        <ReviewFooter
          labels={{ left: 'Not recurring', right: 'Approve' }}
          isComplete={isComplete}
          canDecide={cards.length > 0}
          onDecide={(direction) => stack.current?.confirmAction(direction)}
        />
      </SafeAreaView>
    </Screen>
  );
}
