import * as ScreenCapture from 'expo-screen-capture';

import { isIOS } from './device';

export function onScreenshot(listener: () => void): () => void {
  const subscription = ScreenCapture.addScreenshotListener(listener);
  return () => subscription.remove();
}

/** Keeps the app's content out of the app switcher. Android can only do so by refusing screenshots too. */
export function setContentProtected(isProtected: boolean): Promise<void> {
  if (isIOS) {
    return isProtected
      ? ScreenCapture.enableAppSwitcherProtectionAsync(1)
      : ScreenCapture.disableAppSwitcherProtectionAsync();
  }
  return isProtected ? ScreenCapture.preventScreenCaptureAsync() : ScreenCapture.allowScreenCaptureAsync();
}
