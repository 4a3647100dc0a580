/*
 * Lays out a back button, a centred title and an undo button in one row. The title takes the space
 * between two sides of fixed width, so it keeps its place when the buttons at the right change. It
 * can hold a running count: digits of equal width keep it from jittering, and the live region has
 * screen readers read out each change.
 */
import type { PropsWithChildren } from 'react';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';

/**
 * Undoing belongs to the owner, which also says when it is possible; the button stays in place
 * while disabled.
 */
type Props = PropsWithChildren<{ title: string; canUndo: boolean; onPressUndo: () => void }>;

/** The top bar of a review. Its children come after the undo button. */
export function ReviewHeader({ title, canUndo, onPressUndo, children }: Props) {
  const { goBack } = useNavigation();

  return (
    <QelView className="my-2xs h-11 flex-row items-center pl-xs pr-default">
      <QelView className="w-20 flex-row">
        <NavButton icon="arrow-left" aria-label="Back" color="content.primary" onPress={goBack} />
      </QelView>
      <QelText
        role="heading"
        aria-live="polite"
        size="lg"
        weight="medium"
        numberOfLines={1}
        className="flex-1 text-center tabular-nums"
      >
        {title}
      </QelText>
      <QelView className="w-18 flex-row justify-end gap-sm">
        <NavButton
          icon="rotate-ccw"
          size={22}
          aria-label="Undo"
          color="content.primary"
          disabled={!canUndo}
          onPress={onPressUndo}
        />
        {children}
      </QelView>
    </QelView>
  );
}
