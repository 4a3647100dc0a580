import { Keyboard } from 'react-native';

/** Tells when the on-screen keyboard has appeared or gone. Returns the function that stops listening. */
export function onKeyboardVisibilityChange(listener: (isVisible: boolean) => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', () => listener(true)),
    Keyboard.addListener('keyboardDidHide', () => listener(false)),
  ];
  return () => subscriptions.forEach((subscription) => subscription.remove());
}

/** Whether a field that takes the focus brings up a keyboard that covers half the screen. */
export const hasScreenKeyboard = true;
