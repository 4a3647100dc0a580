/*
 * Checks that a failed provider sign-in is told on the screen itself rather than in an alert.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { googleSignIn } from '@/platform/googleSignIn';
import { settings } from '@/lib/settings';
import { Alert } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { SessionEndedScreen } from './SessionEndedScreen';

// Replaced by an empty component, so the test needs no real captcha widget.
jest.mock('@/platform/Recaptcha', () => ({ Recaptcha: () => null }));

test('says there what went wrong in the window of a provider, since no alert can be seen', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  // Client ids and a supported platform are set up so that the Google button appears; its sign-in
  // is then made to fail.
  jest.replaceProperty(settings, 'google', { webClientId: 'web', iosClientId: 'ios' });
  jest.spyOn(googleSignIn, 'isSupported').mockResolvedValue(true);
  jest.spyOn(googleSignIn, 'signIn').mockRejectedValue(new Error('The window could not open'));
  await renderWithApp(<SessionEndedScreen />);

  await fireEvent.press(await screen.findByRole('button', { name: 'Continue with Google' }));
  expect(await screen.findByText(/^Sorry, something went wrong/)).toBeVisible();
  expect(alert).not.toHaveBeenCalled();
});
