import * as Haptics from 'expo-haptics';
import { Platform } from 'react-native';

const effects = {
  selection: () => Haptics.selectionAsync(),
  impactLight: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light),
  impactMedium: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium),
  impactHeavy: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Heavy),
  notificationSuccess: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  notificationWarning: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Warning),
  notificationError: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
};

type HapticKind = keyof typeof effects;

/** Plays a haptic effect where the device has them. Browsers stay still: their only effect is a coarse buzz. */
export function triggerHaptic(kind: HapticKind = 'impactLight') {
  if (Platform.OS === 'web') return;
  effects[kind]().catch(() => {
    // A device without a haptic engine is no failure.
  });
}
