/*
 * Checks the lock screen's automatic prompt, its failure and the unlocking by hand.
 */
import { passTime } from '@test/passTime';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { errorReports } from '@/lib/errors/errorService';
import { setAppState } from '@/state/appState/slice';
import { renderWithApp } from '@test/renderWithApp';
import { LocalAuthScreen } from './LocalAuthScreen';

test('prompts once when the app is active, and a prompt that breaks leaves the lock shut', async () => {
  jest.useFakeTimers();
  // The first call breaks as a missing sensor might; later ones succeed, so the press at the end
  // can unlock.
  const authenticate = jest.fn().mockRejectedValueOnce(new Error('No sensor')).mockResolvedValue({ success: true });
  const { store } = await renderWithApp(<LocalAuthScreen authenticate={authenticate} />, {
    state: { appState: { appState: 'background', userNeedsToAuthenticateLocally: true } },
  });
  const isLocked = () => store.getState().appState.userNeedsToAuthenticateLocally;
  async function moveTo(status: 'active' | 'background') {
    await act(() => store.dispatch(setAppState(status)));
    // A second is well beyond the prompt's delay of at most 100 ms, so a prompt that was due has
    // run by now.
    await passTime(1000);
  }

  await moveTo('background');
  expect(authenticate).not.toHaveBeenCalled();
  // Coming back to the app a second time must not prompt again: the count stays at one although
  // the first prompt failed.
  for (const status of ['active', 'background', 'active'] as const) await moveTo(status);
  expect(authenticate).toHaveBeenCalledTimes(1);
  expect(isLocked()).toBe(true);
  expect(errorReports.getRecent().at(-1)?.tags).toMatchObject({ scope: 'biometric_auth' });

  await fireEvent.press(screen.getByRole('button', { name: 'Continue with Touch ID' }));
  await waitFor(() => expect(isLocked()).toBe(false));
});
