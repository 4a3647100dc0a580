/*
 * Shows one list as a stack of cards and passes what the user decides to `decisions`. The ids
 * decided or returned go from there into the data hook, which answers with the cards to show. The
 * footer and undo don't call `decisions` themselves: they ask the stack through its ref, and the
 * stack holds the handlers for skip, review and undo. When there are no cards, an overlay shows
 * the end, an error or the loading state instead.
 */
import { useEffect, useRef } from 'react';
import { ReviewCompleteAnimation } from '@/components/cardStack/ReviewCompleteAnimation';
import { REVIEW_BUTTON, ReviewFooter } from '@/components/cardStack/ReviewFooter';
import { ReviewHeader } from '@/components/cardStack/ReviewHeader';
import { SwipeableCardStack } from '@/components/cardStack/SwipeableCardStack';
import type { CardStackHandle } from '@/components/cardStack/types';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { NavButton } from '@/navigation/bars/NavButton';
import { useTheme } from '@/theme/useTheme';
import { formatThousands } from '@common/lib/numbers';
import { RapidReviewTransactionFormContainerConnected } from './card/RapidReviewTransactionFormContainer';
import { getCompletionWords } from './completionWords';
import { useRapidTransactionReviewData } from './useRapidTransactionReviewData';
import type { useRapidTransactionReviewFilters } from './useRapidTransactionReviewFilters';
import type { ReviewDecisions } from './useReviewDecisions';

/**
 * The filter controls are taken out by name; what remains, preloadTransactionId included, is
 * spread into the data hook.
 */
type Props = ReturnType<typeof useRapidTransactionReviewFilters> & {
  decisions: ReviewDecisions;
  preloadTransactionId?: string;
};

/** The review of one list of transactions: right is reviewed, left is skipped. */
export function RapidReviewSession({ decisions, filterCount, openFilters, clearFilters, ...list }: Props) {
  const { color } = useTheme();
  // Null until the stack is mounted, hence the ?. wherever it is used.
  const stack = useRef<CardStackHandle>(null);
  // These belong to the screen, which mounts this component anew for each list, so they outlast
  // it.
  const { decidedIds, returnedIds, history } = decisions;
  const { transactions, unfetchedTransactionCount, isLoading, isComplete, error, refetch } =
    useRapidTransactionReviewData({ ...list, decidedIds, returnedIds });

  // While loading, cards that are already here are held back too, and the title, the stack and the
  // footer all follow this one flag.
  const hasCards = !isLoading && transactions.length > 0;
  // With 12 cards here and 88 still to be fetched, the title says "100 to review".
  const remaining = transactions.length + unfetchedTransactionCount;

  // A review can fail so fast that its card is back before it was ever taken off the screen.
  useEffect(() => stack.current?.resetGestureState(), [returnedIds]);

  function undo() {
    const last = history.getLastAction();
    // The card has to come back from the side on which it left, so the direction is read from the
    // history. With an empty history nothing happens.
    if (last) stack.current?.undoAction(last.direction);
  }

  const onDelete = useStableCallback(decisions.dropDeleted);
  // The parts take the place of the original.
  const onDidSplit = useStableCallback((id: string) => {
    // With an id this concerns the one card; the screen calls it without an id when the whole list
    // changes.
    decisions.forgetReturned(id);
    refetch();
  });

  // The order matters: a finished review wins over an error, and an error over loading, so that a
  // failed fetch offers a retry and not an endless spinner.
  function renderWithoutCards() {
    if (isComplete) return <ReviewCompleteAnimation {...getCompletionWords(decisions, filterCount)} />;
    return error ? <ErrorScreen screenError={{ onRetry: refetch }} /> : <LoadingArea />;
  }

  return (
    <>
      <ReviewHeader
        title={hasCards ? `${formatThousands(remaining)} to review` : 'Review'}
        canUndo={history.historySize > 0}
        onPressUndo={undo}
      >
        <NavButton icon="filter" size={22} color="content.primary" badgeCount={filterCount} onPress={openFilters} />
      </ReviewHeader>
      <QelView className="flex-1 justify-center">
        <QelView className="max-h-[720px] w-full max-w-[520px] flex-1 self-center">
          <SwipeableCardStack
            stackRef={stack}
            data={hasCards ? transactions : []}
            swipeLeftAction={{
              title: 'Skip for now',
              icon: 'clock',
              color: color.blue9,
              handler: ({ id }) => decisions.skip(id),
              undo: history.undoAction,
            }}
            swipeRightAction={{
              title: 'Reviewed',
              icon: 'check',
              color: color.green9,
              // The result is dropped, so the handler doesn't make the stack wait for the write; a
              // card whose review fails comes back through returnedIds.
              handler: ({ id }) => void decisions.review(id),
              undo: history.undoAction,
            }}
            renderCardContent={({ item }) => (
              <RapidReviewTransactionFormContainerConnected
                transactionId={item.id}
                onDelete={onDelete}
                onDidSplit={onDidSplit}
              />
            )}
          />
        </QelView>
        {!hasCards && <QelView className="absolute inset-0">{renderWithoutCards()}</QelView>}
      </QelView>
      <ReviewFooter
        labels={{ left: 'Skip', right: 'Reviewed' }}
        isComplete={isComplete}
        canDecide={hasCards}
        onDecide={(direction) => stack.current?.confirmAction(direction)}
      >
        {filterCount > 0 && (
          <QelButton key="clear" {...REVIEW_BUTTON} variant="default" onPress={clearFilters}>
            Clear filters
          </QelButton>
        )}
      </ReviewFooter>
    </>
  );
}
