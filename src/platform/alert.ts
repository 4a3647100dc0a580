import { Alert } from 'react-native';

import type { ShowAlert } from './alertTypes';

let withdrawals = 0;
/** Those that wait for a cover to go; nothing while there is none. */
let waiting: Parameters<ShowAlert>[] | undefined;

/** Shows a system alert. It belongs to no screen, so it outlives screens and changes of root. */
export const showAlert: ShowAlert = (...alert) => {
  const [, , buttons, options] = alert;
  if (waiting && !options?.isAboveCover) return void waiting.push(alert);

  const withdrawalsBefore = withdrawals;
  if (buttons) {
    alert[2] = buttons.map((button) => {
      const { onPress, style } = button;
      if (!onPress || style === 'cancel') return button;
      return { ...button, onPress: () => (withdrawals === withdrawalsBefore ? onPress() : options?.onDismiss?.()) };
    });
  }
  Alert.alert(...alert);
};

/** Takes back the alerts so far. A phone can't close one, so from now on its buttons only dismiss it. */
export function withdrawAlerts() {
  withdrawals += 1;
  for (const [, , buttons, options] of waiting?.splice(0) ?? []) {
    (buttons?.find(({ style }) => style === 'cancel')?.onPress ?? options?.onDismiss)?.();
  }
}

/** Keeps alerts back while something covers the app. One that is open already can only be dismissed. */
export function holdAlerts(areHeld: boolean) {
  const held = waiting ?? [];
  waiting = areHeld ? held : undefined;
  if (areHeld) withdrawals += 1;
  else held.forEach((alert) => showAlert(...alert));
}
