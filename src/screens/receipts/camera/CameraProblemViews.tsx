/*
 * Takes the place of the camera when it can't be used, because there is none, the page is insecure
 * or permission is lacking. The views share one dark layout that keeps the close and gallery
 * buttons, so a photo can still be chosen in each case. The permission view can also ask for
 * access, and after a refusal it points to the settings.
 */
import type { PropsWithChildren } from 'react';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { errorAlert } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { showAlert } from '@/platform/alert';
import { isWeb } from '@/platform/device';
import { openAppSettings } from '@/platform/systemSettings';
import { DarkThemeProvider } from '@/theme/ThemeScope';
import { HeaderButton, HeaderContainer } from './HeaderContainer';

type ViewProps = { onDismiss: () => void; onSelectFromGallery: () => void };

/**
 * The children come last, below the text, and hold the action that fits the problem.
 */
function ProblemView({
  icon,
  text,
  onDismiss,
  onSelectFromGallery,
  children,
}: PropsWithChildren<ViewProps & { icon: IconName; text: string }>) {
  return (
    <DarkThemeProvider>
      <QelView className="flex-1 items-center justify-center gap-default p-2xl">
        <HeaderContainer>
          <HeaderButton name="x" label="Close" onPress={onDismiss} />
          <HeaderButton name="image" label="Choose a photo" onPress={onSelectFromGallery} />
        </HeaderContainer>
        <Icon name={icon} size={48} color="content.secondary" />
        <QelText weight="medium" className="text-center">
          {text}
        </QelText>
        {children}
      </QelView>
    </DarkThemeProvider>
  );
}

/**
 * Neither problem can be solved from within the app, so the button repeats the gallery choice of
 * the header with a label. Both call the same onSelectFromGallery, one through the spread props.
 */
export const NoCameraView = ({ problem, ...props }: ViewProps & { problem: 'missing' | 'insecure' }) => (
  <ProblemView
    icon="camera-off"
    text={
      problem === 'missing'
        ? 'No camera found'
        : 'Browsers open the camera only at https addresses. Choose a photo instead.'
    }
    {...props}
  >
    <QelButton size="md" onPress={props.onSelectFromGallery}>
      Choose a photo
    </QelButton>
  </ProblemView>
);

const TITLE = 'Camera permission is required';

export function MissingPermissionsView({
  onRequestPermission,
  ...props
}: ViewProps & { /** Resolves to whether it is granted now. */ onRequestPermission: () => Promise<boolean> }) {
  // Has three ends. If access is granted, it just returns, and the parent has to replace this view
  // with the camera. If it is refused, an alert points to the settings. If the request itself
  // fails, the catch block reports that.
  async function request() {
    try {
      if (await onRequestPermission()) return;
    } catch (cause) {
      // The wrapper gives the report a fixed message and keeps the original error as its cause.
      // Returning here matters: going on would tell people to change a setting when the request
      // has failed for another reason.
      captureException(new Error('Failed to request camera permission', { cause }));
      return showAlert('Sorry, something went wrong. Please try again.');
    }
    // A page can't lead to the browser's settings.
    if (isWeb) return showAlert(TITLE, 'Please allow the camera for this page in your browser’s settings.');
    // Cancel leaves the camera altogether through onDismiss. Settings keeps this view open, so the
    // request can be repeated after coming back. Nothing awaits openAppSettings, so its failure
    // needs a catch of its own.
    showAlert(TITLE, 'Please enable camera access for Quorvan in the settings app to continue', [
      { text: 'Cancel', style: 'cancel', onPress: props.onDismiss },
      { text: 'Settings', onPress: () => void openAppSettings().catch(errorAlert) },
    ]);
  }

  return (
    <ProblemView icon="lock" text="Camera permission required" {...props}>
      <QelButton size="md" onPress={request}>
        Grant Permission
      </QelButton>
    </ProblemView>
  );
}
