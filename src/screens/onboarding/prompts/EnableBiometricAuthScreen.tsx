/*
 * Offers the app lock after a sign-up. With biometrics enrolled on the device, the member can turn
 * the switch and press "Done"; without, the switch is off and disabled, and the button leads to
 * the system's settings. Both ways out of the prompt go through `finish`, which hands over to the
 * next one.
 */
import { View } from 'react-native';
import { Switch } from '@/components/kit/inputs/Switch';
import { Icon } from '@/components/kit/media/Icon';
import { QelExternalLinkIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { errorAlert } from '@/lib/errors/alerts';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { useNavigation } from '@/navigation/useNavigation';
import { openAppSettings } from '@/platform/systemSettings';
import { SignupButton } from '@/screens/auth/components/SignupButton';
import { BiometricEventNames } from '@common/constants/analytics';
import { useTriggerPostBiometricFlow } from './promptChain';
import { PromptSheet } from './PromptSheet';
import { getSheetState, useLockOffer } from './useLockOffer';

/**
 * Leaves the prompt open, so that it is still there when the member comes back from the settings.
 */
function openSettings() {
  track(BiometricEventNames.EnableInSettingsClicked);
  openAppSettings().catch(errorAlert);
}

export function EnableBiometricAuthScreen() {
  const { dismissModal } = useNavigation();
  const triggerPostBiometricFlow = useTriggerPostBiometricFlow();
  const { name, deviceHasFaceId } = useBiometric();
  const { isEnrolled, isEnabled, setEnabled } = useLockOffer();
  // Nothing is drawn until the enrolment is known, which avoids a flash of the wrong button. The
  // hooks stand above this return because React needs them called in the same order on each
  // render.
  if (isEnrolled === undefined) return null;

  // The modal is dismissed before the next flag is raised, since that flag makes the root open
  // another screen.
  function finish() {
    dismissModal();
    triggerPostBiometricFlow();
  }

  // Closing counts as a dismissal in analytics, but the chain still goes on to the partner or to
  // notifications.
  function close() {
    track(BiometricEventNames.SetupDismissed, { sheet_state: getSheetState(isEnrolled) });
    finish();
  }

  const title = `Use ${name}`;
  return (
    <PromptSheet
      title={title}
      text={`Quickly access Quorvan with your device's ${name} for an added layer of security`}
      onClose={close}
      picture={
        <View className="size-24 items-center justify-center rounded-2xl bg-background-brand-subtle">
          <Icon name={deviceHasFaceId ? 'face-id' : 'touch-id'} size={48} color="content.brand" />
        </View>
      }
      buttons={
        isEnrolled ? (
          <SignupButton onPress={finish}>Done</SignupButton>
        ) : (
          <SignupButton endIcon={<QelExternalLinkIcon size="md" />} onPress={openSettings}>
            Enable in Settings
          </SignupButton>
        )
      }
    >
      <View className="min-h-14 flex-row items-center gap-sm rounded-lg border border-border-primary px-default py-xs">
        <QelText className="flex-1">{title}</QelText>
        <Switch aria-label={title} value={isEnrolled && isEnabled} disabled={!isEnrolled} onValueChange={setEnabled} />
      </View>
    </PromptSheet>
  );
}
