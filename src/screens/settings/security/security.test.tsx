/*
 * Tests the security settings, the deletion of a household and the two screens for changing an
 * email address. Each test renders a real screen with canned answers, then looks at the text, the
 * alerts, the requests sent and the store. Native alerts can't be pressed in a test, so the helper
 * choose calls the button's handler from the recorded call. The biometrics object is spied on,
 * which lets a test decide what the device says.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { Common_DeleteHouseholdDocument, Common_GetMeDocument, UserHouseholdRole } from '@common/generated/graphql';
import { biometrics } from '@/lib/auth/biometrics';
import { announceChanges } from '@/lib/graphQl/changes';
import { apiGroups } from '@/lib/rest/apiGroups';
import { GET_SUPPORT_TEAM } from '@/screens/support/useSupportTeam';
import { answer, renderWithApp } from '@test/renderWithApp';
import { ChangeEmailFormScreen } from './ChangeEmailFormScreen';
import { ChangeEmailVerificationScreen } from './ChangeEmailVerificationScreen';
import { SecuritySettingsScreen } from './SecuritySettingsScreen';

/**
 * An owner with a password and nothing pending. Tests spread their changes over it, so each one
 * names just what differs.
 */
const ME = {
  id: '1',
  email: 'ada@example.com',
  hasPassword: true,
  hasMfaOn: false,
  householdRole: UserHouseholdRole.OWNER,
  externalAuthProviderNames: [],
  pendingEmailUpdateVerification: null,
  activeSupportAccountAccessGrant: null,
};

const supportTeam = (canSeeAccounts: boolean) => answer(GET_SUPPORT_TEAM, { contactFormData: { canSeeAccounts } });

const openSecurity = (changes: object = {}, state?: object, canSeeAccounts = true) =>
  renderWithApp(<SecuritySettingsScreen />, {
    answers: [answer(Common_GetMeDocument, { me: { ...ME, ...changes } }), supportTeam(canSeeAccounts)],
    state,
  });

/** Presses the button of the newest alert. */
const choose = (alert: jest.SpyInstance, text: string) =>
  (alert.mock.lastCall?.[2] as { text: string; onPress?: () => void }[])
    .find((each) => each.text === text)
    ?.onPress?.();

// Each row lists a user, the changes to ME, the texts that must appear and those that must not.
// The texts become patterns, so "Enter the code" also finds the longer title of that row.
test.each<[string, object, string[], string[]]>([
  ['an owner', {}, ['Change password', 'Off', 'Delete household'], ['Create a password', /Enter the code/.source]],
  ['a member', { householdRole: UserHouseholdRole.MEMBER }, ['Change password'], ['Delete household']],
  ['one without a password', { hasPassword: false }, ['Create a password'], ['Change password']],
  [
    'one who changes the address',
    { pendingEmailUpdateVerification: { email: 'new@example.com' } },
    ['Enter the code', 'Sent to new@example.com'],
    [],
  ],
])('%s sees what concerns them', async (_who, changes, shown, hidden) => {
  await openSecurity(changes);
  // Goes before the check for hidden texts, because findByText waits for the page to load. On the
  // skeleton the hidden texts would be missing anyway, and that check would prove nothing.
  for (const text of shown) expect(await screen.findByText(new RegExp(text))).toBeOnTheScreen();
  for (const text of hidden) expect(screen.queryByText(new RegExp(text))).toBeNull();
});

test.each([true, false])('support can be let in only where somebody would come: %s', async (canSeeAccounts) => {
  await openSecurity({}, undefined, canSeeAccounts);
  expect(await screen.findByText('Contact support')).toBeOnTheScreen();
  // Looked up by name, because the app lock can put another switch on the same page.
  expect(screen.queryAllByRole('switch', { name: /Let support see/ })).toHaveLength(canSeeAccounts ? 1 : 0);
});

test('the app lock turns itself off again while no face or finger is set up', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(false);
  const { store } = await openSecurity({}, { device: { hasFaceId: true } });
  // Subscribing after the screen has opened leaves out the dispatches of the start. The listener
  // runs after each dispatch, so the expected [true, false] means the setting went on, came off
  // again, and nothing else was dispatched in between.
  const values: boolean[] = [];
  store.subscribe(() => values.push(store.getState().appSettings.isLocalAuthenticationEnabled));
  await userEvent.press(await screen.findByRole('switch', { name: /^Use / }));
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toMatch('not currently enrolled'));
  expect(values).toEqual([true, false]);
});

