import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { apiGroups } from '@/lib/rest/apiGroups';
import { getApiUrl } from '@/state/appSettings/selectors';
import { Common_GetActAsUserExternalIdDocument } from '@common/generated/graphql';
import { answer, createTestApp, renderWithApp } from '@test/renderWithApp';
import { DebugFeatureFlagScreen } from './flags/DebugFeatureFlagScreen';
import { DebugFeatureFlagsScreen } from './flags/DebugFeatureFlagsScreen';
import { DebugSettingsScreen } from './settings/DebugSettingsScreen';
import { isAllowedEndpoint } from './settings/isAllowedEndpoint';
import { changeActAsUser } from './settings/thunks';

test.each([
  ['https://api.example.com', true],
  ['https://api.example.com:8443/v2/', true],
  ['http://127.0.0.1:8000', true],
  ['http://localhost:4000', true],
  ['http://192.168.1.20:4000', true],
  ['http://172.20.0.3', true],
  ['http://quorvan.local:4000', true],
  ['http://[::1]:4000', true],
  ['http://api.example.com', false],
  ['http://172.32.0.3', false],
  ['http://10.0.0.1.example.com', false],
  ['http://127.0.0.1@example.com', false],
  ['https://me:secret@example.com', false],
  ['ftp://127.0.0.1', false],
  ['api.example.com', false],
])('the address %s may be used: %s', (address, isAllowed) => {
  expect(isAllowedEndpoint(address)).toBe(isAllowed);
});

describe('a custom environment', () => {
  async function enter(address: string) {
    const alert = jest.spyOn(Alert, 'alert').mockClear();
    const logout = jest.spyOn(apiGroups.user, 'logout');
    const { store } = await renderWithApp(<DebugSettingsScreen />, {
      state: { appSettings: { environment: 'custom', customBackendEndpoint: 'https://old.example.com' } },
    });
    await fireEvent.changeText(screen.getByLabelText('Address'), address);
    await userEvent.press(screen.getByRole('button', { name: 'Use this address' }));
    const answerWith = (text: string) =>
      act(() => alert.mock.lastCall?.[2]?.find((button) => button.text === text)?.onPress?.());
    return { store, logout, alert, answerWith };
  }

  test('is reached only when the log-out at the old address has ended', async () => {
    const { store, logout, answerWith } = await enter(' https://new.example.com ');
    let end = () => {};
    logout.mockImplementation(() => {
      expect(getApiUrl(store.getState())).toBe('https://old.example.com');
      return new Promise((resolve) => (end = resolve));
    });
    await answerWith('Change');
    expect(getApiUrl(store.getState())).toBe('https://old.example.com');
    end();
    await waitFor(() => expect(getApiUrl(store.getState())).toBe('https://new.example.com'));
    expect(store.getState().user.id).toBeFalsy();
  });

  test('stays as it was after "Cancel", and after an address that others could read along', async () => {
    const first = await enter('https://new.example.com');
    await first.answerWith('Cancel');
    await waitFor(() => expect(screen.getByLabelText('Address')).toHaveProp('value', 'https://old.example.com'));
    expect(first.store.getState().user.id).toBe('1');
    await screen.unmount();

    const second = await enter('http://new.example.com');
    expect(second.alert.mock.lastCall?.[0]).toBe("This address can't be used");
    expect(getApiUrl(second.store.getState())).toBe('https://old.example.com');
  });
});

