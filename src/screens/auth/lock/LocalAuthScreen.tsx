/*
 * Covers the app while it is locked and asks the device to identify the person. The first prompt
 * starts by itself once the app is active. If it is refused or breaks, buttons appear for another
 * try or for signing out. Success only clears the lock flag in the store; nothing here closes the
 * screen.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { biometrics } from '@/lib/auth/biometrics';
import { captureException } from '@/lib/errors/errorService';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { useLoading } from '@/lib/hooks/useLoading';
import { useTimeoutIf } from '@/lib/hooks/useTimeoutIf';
import { AppStateStatus } from '@/platform/appState';
import { isIOS } from '@/platform/device';
import { getAppState } from '@/state/appState/selectors';
import { setUserNeedsToAuthenticateLocally } from '@/state/appState/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { logoutAction } from '@/state/user/thunks';
import { SignupButton } from '../components/SignupButton';
import { LockPicture } from './LockPicture';

/** iOS drops a prompt that is asked for in the moment in which the app becomes active. */
const PROMPT_DELAY_MS = isIOS ? 100 : 0;

/**
 * Wraps the device's answer in the shape of the `authenticate` prop, which lets stories and tests
 * put their own prompt in its place.
 */
const askDevice = async () => ({ success: await biometrics.authenticate('Unlock Quorvan') });

/** Lies over the whole app until the device vouches for the person, or they sign out. */
export function LocalAuthScreen({ authenticate = askDevice }: { authenticate?: () => Promise<{ success: boolean }> }) {
  const dispatch = useDispatch();
  const isActive = useSelector(getAppState) === AppStateStatus.Active;
  const { name } = useBiometric();
  // Set by the first attempt and not reset, so there is one automatic prompt for as long as the
  // screen is mounted.
  const [hasStarted, setHasStarted] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  const [isSigningOut, signOut] = useLoading(() => dispatch(logoutAction()));

  async function unlock() {
    setHasStarted(true);
    try {
      // Returns at once on success, so the buttons do not flash up while the lock is lifting.
      if ((await authenticate()).success) return void dispatch(setUserNeedsToAuthenticateLocally(false));
    } catch (error) {
      // A prompt that throws is reported and then treated like a refusal, so the lock stays shut.
      captureException(error, { tags: { scope: 'biometric_auth' } });
    }
    // Stays true during later attempts, which keeps the buttons in place while a new prompt is
    // open.
    setHasFailed(true);
  }
  // A system prompt can itself make the app inactive and then active again. Without `hasStarted`
  // in the condition, each return would open another prompt.
  useTimeoutIf(() => void unlock(), PROMPT_DELAY_MS, isActive && !hasStarted);

  return (
    <Screen safeArea backgroundColor="background.primary" hideFloatingDemoButton>
      <View className="flex-1 items-center justify-center gap-xl overflow-hidden">
        <LockPicture />
        <QelText role="heading" size="xl" className="font-secondary-medium">
          Quorvan is locked
        </QelText>
      </View>
      {/* The room is kept, so that the picture stays where it is when the buttons come. */}
      <View className="min-h-37 w-full max-w-prompt-padded gap-sm self-center p-xl">
        {hasFailed && (
          <>
            <SignupButton className="h-auto min-h-11 py-2xs" onPress={() => void unlock()}>
              <QelButton.Label
                numberOfLines={2}
                className="text-center leading-5"
              >{`Continue with ${name}`}</QelButton.Label>
            </SignupButton>
            <SignupButton
              variant="default"
              isLoading={isSigningOut}
              disabled={isSigningOut}
              onPress={() => void signOut()}
            >
              Sign out
            </SignupButton>
          </>
        )}
      </View>
    </Screen>
  );
}
