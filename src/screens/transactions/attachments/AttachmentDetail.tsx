/*
 * Shows one picture on a black screen, with a close button and, if the caller can delete, a trash
 * button that asks for confirmation first. The picture's own load events drive one loading flag,
 * the caller supplies another, and the spinner shows while either is set. A picture that fails to
 * load ends in an alert whose button leaves the screen.
 */
import { useCallback, useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { PinchableImage } from '@/components/kit/media/PinchableImage';
import { SwipeToDismissContainer } from '@/components/kit/motion/SwipeToDismissContainer';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { NavBar } from '@/navigation/bars/NavBar';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useTheme } from '@/theme/useTheme';
import { ATTACHMENT_DELETE_ALERT_DESCRIPTION, ATTACHMENT_DELETE_ALERT_TITLE } from '@common/copy/attachments';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';

type Props = {
  uri?: string;
  /**
   * Stands for the caller's own work, such as fetching the address or deleting.
   */
  isLoading?: boolean;
  /** Without it the picture can only be looked at. */
  handleDelete?: () => unknown;
};

/**
 * `onOkay` runs when the button is pressed, so a caller can leave the screen only after the
 * message was acknowledged.
 */
export const alertViewerFailure = (onOkay?: () => void) =>
  showAlert(GENERAL_ERROR_MESSAGE, undefined, [{ text: 'Okay', onPress: onOkay }]);

/** The viewer of one picture. It closes as soon as a deletion is confirmed, without waiting for it. */
export function AttachmentDetail({ uri, isLoading, handleDelete }: Props) {
  const { goBack } = useNavigation();
  useModalLabel('Attachment');
  const { color, variables } = useTheme();
  // Starts as true so that the spinner is there before the first load event arrives.
  const [isPictureLoading, setIsPictureLoading] = useState(true);

  // In a browser a new handler makes the picture load again.
  const handleLoadStart = useCallback(() => setIsPictureLoading(true), []);
  const handleLoad = useCallback(() => setIsPictureLoading(false), []);
  // It closes over `goBack`, so it is wrapped to keep a change of that function from giving the
  // picture a new handler.
  const handleError = useStableCallback(() => alertViewerFailure(goBack));

  const confirmDeletion = () =>
    showAlert(ATTACHMENT_DELETE_ALERT_TITLE, ATTACHMENT_DELETE_ALERT_DESCRIPTION, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Delete',
        style: 'destructive',
        onPress() {
          // The result is not awaited and the viewer closes next, so the handler has to tell of
          // its own failures.
          handleDelete?.();
          goBack();
        },
      },
    ]);

  // The spinner's layer lets touches through, so the picture can still be swiped away while it
  // loads.
  return (
    <Screen backgroundColor="trueBlack" statusBarDark={false} statusBarBackgroundColor={color.trueBlack}>
      <NavBar
        left={
          handleDelete ? { icon: 'trash', accessibilityLabel: 'Delete attachment', onPress: confirmDeletion } : null
        }
        right={{ icon: 'x', onPress: goBack }}
      />
      {!!uri && (
        <SwipeToDismissContainer>
          <View className="h-[90%] w-full">
            <PinchableImage
              aria-label="Attachment"
              source={{ uri }}
              onLoadStart={handleLoadStart}
              onLoad={handleLoad}
              onError={handleError}
            />
          </View>
        </SwipeToDismissContainer>
      )}
      {(isLoading || isPictureLoading) && (
        <View
          className="absolute inset-0 items-center justify-center bg-overlay-backdrop"
          style={{ pointerEvents: 'none' }}
        >
          <QelSpinner colorValue={variables.color.content.white} />
        </View>
      )}
    </Screen>
  );
}