describe('acting as a user', () => {
  test('begins once the server says who that is; the last one wins, and an empty id ends it', async () => {
    const answers: ((id: string) => void)[] = [];
    const { store } = await createTestApp({
      answers: [
        answer(
          Common_GetActAsUserExternalIdDocument,
          () => new Promise((resolve) => answers.push((id) => resolve({ me: { id, externalId: `external ${id}` } }))),
        ),
      ],
    });
    const read = () => store.getState().appSettings;
    const first = store.dispatch(changeActAsUser(' 7 '));
    await waitFor(() => expect(answers).toHaveLength(1));
    const second = store.dispatch(changeActAsUser('8'));
    await waitFor(() => expect(answers).toHaveLength(2));
    answers[1]?.('8');
    answers[0]?.('7');
    expect([await first, await second]).toEqual([undefined, 'set']);
    expect(read()).toMatchObject({ actAsUserId: '8', actAsUserExternalId: 'external 8' });
    expect(await store.dispatch(changeActAsUser('8'))).toBeUndefined();

    const third = store.dispatch(changeActAsUser('9'));
    await waitFor(() => expect(answers).toHaveLength(3));
    answers[2]?.('1');
    await expect(third).rejects.toThrow('another user');
    expect(read().actAsUserId).toBe('8');

    expect(await store.dispatch(changeActAsUser('  '))).toBe('cleared');
    expect(read()).toMatchObject({ actAsUserId: undefined, actAsUserExternalId: undefined });
  });

  test('a refusal is told in the server’s words, and the rest of the app goes on', async () => {
    const alert = jest.spyOn(Alert, 'alert').mockClear();
    const refuse = () => {
      throw new Error('They don’t let you.');
    };
    const { store } = await renderWithApp(<DebugSettingsScreen />, {
      answers: [answer(Common_GetActAsUserExternalIdDocument, refuse)],
      state: { user: { other_info: { is_superuser: true, is_employee: true } } },
    });
    await fireEvent.changeText(screen.getByLabelText('User ID'), '7');
    await userEvent.press(screen.getByRole('button', { name: 'Act as this user' }));
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
    expect(alert.mock.lastCall?.[0]).toBe('You can’t act as this user');
    expect(store.getState().appSettings.actAsUserId).toBeUndefined();
  });

  test('is offered only to those who may', async () => {
    await renderWithApp(<DebugSettingsScreen />);
    expect(screen.queryByText(/Act as/)).toBeNull();
  });
});

test('each switch changes what it says, and the budget’s set-up can be as the household is again', async () => {
  const { store } = await renderWithApp(<DebugSettingsScreen />);
  const initial = store.getState().employee;
  for (const [name, field] of [
    ['Empty state', 'forceEmptyState'],
    ['View as regular user', 'viewAsRegularUser'],
    ['Design system outlines', 'showQelOutlines'],
    ['Demo mode', 'demoMode'],
    ['Goals tour', 'showGoalsTour'],
    ['Force refresh', 'forceRefreshEnabledStatus'],
    ['Skip onboarding redirect', 'skipOnboardingLoggedInRedirect'],
  ] as const) {
    await userEvent.press(screen.getByRole('switch', { name }));
    expect(store.getState().employee).toEqual({ ...initial, [field]: true });
    await userEvent.press(screen.getByRole('switch', { name }));
  }

  for (const [choice, isNew] of [
    ['As a new user', true],
    ['As an existing user', false],
    ['As the household is', undefined],
  ] as const) {
    await userEvent.press(screen.getByRole('button', { name: /^Budget set-up/ }));
    await userEvent.press(screen.getByRole('radio', { name: choice }));
    expect(store.getState().employee.planOnboardingUserIsNew).toBe(isNew);
  }
});

test('a pinned flag stands first in the list, also one that the service doesn’t know', async () => {
  const { store } = await renderWithApp(<DebugFeatureFlagScreen name="z-flag" />);
  await userEvent.press(screen.getByRole('switch', { name: 'Pin' }));
  await screen.unmount();

  const { employee } = store.getState();
  await renderWithApp(<DebugFeatureFlagsScreen />, {
    state: { employee: { ...employee, featureFlagOverrides: { 'a-flag': 'on' } } },
  });
  expect(screen.getAllByText(/-flag$/).map(({ props }) => props.children)).toEqual(['z-flag', 'a-flag']);
});
