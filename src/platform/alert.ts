import { Alert } from 'react-native';

import type { ShowAlert } from './alertTypes';

let withdrawals = 0;

/** Shows a system alert. It belongs to no screen, so it outlives screens and changes of root. */
export const showAlert: ShowAlert = (...alert) => {
  const [, , buttons, options] = alert;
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

/** Takes back the alerts shown so far. A phone can't close one, so from now on its buttons only dismiss it. */
export function withdrawAlerts() {
  withdrawals += 1;
}
