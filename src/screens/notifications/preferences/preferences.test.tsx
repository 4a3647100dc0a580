/*
 * Covers the notification settings from the grouping function up to the rendered screens. Queries
 * get fixed answers, and requestsOf reads back what the mutation was sent, so the tests check both
 * what is shown and what is saved. The tests of a single type start from LARGE and change only how
 * the write ends.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import * as analytics from '@/lib/analytics/analytics';
import { Common_UpdateNotificationPreferencesDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_NOTIFICATION_PREFERENCE, GET_NOTIFICATION_PREFERENCES } from '../documents';
import { NotificationListItem } from '../setUp/NotificationListItem';
import { groupAndSortNotifications } from './groupAndSortNotifications';
import { NotificationSettingsScreen } from './NotificationSettingsScreen';
import { NotificationTypeSettingsScreen } from './NotificationTypeSettingsScreen';

/**
 * Holds each state that a channel can have: emailEnabled is on, inAppEnabled is off, and
 * pushEnabled is null, so the type lacks it. The stored amount, 250, differs from the default,
 * 500, so a test can tell which of the two a field shows.
 */
const LARGE = {
  __typename: 'NotificationPreference',
  id: 'large',
  type: 'LargeTransactions',
  group: 'Transactions',
  title: 'Large transactions',
  description: 'When a large expense arrives.',
  EMAIL: true,
  PUSH: true,
  emailEnabled: true,
  pushEnabled: null,
  inAppEnabled: false,
  additionalPreferences: { minimumAmount: 250 },
  additionalPreferencesMeta: { minimumAmount: { title: 'At least', default: 500 } },
} as const;

/**
 * The query's answer is always there; a test adds one for the mutation when it cares how the write
 * ends.
 */
const renderType = (...answers: ReturnType<typeof answer>[]) =>
  renderWithApp(<NotificationTypeSettingsScreen id="large" />, {
    answers: [answer(GET_NOTIFICATION_PREFERENCE, { notificationPreference: LARGE }), ...answers],
  });

test('groups stand in their fixed order, unknown ones last; within one, titles are sorted whatever their case', () => {
  const item = (group: string | null, title: string) => ({ group, title });
  // Both 'Weather' and the null group take the place after the known ones, and between themselves
  // they keep the order in which they came in. The null group comes out under the empty name.
  const items = [item('Budget', 'b'), item('Weather', 'x'), item('Accounts', 'b'), item(null, 'y')];
  const groups = groupAndSortNotifications([...items, item('Accounts', 'A'), item('Accounts', 'c')]);
  expect(groups.map(([name, members]) => [name, members.map(({ title }) => title).join('')])).toEqual([
    ['Accounts', 'Abc'],
    ['Budget', 'b'],
    ['Weather', 'x'],
    ['', 'y'],
  ]);
});

test('milestones are offered only while the app can show them', async () => {
  const milestones = { ...LARGE, id: 'm', type: 'NetWorthMilestone', title: 'Net worth milestones' };
  const answers = [answer(GET_NOTIFICATION_PREFERENCES, { notificationPreferences: [LARGE, milestones] })];
  const { unmount } = await renderWithApp(<NotificationSettingsScreen />, { answers });
  // Waiting for the other type first gives the next check its meaning: by then the list has
  // loaded, so the milestones are left out and not merely late.
  expect(await screen.findByText('Large transactions')).toBeOnTheScreen();
  expect(screen.queryByText('Net worth milestones')).toBeNull();
  await unmount();
  // The answers are the same as in the first render, so the flag alone makes the difference.
  await renderWithApp(<NotificationSettingsScreen />, { answers, flags: { 'exp-milestone-sharing-mobile': 'va' } });
  expect(await screen.findByText('Net worth milestones')).toBeOnTheScreen();
});

