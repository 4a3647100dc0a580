/*
 * Ties together a selection, the mode in which rows can be chosen, and the bar that leads to the
 * bulk form. `start` opens all this and `stop` undoes it. While the form is open the bar is away
 * but the selection stays, so that cancelling returns to the same choice.
 */
import { useState } from 'react';
import { objToKey } from '@/lib/graphQl/objToKey';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useBackHandler } from '@/navigation/layer/back';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import type { TransactionFilterInput } from '@common/generated/graphql';
import { BulkUpdateTransactionScreenRoute } from '../routes';
import { useBottomOverlay } from './useBottomOverlay';
import { useBulkUpdateTransactionState } from './useBulkUpdateTransactionState';

type Options = { filters: TransactionFilterInput; totalCount: number };

/** A list's way from choosing transactions, through the bar, to the bulk form and back. */
export function useBulkEditing({ filters, totalCount }: Options) {
  const { showModal } = useNavigation();
  const selection = useBulkUpdateTransactionState({ totalCount });
  const [barProps, bar] = useBottomOverlay();
  const [isSelecting, setIsSelecting] = useState(false);

  // "All" would mean other transactions under another filter, and chosen rows could be out of sight.
  const filtersKey = objToKey(filters);
  // Remembers the filter for which the present selection was made.
  const [selectedUnder, setSelectedUnder] = useState(filtersKey);
  // Done while rendering rather than in an effect, so React starts over before it draws rows with
  // the old selection. Selecting itself goes on, with nothing chosen.
  if (selectedUnder !== filtersKey) {
    setSelectedUnder(filtersKey);
    selection.deselectAll();
  }

  const start = useStableCallback((firstId?: string) => {
    // Lets the row that began the mode be chosen at once; without an id it starts empty.
    if (firstId) selection.setTransactions([firstId], true);
    setIsSelecting(true);
    bar.open();
  });

  const stop = useStableCallback(() => {
    selection.deselectAll();
    setIsSelecting(false);
    bar.close();
  });

  const [isInFront, setIsInFront] = useState(true);
  // Back ends the selecting instead of leaving the screen, but not while another route is in
  // front, which must get the press itself.
  useBackHandler(isSelecting && isInFront, stop);
  useOnRouteBlur(() => setIsInFront(false));
  useOnRouteFocus(() => {
    setIsInFront(true);
    // A form that was swiped away never calls `onCancel`.
    if (isSelecting) bar.open();
  });

  // Passes ids and filters along, since "all" has no list of its own: the form gets the filter and
  // the exclusions. Success ends the mode, while cancelling merely brings the bar back.
  function edit() {
    bar.close();
    showModal(BulkUpdateTransactionScreenRoute, {
      selectedTransactionIds: selection.selectedTransactions,
      excludedTransactionIds: selection.excludedTransactions,
      selectedCount: selection.totalSelected,
      isAllSelected: selection.isAllSelected,
      filters,
      onSuccess: stop,
      onCancel: bar.open,
    });
  }

  return { selection, isSelecting, start, stop, edit, barProps, isBarVisible: bar.isVisible };
}
