import { Platform } from 'react-native';
import type { Options } from './layer/types';

/** The size of every top-bar icon. */
export const NAV_BUTTON_SIZE = 24;

/** `HEIGHT` is the top bar's; on iOS it includes a status bar of 20 points. */
export const Header = { HEIGHT: Platform.select({ ios: 64, android: 56, default: 64 }) };

export const hideHeader = { topBar: { visible: false } } satisfies Options;

export const transparentHeader = {
  topBar: { background: { color: 'transparent' }, drawBehind: true },
} satisfies Options;

/** For a screen that has an X wherever it is opened, such as a chooser. */
export const hideBackButton = { topBar: { backButton: { visible: false } } } satisfies Options;

const gestures = (isOn: boolean): Options => ({
  hardwareBack: { popStackOnPress: isOn, dismissModalOnPress: isOn },
  popGesture: isOn,
  modal: { swipeToDismiss: isOn },
});

/** The screen cannot be left by a swipe, the back button or Escape. */
export const disableGestures = gestures(false);
export const enableGestures = gestures(true);
