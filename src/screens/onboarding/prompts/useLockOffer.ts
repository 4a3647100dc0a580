/*
 * Keeps the app lock in step with biometric enrolment while the calling component is mounted. The
 * first answer comes from a check on mount, which also reports the screen view; later ones come
 * from a check at each return to the app. Both end in takeAnswer, which weighs the new answer
 * against the previous one in state and a ref that remembers the automatic switch-on.
 */
import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { analytics, track } from '@/lib/analytics/analytics';
import { biometrics } from '@/lib/auth/biometrics';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { useDispatch } from '@/state/hooks';
import { setBiometricSetupInProgress } from '@/state/register/slice';
import { AnalyticsEventNames } from '@common/constants/analytics';

const ENTRY_POINT = 'onboarding';

export const getSheetState = (isEnrolled?: boolean) => (isEnrolled ? 'ready_to_enable' : 'needs_system_permission');

/** Asks again whenever the person comes back to the app, perhaps from the system's settings. */
function useRecheckBiometricEnrollment(onAnswer: (isEnrolled: boolean) => void) {
  // Runs the latest render's callback, so the listener is subscribed once and takeAnswer still
  // compares with the current isEnrolled.
  const answer = useEffectEvent(onAnswer);
  useEffect(() => {
    let isListening = true;
    const stop = onAppStateChange((status) => {
      if (status !== AppStateStatus.Active) return;
      // A failed check is swallowed, which leaves the last answer standing. An answer that arrives
      // after unmount is dropped.
      biometrics.isEnrolled().then((isEnrolled) => isListening && answer(isEnrolled), noop);
    });
    return () => {
      isListening = false;
      stop();
    };
  }, []);
}

/** Turns the app lock on, once, as soon as biometrics are enrolled, and off when they no longer are. */
export function useLockOffer() {
  const dispatch = useDispatch();
  const { isEnabled, toggle } = useBiometric();
  const [isEnrolled, setIsEnrolled] = useState<boolean>();
  const hasEnabled = useRef(false);

  function setEnabled(enabled: boolean) {
    toggle(enabled);
    track(AnalyticsEventNames.LocalAuthenticationSettingUpdated, { enabled, entry_point: ENTRY_POINT });
  }

  function takeAnswer(isEnrolledNow: boolean) {
    if (isEnrolledNow && !hasEnabled.current) {
      hasEnabled.current = true;
      setEnabled(true);
    }
    // isEnrolled is still the previous answer here, so only true to false turns the lock off;
    // undefined to false does nothing. Calling toggle directly means no setting event is tracked.
    if (isEnrolled && !isEnrolledNow) toggle(false);
    setIsEnrolled(isEnrolledNow);
  }
  useRecheckBiometricEnrollment(takeAnswer);

  const takeFirstAnswer = useEffectEvent((answer: boolean) => {
    analytics.screen('LocalAuthSetup', { sheet_state: getSheetState(answer), entry_point: ENTRY_POINT });
    takeAnswer(answer);
  });

  useEffect(() => {
    let isOpen = true;
    // While this is set, a trip to the system's settings doesn't lock the app.
    dispatch(setBiometricSetupInProgress(true));
    // A failed first check counts as not enrolled, so the screen view is still reported and
    // isEnrolled doesn't stay undefined.
    void biometrics
      .isEnrolled()
      .catch(() => false)
      .then((answer) => isOpen && takeFirstAnswer(answer));
    return () => {
      isOpen = false;
      dispatch(setBiometricSetupInProgress(false));
    };
  }, [dispatch]);

  return { isEnrolled, isEnabled, setEnabled };
}