describe('a type', () => {
  test('sends the one channel that was switched, and none that it lacks', async () => {
    const track = jest.spyOn(analytics, 'track');
    const { requestsOf } = await renderType();
    // pushEnabled is null in LARGE, and null is what disables a switch.
    expect(await screen.findByRole('switch', { name: 'Push' })).toBeDisabled();
    await userEvent.press(screen.getByRole('switch', { name: 'Email' }));
    // The event is tracked only after the write has resolved, so once it is there the request has
    // been sent.
    await waitFor(() => expect(track).toHaveBeenCalled());
    expect(requestsOf(Common_UpdateNotificationPreferencesDocument)).toEqual([
      { input: { id: 'large', emailEnabled: false } },
    ]);
    expect(track.mock.lastCall?.[1]).toEqual({
      type: 'LargeTransactions',
      channel: 'email',
      previousSetting: true,
      newSetting: false,
      page: 'notification_settings',
    });
  });

  test('saves an amount as its field is left, and only a changed one', async () => {
    const { requestsOf } = await renderType();
    const amount = await screen.findByLabelText('At least');
    // The field still holds the stored 250 here, so leaving it must send nothing. A request from
    // this blur would stand before the one with 300 and fail the comparison below.
    await fireEvent(amount, 'blur');
    await fireEvent.changeText(amount, '$300');
    await fireEvent(amount, 'blur');
    await waitFor(() =>
      expect(requestsOf(Common_UpdateNotificationPreferencesDocument)).toEqual([
        { input: { id: 'large', additionalPreferences: { minimumAmount: 300 } } },
      ]),
    );
  });

  test('takes an emptied amount for its default', async () => {
    const { requestsOf } = await renderType();
    const amount = await screen.findByLabelText('At least');
    await fireEvent.changeText(amount, '');
    await fireEvent(amount, 'blur');
    // The emptied field goes to the default of its meta, 500, and not back to the stored 250. The
    // default is then sent like an amount that was typed.
    await waitFor(() => expect(amount).toHaveDisplayValue('$500'));
    expect(requestsOf(Common_UpdateNotificationPreferencesDocument)).toEqual([
      { input: { id: 'large', additionalPreferences: { minimumAmount: 500 } } },
    ]);
  });

  // Two ways for a save to fail. An answer with errors is a refusal, so the field returns to 250;
  // a lost connection leaves it open whether 300 was saved, so 300 stays.
  test.each([
    [
      'the stored amount again when another one is refused',
      { updateNotificationPreferences: { errors: { message: 'Not today.' }, notificationPreference: null } },
      '$250',
    ],
    ['an amount that may have been saved', new Error('No connection'), '$300'],
  ])('shows %s', async (_, outcome, shown) => {
    // The wait below is met by any call of the alert, so one kept from an earlier case would end
    // it too soon.
    jest.spyOn(Alert, 'alert').mockClear();
    await renderType(answer(Common_UpdateNotificationPreferencesDocument, outcome));
    const amount = await screen.findByLabelText('At least');
    await fireEvent.changeText(amount, '$300');
    await fireEvent(amount, 'blur');
    await waitFor(() => expect(Alert.alert).toHaveBeenCalled());
    // The field is looked up anew on each try, so the check doesn't hang on an element that a
    // later render may have replaced.
    await waitFor(() => expect(screen.getByLabelText('At least')).toHaveProp('value', shown));
  });

  test('tells of a refusal, and switches back', async () => {
    const alert = jest.spyOn(Alert, 'alert');
    await renderType(
      answer(Common_UpdateNotificationPreferencesDocument, {
        updateNotificationPreferences: { errors: { message: 'Not today.' }, notificationPreference: null },
      }),
    );
    // This is the in-app switch, which is off in LARGE. The press turns it on optimistically, so
    // finding it unchecked after the alert shows that the value was taken back.
    await userEvent.press(await screen.findByRole('switch', { name: 'Quorvan' }));
    await waitFor(() => expect(alert.mock.lastCall?.slice(0, 2)).toEqual(['Something went wrong', 'Not today.']));
    expect(screen.getByRole('switch', { name: 'Quorvan' })).not.toBeChecked();
  });

  test('is switched as a whole during the set-up, where one channel counts as on', async () => {
    const { requestsOf } = await renderWithApp(<NotificationListItem notificationPreference={LARGE} />);
    // Email is the only channel on in LARGE, and that is enough for the single switch. The press
    // then sends false for all three, pushEnabled included, although it was null.
    expect(screen.getByRole('switch')).toBeChecked();
    await userEvent.press(screen.getByRole('switch'));
    expect(requestsOf(Common_UpdateNotificationPreferencesDocument)).toEqual([
      { input: { id: 'large', inAppEnabled: false, pushEnabled: false, emailEnabled: false } },
    ]);
  });
});