describe('deleting the household', () => {
  // Opens the screen, presses the row and agrees to the alert. The server's answer is a refusal,
  // so a test that gets as far as the request sees the failure path.
  async function confirmDeletion() {
    const alert = jest.spyOn(Alert, 'alert');
    const app = await renderWithApp(<SecuritySettingsScreen />, {
      answers: [
        answer(Common_GetMeDocument, { me: ME }),
        supportTeam(false),
        answer(Common_DeleteHouseholdDocument, {
          deleteHousehold: { deleted: false, errors: { message: 'Not today.' } },
        }),
      ],
      state: { user: { household: { id: 'home', external_id: 'home' } } },
    });
    await userEvent.press(await screen.findByRole('button', { name: 'Delete household' }));
    // The handler starts the deletion without returning its promise, so act can't wait for the end
    // of it. Callers therefore use waitFor on what they expect.
    await act(() => choose(alert, 'Delete household'));
    return { ...app, alert };
  }

  test('that is refused is told, and signs nobody out', async () => {
    // A device that can't authenticate skips the prompt, so the request goes out and the refusal
    // comes from the server.
    jest.spyOn(biometrics, 'canAuthenticate').mockResolvedValue(false);
    const { alert, store, requestsOf } = await confirmDeletion();
    await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe('Error deleting household'));
    expect(requestsOf(Common_DeleteHouseholdDocument)).toEqual([{ input: { householdId: 'home' } }]);
    // The user is still in the store, which shows that the sign-out after a successful deletion
    // wasn't reached.
    expect(store.getState().user.id).toBe('1');
  });

  // The same press with two outcomes of the prompt: a recognised user sends one request, an
  // unrecognised one sends none.
  test.each([
    ['whom the device knows', true, 1],
    ['nobody else', false, 0],
  ])('is for %s', async (_who, isKnown, requestCount) => {
    jest.spyOn(biometrics, 'canAuthenticate').mockResolvedValue(true);
    // mockClear drops calls the spy may still hold from the row before, which would spoil the
    // count of one below.
    const authenticate = jest.spyOn(biometrics, 'authenticate').mockClear().mockResolvedValue(isKnown);
    const { requestsOf } = await confirmDeletion();
    await waitFor(() => expect(authenticate).toHaveBeenCalledTimes(1));
    // Lets the steps queued behind the prompt run. Without it, zero requests could just mean that
    // the request hadn't been sent yet.
    await act(async () => {});
    expect(requestsOf(Common_DeleteHouseholdDocument)).toHaveLength(requestCount);
  });
});

test('who signs in with Apple or Google reads why the address stays, and how to disconnect them', async () => {
  const me = { hasPassword: true, externalAuthProviderNames: ['apple', 'google'] };
  const { setAnswer } = await renderWithApp(<ChangeEmailFormScreen externalAuthProviderNames={['apple', 'google']} />, {
    answers: [answer(Common_GetMeDocument, { me })],
  });
  // Two disabled buttons are expected, one for each connected provider.
  const names = screen.getAllByRole('button', { disabled: true }).map(({ props }) => props.accessibilityLabel);
  expect(names).toHaveLength(2);
  expect(screen.getByText('Apple is connected')).toBeOnTheScreen();
  expect(screen.queryByText('New email')).toBeNull();
  expect(screen.getByRole('button', { name: 'Disconnect in your browser' })).toBeOnTheScreen();

  // The prop still names both providers, while the new answer names none. If the email field
  // appears after the announcement, the screen follows the fresh answer and not the prop it was
  // opened with.
  setAnswer(answer(Common_GetMeDocument, { me: { ...me, externalAuthProviderNames: [] } }));
  await act(() => announceChanges('household'));
  expect(await screen.findByText('New email')).toBeOnTheScreen();
});

test('once the code is accepted, the store knows the new address', async () => {
  // Accepting the code returns nothing, so the new address has to come from the getUser answer
  // below.
  const verify = jest.spyOn(apiGroups.user, 'verifyNewEmail').mockResolvedValue(undefined);
  const user = { id: '1', external_id: 'ada', name: 'Ada', email: 'new@example.com' };
  jest.spyOn(apiGroups.user, 'getUser').mockResolvedValue(user);
  const { store, opened, requestsOf } = await renderWithApp(
    <ChangeEmailVerificationScreen newEmail="new@example.com" />,
  );
  await fireEvent.changeText(screen.getByLabelText('Code'), '123456');
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  // Waits for the navigation, the visible end of the save, before looking at the call, the store
  // and the single GraphQL read of the user.
  await waitFor(() => expect(opened).toMatchObject([{ as: 'push', routeName: 'SecuritySettings' }]));
  expect(verify).toHaveBeenCalledWith({ newEmail: 'new@example.com', code: '123456' });
  expect(store.getState().user.email).toBe('new@example.com');
  expect(requestsOf(Common_GetMeDocument)).toHaveLength(1);
});
