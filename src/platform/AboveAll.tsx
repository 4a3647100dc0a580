import { useLayoutEffect, type PropsWithChildren } from 'react';
import { Modal, TextInput } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import { isIOS } from './device';

const ORIENTATIONS = ['portrait', 'landscape'] as const;
const stay = () => {};

/** Covers the whole app, its modals and sheets too. What lies beneath is kept, but neither seen nor reached. */
export function AboveAll({ children }: PropsWithChildren) {
  useLayoutEffect(() => {
    // A window of its own, as Android's, takes the keyboard by itself.
    if (!isIOS) return;
    const field = TextInput.State.currentlyFocusedInput();
    field?.blur();
    return () => field?.focus();
  }, []);

  if (isIOS) {
    return <FullWindowOverlay unstable_accessibilityContainerViewIsModal>{children}</FullWindowOverlay>;
  }
  // Android draws each modal in a window of its own, and the latest one lies on top.
  return (
    <Modal statusBarTranslucent navigationBarTranslucent supportedOrientations={ORIENTATIONS} onRequestClose={stay}>
      {children}
    </Modal>
  );
}
