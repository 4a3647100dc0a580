/*
 * Checks the demo mode parts against a rendered app with a chosen store state: when the floating
 * button appears, what the banner's link does, and whether the overlay covers a screen.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { Text } from 'react-native';

import { renderWithApp } from '@test/renderWithApp';

import { apiGroups } from '@/lib/rest/apiGroups';
import { showAlert } from '@/platform/alert';

import { DemoBanner } from './DemoBanner';
import { DemoHouseholdOverlay } from './DemoHouseholdOverlay';
import { FloatingDemoModeButton } from './FloatingDemoModeButton';

// With the module mocked, `showAlert` opens nothing and its calls can be read back.
jest.mock('@/platform/alert');

test.each([true, false])('the floating button follows privacy mode: %s', async (isPrivacyMode) => {
  await renderWithApp(<FloatingDemoModeButton />, { state: { persistentUi: { isPrivacyMode } } });
  // `Number` turns the flag into the expected count: one button for true, none for false.
  expect(screen.queryAllByRole('button', { name: 'Demo mode' })).toHaveLength(Number(isPrivacyMode));
});

test("the banner's link signs out, on the server too", async () => {
  // Stands in for the server call, so the test can count it without sending a request.
  const logout = jest.spyOn(apiGroups.user, 'logout').mockResolvedValue(undefined);
  const { store } = await renderWithApp(<DemoBanner />);
  await userEvent.press(screen.getByRole('button', { name: 'Sign up' }));
  expect(logout).toHaveBeenCalledTimes(1);
  expect(store.getState().user.id).toBeNull();
});

describe('a covered screen', () => {
  const profile = (
    <DemoHouseholdOverlay>
      <Text>Profile</Text>
    </DemoHouseholdOverlay>
  );

  test('is left alone in an ordinary household', async () => {
    await renderWithApp(profile);
    expect(screen.getByText('Profile')).toBeOnTheScreen();
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('is out of reach in a demo household, and says why', async () => {
    await renderWithApp(profile, { state: { user: { is_demo: true } } });
    // The text is still rendered, but under `OUT_OF_REACH`, so the query doesn't find it.
    expect(screen.queryByText('Profile')).toBeNull();
    await userEvent.press(screen.getByRole('button'));
    // The first argument of the latest alert.
    expect(jest.mocked(showAlert).mock.lastCall?.[0]).toBe('This feature is disabled in demo mode');
  });
});
