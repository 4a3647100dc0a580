/*
 * Lets a member switch notification types during the set-up and settle the phone's permission with
 * one button at the foot. The permission decides that button: unknown asks, disabled opens the
 * system's settings, enabled closes the modal. Asking goes through a dispatched thunk and the
 * answer is read from the store, so the button changes without state kept here. Each row saves its
 * own switch, so 'Done' has nothing left to submit.
 */
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { errorAlert } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { settings } from '@/lib/settings';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { openAppSettings } from '@/platform/systemSettings';
import { getNotificationsEnabled } from '@/state/device/selectors';
import { NotificationPermissionsState } from '@/state/device/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { useNotificationPreferences } from '../preferences/useNotificationPreferences';
import { requestNotificationPermissions } from '../thunks';
import { NotificationListItem } from './NotificationListItem';

const { Unknown, Disabled } = NotificationPermissionsState;

export function EnableNotificationsScreen() {
  const dispatch = useDispatch();
  const { dismissModal } = useNavigation();
  const storedPermission = useSelector(getNotificationsEnabled);
  // Where push is off there is no permission to settle, so it counts as enabled: the main button
  // reads 'Done' from the start, and the bar leaves out its own.
  const permission = settings.isPushOn ? storedPermission : NotificationPermissionsState.Enabled;
  const { preferences, error, refetch } = useNotificationPreferences();
  // An error that comes beside a loaded list isn't passed on, so the rows stay in use.
  const { screenError } = useScreenRetry({ error: !preferences && error, retryFn: refetch });
  // isAsking holds the button disabled while the request runs, so a second press can't start
  // another.
  const [isAsking, ask] = useLoading(() => dispatch(requestNotificationPermissions()));

  // Each permission state needs an entry, since the lookup below is destructured at once and would
  // throw on a state without one. Opening the settings can fail after the press has returned, so
  // its rejection is caught here and shown as an alert.
  const buttons = {
    [Unknown]: { label: 'Turn on notifications', onPress: () => void ask() },
    [Disabled]: { label: 'Open settings to allow them', onPress: () => void openAppSettings().catch(errorAlert) },
    [NotificationPermissionsState.Enabled]: { label: 'Done', onPress: dismissModal },
  };
  const { label, onPress } = buttons[permission];

  return (
    <Screen backgroundColor="background.primary" screenError={screenError}>
      {/* Whoever wants no notifications on the phone can still leave with the choices made here. */}
      <NavBar
        right={
          permission !== NotificationPermissionsState.Enabled && {
            text: 'Done',
            color: 'content.link',
            onPress: dismissModal,
          }
        }
      />
      {preferences ? (
        <ScrollView className="flex-1">
          <View className="w-full max-w-prompt gap-xl self-center py-xl">
            <View className="px-xl">
              <OnboardingHeader centered title="Select notifications" subtitle="You can change this in the settings." />
            </View>
            <View className="border-t border-divider-primary">
              {preferences.map((preference) => (
                <NotificationListItem key={preference.id} notificationPreference={preference} />
              ))}
            </View>
          </View>
        </ScrollView>
      ) : (
        <LoadingArea />
      )}
      <PageFooter>
        <QelButton size="lg" variant="primary" isLoading={isAsking} disabled={isAsking} onPress={onPress}>
          {label}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
