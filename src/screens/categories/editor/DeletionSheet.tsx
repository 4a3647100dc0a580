/*
 * Frames the deletion of a category or a group with a cancel and a confirm button. It holds no
 * state: the caller's props decide between content, error and spinner, and the caller does the
 * deleting and closes the sheet afterwards.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useNavigation } from '@/navigation/useNavigation';

/**
 * `action` and `onRetry` together give the state. With an action, the children and the confirm
 * button show; with only a retry, the error does; with neither, the spinner.
 */
type Props = PropsWithChildren<{
  /** "Delete" or "Disable". Without one, what is to be deleted is still loading. */
  action?: string;
  what: string;
  /** Whether all questions are answered. */
  isReady: boolean;
  isDeleting: boolean;
  /**
   * Its result isn't awaited here. The caller has to set `isDeleting` meanwhile, which disables
   * both buttons and so prevents a second press.
   */
  onConfirm: () => unknown;
  /** When loading has failed. */
  onRetry?: () => unknown;
}>;

/** Asks before a category or a group goes. */
export function DeletionSheet({ action, what, isReady, isDeleting, onConfirm, onRetry, children }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();

  // After failed loading there is no action to name, so the title falls back to "Delete".
  return (
    <SlideOverModal
      title={action || onRetry ? `${action ?? 'Delete'} ${what}` : 'Loading...'}
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" disabled={isDeleting} onPress={() => dismissModal()}>
          Cancel
        </QelButton>
      }
      headerRight={
        action && (
          <QelButton variant="danger" isLoading={isDeleting} disabled={!isReady || isDeleting} onPress={onConfirm}>
            {action}
          </QelButton>
        )
      }
    >
      <View style={{ paddingBottom: bottom }}>
        {onRetry && <InlineError onRetry={onRetry} className="p-xl" />}
        {action && children}
        {!action && !onRetry && <QelSpinner className="my-3xl self-center" />}
      </View>
    </SlideOverModal>
  );
}
