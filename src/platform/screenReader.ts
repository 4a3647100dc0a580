/*
 * Starts from false, asks once for the present state, and follows changes until the component
 * unmounts.
 */
import { useEffect, useState } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Whether VoiceOver or TalkBack runs. They take swipes for themselves. */
export function useIsScreenReaderOn() {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    // A "no" is passed over: it would repeat the first state, or undo a change heard of meanwhile.
    AccessibilityInfo.isScreenReaderEnabled().then(
      (isEnabled) => isEnabled && setIsOn(true),
      () => {},
    );
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setIsOn);
    return () => subscription.remove();
  }, []);
  return isOn;
}
