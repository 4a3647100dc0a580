/*
 * Covers when the survey opens after a sign-up, by password and through a provider. Requests are
 * stubbed, and the recorded navigation shows which screen was opened and with what props.
 */
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react-native';
import { createTestApp, renderWithApp } from '@test/renderWithApp';
import { stubFetch } from '@test/stubFetch';
import { useAuthProvider } from '../providers/useAuthProvider';
import { PasswordScreen } from './PasswordScreen';

const routeName = 'FinancialPrioritiesScreen';

const NEW_MEMBER = { id: '2', external_id: 'bo', name: 'Bo Lind', email: 'bo@example.com', token: 'new' };

test('the password step opens the survey', async () => {
  // Every request gets this same answer.
  stubFetch(() => ({ body: NEW_MEMBER }));
  const { opened } = await renderWithApp(<PasswordScreen />, {
    state: { register: { email: 'bo@example.com', code: '1' } },
  });
  // The password has to meet all the rules, because the next line waits for an enabled button.
  await fireEvent.changeText(screen.getByLabelText('Password'), 'quiet-harbour-7');
  await fireEvent.press(await screen.findByRole('button', { name: 'Create account', disabled: false }));
  await waitFor(() => expect(opened).toEqual([{ as: 'push', routeName, props: {} }]));
});

// The flags decide: a new member gets one survey with name and `skipVerification`, a known one
// gets none.
test.each([
  ['new', { exists: false, is_new: true }, [{ name: 'Bo Lind', skipVerification: true }]],
  ['known', { exists: true, is_new: false }, []],
])("a provider's %s member", async (_, flags, surveys) => {
  stubFetch(() => ({ body: { ...NEW_MEMBER, ...flags } }));
  const { wrapper, opened, store } = await createTestApp();
  const { result } = await renderHook(() => useAuthProvider({ provider: 'apple' }), { wrapper });
  await act(() => result.current.authenticate({ idToken: 'token', skipConfirmation: true }));
  // Both rows must end signed in, so an empty list can't merely mean that the sign-in failed.
  expect(store.getState().user.id).toBe('2');
  expect(opened.map(({ props }) => props)).toEqual(surveys);
});
