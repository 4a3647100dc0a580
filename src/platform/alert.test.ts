/*
 * Checks that withdrawing disarms the buttons of an open alert without affecting later ones.
 */
import { Alert } from 'react-native';

import { showAlert, withdrawAlerts } from './alert';

test('a withdrawn alert can only be dismissed, and the next one acts again', () => {
  const shown = jest.spyOn(Alert, 'alert');
  const [remove, onDismiss] = [jest.fn(), jest.fn()];
  const ask = () => showAlert('Delete?', undefined, [{ text: 'Delete', onPress: remove }], { onDismiss });
  // Presses the first button as the system got it, so with the handler that `showAlert` wrapped.
  const press = () => shown.mock.lastCall?.[2]?.[0]?.onPress?.();

  ask();
  withdrawAlerts();
  press();
  expect(remove).not.toHaveBeenCalled();
  expect(onDismiss).toHaveBeenCalledTimes(1);

  ask();
  press();
  expect(remove).toHaveBeenCalledTimes(1);
});
