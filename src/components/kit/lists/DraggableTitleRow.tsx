/*
 * Draws a one-line row that can be pressed, held and, if `onDelete` is given, swiped to delete. A
 * swipe calls `remove`, which runs `onDelete` through `useLoading`; the resulting `isDeleting`
 * swaps the right end for a spinner and turns swiping off. The row never takes itself out of the
 * list, so the parent has to drop it once the delete succeeds.
 */
import type { ReactNode } from 'react';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { cn } from '@/theme/classNames';
import { ERROR_TITLE } from '@common/copy/general';
import { DragDots } from './DragDots';
import { HOLD_MS } from './DraggableList';
import { SwipeToDeleteRow } from './SwipeToDeleteRow';

type Props = {
  title: string;
  icon?: ReactNode;
  right?: ReactNode;
  hideDots?: boolean;
  isDragging?: boolean;
  /**
   * Shows the spinner and marks the row busy, but disables neither the press nor the swipe.
   */
  isLoading?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  /** Lets the row be swiped. It spins until the promise settles, and alerts a rejection. */
  onDelete?: () => Promise<unknown>;
};

/** A row of a `DraggableList`. */
export function DraggableTitleRow(props: Props) {
  const { title, icon, right, hideDots, isDragging, isLoading, onPress, onLongPress, onDelete } = props;
  // The rejection is caught inside the callback, so `useLoading` gets a promise that has already
  // dealt with the failed delete by way of the alert.
  const [isDeleting, remove] = useLoading(() =>
    onDelete?.().catch((error: unknown) =>
      alertFailedWrite(error, { title: ERROR_TITLE, text: 'Please try again or report this issue.' }),
    ),
  );

  // A string gets the small uppercase style, while an element is drawn as it is.
  const end =
    typeof right === 'string' ? (
      <QelText size="xs" weight="medium" color="secondary" className="uppercase tracking-[0.8px]">
        {right}
      </QelText>
    ) : (
      right
    );

  const row = (
    <QelPressable
      android_disableSound
      aria-busy={isDeleting || isLoading}
      disabled={isDragging}
      delayLongPress={HOLD_MS}
      onPress={onPress}
      onLongPress={onLongPress}
      className={cn(
        'min-h-14 flex-row items-center border-b border-divider-primary bg-background-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        isDragging && 'border-t',
      )}
    >
      {!hideDots && <DragDots />}
      {icon}
      <QelText numberOfLines={1} className={cn('mr-sm flex-1', !!icon && 'ml-sm')}>
        {title}
      </QelText>
      {isDeleting || isLoading ? <QelSpinner size="xs" /> : end}
    </QelPressable>
  );

  // A row that gains or loses `onDelete` while shown is mounted anew, because its parent element
  // changes.
  if (!onDelete) return row;
  return (
    <SwipeToDeleteRow
      name={title}
      icon="trash-2"
      enabled={!isDragging && !isDeleting}
      onDelete={() => isDeleting || remove()}
    >
      {row}
    </SwipeToDeleteRow>
  );
}
