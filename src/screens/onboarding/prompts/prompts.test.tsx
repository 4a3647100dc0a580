/*
 * Checks which prompt opens after signup for several mixes of experiment arm, biometrics, partner
 * answer and push, and how the app lock reacts when enrolment changes. The first test finishes
 * signup through one hook and then mounts the prompt hook with the same wrapper, so what the first
 * leaves behind decides what the second opens. The second test fakes the enrolment answer and
 * replays the app state listener.
 */
import { act, renderHook, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { biometrics } from '@/lib/auth/biometrics';
import { settings } from '@/lib/settings';
import { createTestApp, renderWithApp } from '@test/renderWithApp';
import { useSignupCompletion } from '../survey/useSignupCompletion';
import { EnableBiometricAuthScreen } from './EnableBiometricAuthScreen';
import { usePromptsAfterSignup } from './promptChain';

test.each([
  // experiment, biometrics, partner, push, first prompt
  ['va', true, true, true, ['EnableBiometricAuthScreen']],
  ['va', false, true, true, ['PartnerInviteScreen']],
  ['ca', true, true, true, ['PartnerInviteScreen']],
  ['ca', true, false, true, ['InitialPermissionRequestModal']],
  // Nobody is asked to permit notifications that can't come.
  ['ca', true, false, false, []],
])(
  'arm %s, biometrics %s, partner %s, push %s: %j comes, once',
  async (arm, hasTouchId, hasPartner, hasPush, first) => {
    jest.replaceProperty(settings, 'isPushOn', hasPush);
    const { wrapper, opened } = await createTestApp({
      flags: { 'exp-security-biometric': arm },
      state: { device: { hasTouchId }, register: { manageFinancesWithPartner: hasPartner } },
    });
    const { result } = await renderHook(useSignupCompletion, { wrapper });
    await act(() => result.current.finishSignup());

    // Mounted twice on purpose: a prompt that opened again on the second mount would make the list
    // longer than expected.
    await renderHook(usePromptsAfterSignup, { wrapper });
    await renderHook(usePromptsAfterSignup, { wrapper });
    expect(opened.map((prompt) => prompt.routeName)).toEqual(first);
  },
);

test('the lock follows what is enrolled in the system’s settings, but turns itself on only once', async () => {
  const isEnrolled = jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(false);
  const listen = jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove: jest.fn() });
  const { store } = await renderWithApp(<EnableBiometricAuthScreen />);
  const isLockOn = () => store.getState().appSettings.isLocalAuthenticationEnabled;

  async function comeBack(isEnrolledNow: boolean) {
    isEnrolled.mockResolvedValue(isEnrolledNow);
    // Calls the listener registered last, as a return to the app would. The text awaited next
    // shows that the new answer was rendered before the lock is read.
    await act(() => listen.mock.lastCall?.[1]('active'));
    await screen.findByText(isEnrolledNow ? 'Done' : 'Enable in Settings');
    return isLockOn();
  }

  await waitFor(() => expect(screen.getByRole('switch')).toBeDisabled());
  expect(store.getState().register.isBiometricSetupInProgress).toBe(true);
  // The items are evaluated from left to right, so the trips happen in turn. Enrolling turns the
  // lock on, removal turns it off, and enrolling again leaves it off because the one automatic
  // switch-on is spent.
  expect([isLockOn(), await comeBack(true), await comeBack(false), await comeBack(true)]).toEqual([
    false,
    true,
    false,
    false,
  ]);

  await screen.unmount();
  expect(store.getState().register.isBiometricSetupInProgress).toBe(false);
});
