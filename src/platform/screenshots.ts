import * as ScreenCapture from 'expo-screen-capture';

import { isIOS } from './device';

export function onScreenshot(listener: () => void): () => void {
  const subscription = ScreenCapture.addScreenshotListener(listener);
  return () => subscription.remove();
}

const allow = isIOS ? ScreenCapture.disableAppSwitcherProtectionAsync : ScreenCapture.allowScreenCaptureAsync;
const prevent = isIOS
  ? () => ScreenCapture.enableAppSwitcherProtectionAsync(1)
  : () => ScreenCapture.preventScreenCaptureAsync();

/** Keeps the app's content out of the app switcher. Android can only do so by refusing screenshots too. */
export async function setContentProtected(isProtected: boolean): Promise<void> {
  // The package would pass over a second request, though Android may have made a new screen since. Both are asked for at
  // once, so that nothing shows in between.
  await Promise.all([allow(), isProtected && prevent()]);
}
