import { useRef, type PropsWithChildren } from 'react';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import { SlideOverModal } from './SlideOverModal';

type Props = PropsWithChildren<{
  title: string;
  /** The word on the button that says yes. */
  action: string;
  isDangerous?: boolean;
  onConfirm: () => void;
  /** Also called when the sheet is closed by a swipe, the back button or Escape. */
  onCancel?: () => void;
}>;

/** Asks before something is done, and closes at once. */
export function ConfirmSheet({ title, action, isDangerous = false, onConfirm, onCancel, children }: Props) {
  const { dismissModal } = useNavigation();
  // The buttons stay pressable while the sheet slides away.
  const isAnswered = useRef(false);
  useUnmount(() => {
    if (!isAnswered.current) onCancel?.();
  });

  function answer(tell?: () => void) {
    if (isAnswered.current) return;
    isAnswered.current = true;
    // First, so that what is done next belongs to the screen below, from where it may have to be repeated.
    dismissModal();
    tell?.();
  }

  return (
    <SlideOverModal
      title={title}
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={() => answer(onCancel)}>
          Cancel
        </QelButton>
      }
      headerRight={
        <QelButton variant={isDangerous ? 'danger' : 'primary'} onPress={() => answer(onConfirm)}>
          {action}
        </QelButton>
      }
    >
      {children}
    </SlideOverModal>
  );
}
