/*
 * Follows the screen's main button through a refusal and then a grant, with the phone's permission
 * request and settings replaced by spies.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { settings } from '@/lib/settings';
import { push } from '@/platform/push';
import * as systemSettings from '@/platform/systemSettings';
import { renderWithApp } from '@test/renderWithApp';
import { EnableNotificationsScreen } from './EnableNotificationsScreen';

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }));

test('the button asks for permission, then opens the system’s settings if refused, and ends it if granted', async () => {
  // With push off the screen would take the permission as enabled and show 'Done' at once, with
  // nothing to ask.
  jest.replaceProperty(settings, 'isPushOn', true);
  const ask = jest.spyOn(push, 'requestPermission').mockResolvedValue(false);
  const openSettings = jest.spyOn(systemSettings, 'openAppSettings').mockResolvedValue();
  const { close, store } = await renderWithApp(<EnableNotificationsScreen />);

  await press('Turn on notifications');
  await waitFor(() => expect(store.getState().device.notificationsEnabled).toBe('Disabled'));
  await press('Open settings to allow them');
  // Still one request after two presses: once refused, the button leads to the system's settings
  // and doesn't ask again.
  expect(ask).toHaveBeenCalledTimes(1);
  expect(openSettings).toHaveBeenCalledTimes(1);
  expect(close).not.toHaveBeenCalled();
  await screen.unmount();

  ask.mockResolvedValue(true);
  // Starts over from an unknown permission, as the first label being back shows.
  const second = await renderWithApp(<EnableNotificationsScreen />);
  await press('Turn on notifications');
  await userEvent.press(await screen.findByRole('button', { name: 'Done' }));
  expect(second.close).toHaveBeenCalledTimes(1);
});
