interface Phone {
  os: 'ios' | 'android';
  width: number;
  height: number;
  /** The height of the status bar, which holds the notch or the camera. */
  top: number;
  /** The height of the home indicator, or of Android's buttons. */
  bottom: number;
}

const IPHONE: Phone = { os: 'ios', width: 390, height: 844, top: 47, bottom: 34 };
const ANDROID: Phone = { os: 'android', width: 412, height: 915, top: 45, bottom: 24 };
/** An older one, with three buttons. */
const SMALL_ANDROID: Phone = { os: 'android', width: 360, height: 640, top: 24, bottom: 48 };

/** A phone as its owner has set it. */
export interface Look extends Phone {
  isDark?: boolean;
  textScale?: number;
}

/** What each screen is looked at on. */
export const LOOKS: Record<string, Look> = {
  iphone: IPHONE,
  'iphone-dark': { ...IPHONE, isDark: true },
  android: ANDROID,
  'android-dark': { ...ANDROID, isDark: true },
  'small-android': SMALL_ANDROID,
  'small-android-large-text': { ...SMALL_ANDROID, textScale: 1.3 },
};
