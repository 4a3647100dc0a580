/*
 * Tests the icon screen against a mocked icon manager: a press checks the icon and passes its name
 * on, and a refusal is followed by a call that restores the first icon.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import { AppIconManager } from '@/platform/appIcon';
import { renderWithApp } from '@test/renderWithApp';
import { CustomizeIconSettingsScreen } from './CustomizeIconSettingsScreen';

test('an icon is marked at once, and the first one comes back when the system refuses', async () => {
  const setIcon = jest.spyOn(AppIconManager!, 'setAlternateIconName').mockResolvedValue();
  const { store } = await renderWithApp(<CustomizeIconSettingsScreen />);
  expect(screen.getByRole('radio', { name: 'Default' })).toBeChecked();

  await userEvent.press(screen.getByRole('radio', { name: 'Mint' }));
  expect(screen.getByRole('radio', { name: 'Mint' })).toBeChecked();
  expect(setIcon.mock.calls).toEqual([['AppIcon-Mint']]);

  // Only the next call is refused. `mockClear` forgets the earlier calls but keeps the resolving
  // mock, so the restoring call, recorded as `[]`, succeeds.
  setIcon.mockClear().mockRejectedValueOnce(new Error('Refused'));
  await userEvent.press(screen.getByRole('radio', { name: 'Pride' }));
  await waitFor(() => expect(setIcon.mock.calls).toEqual([['AppIcon-Pride'], []]));
  expect(store.getState().persistentUi.alternateAppIconName).toBe('AppIcon-Pride');
});
