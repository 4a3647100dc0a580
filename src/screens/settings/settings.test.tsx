/*
 * Tests the settings hub, the address of the feature request portal and the profile form. The
 * screens run against canned answers, and the tests check where a press leads, what is sent and
 * what the store holds afterwards. The portal address and the time zone search are called
 * directly, without a screen.
 */
import { fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { Common_GetMeDocument, Common_UpdateMeDocument } from '@common/generated/graphql';
import { filterOptionsOrSections } from '@/components/forms/listSelect/options';
import { settings } from '@/lib/settings';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { CategoriesListScreenRoute, CategoriesTourScreenRoute } from '@/screens/categories/routes';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { getPortalAddress } from './hub/featurePortal';
import { SettingsScreen } from './hub/SettingsScreen';
import { ProfileSettingsScreen } from './profile/ProfileSettingsScreen';
import { getTimeZoneOptions } from './profile/timeZones';

// These are the two screens the Categories row can open. The Security route isn't registered here,
// and the sign-out test relies on that to see its row left out.
registerRoute(CategoriesListScreenRoute);
registerRoute(CategoriesTourScreenRoute);

const meWhoHasSeenTour = (hasSeenCategoriesManagementTour: boolean) =>
  answer(Common_GetMeDocument, { me: { profile: { hasSeenCategoriesManagementTour } } });

// The tour opens only when the answer says it hasn't been seen. The third case never gets an
// answer, and the list opens then, so a slow network doesn't block the row.
test.each([
  ['the tour', 'for a newcomer to them', meWhoHasSeenTour(false), 'CategoriesTourScreen'],
  ['the list', 'after the tour', meWhoHasSeenTour(true), 'CategoriesListScreen'],
  ['the list', 'while nobody knows', answer(Common_GetMeDocument, never), 'CategoriesListScreen'],
])('the categories open with %s %s', async (_what, _when, me, routeName) => {
  const { opened, requestsOf } = await renderWithApp(<SettingsScreen />, { answers: [me] });
  // Waits for the request and not for its answer, because in the third case no answer comes.
  await waitFor(() => expect(requestsOf(Common_GetMeDocument)).toHaveLength(1));
  await userEvent.press(screen.getByRole('button', { name: 'Categories' }));
  expect(opened).toMatchObject([{ as: 'push', routeName }]);
});

test('signing out asks first, and a screen that is not there has no row', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { store } = await renderWithApp(<SettingsScreen />, { answers: [meWhoHasSeenTour(true)] });
  expect(screen.queryByText('Security')).toBeNull();
  await userEvent.press(screen.getByRole('button', { name: 'Sign out' }));
  expect(alert).toHaveBeenCalledWith('Sign out?', expect.any(String), expect.any(Array));
  // Pressing the row only opens the question; the user must still be in the store until it is
  // confirmed.
  expect(store.getState().user.id).toBe('1');
});

test('the token for feature requests goes to their portal alone', () => {
  // With the settings the tests start with, the token is left out of the address.
  expect(getPortalAddress('token')).not.toMatch('token');
  jest.replaceProperty(settings, 'featureRequestsUrl', 'https://ideas.test/?view=new');
  // The query already in the address is kept and the token is added behind it. The space in "a b"
  // is encoded as a plus sign.
  expect(getPortalAddress('a b')).toBe('https://ideas.test/?view=new&token=a+b');
});

describe('the profile', () => {
  const me = { name: 'Ada Marsh', displayName: 'Ada', birthday: '1985-05-04', timezone: 'UTC', avatarColor: null };

  test('is saved without the spaces around its names, and known to the store', async () => {
    const { store, close, requestsOf } = await renderWithApp(<ProfileSettingsScreen />, {
      answers: [answer(Common_GetMeDocument, { me })],
    });
    await fireEvent.changeText(await screen.findByLabelText('Full Name'), ' Ada Lake ');
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    // Just the changed name is sent, with its outer spaces removed. The display name, birthday and
    // time zone were left alone and are missing from the input.
    expect(requestsOf(Common_UpdateMeDocument)).toEqual([{ input: { name: 'Ada Lake' } }]);
    expect(store.getState().user).toMatchObject({ name: 'Ada Lake', display_name: 'Ada' });
  });

  test('stays open with the words of a refusal under their field', async () => {
    // A refusal arrives as an ordinary answer with errors in it, not as a failed request. The
    // field's name decides where the message is shown.
    const errors = { fieldErrors: [{ field: 'displayName', messages: ['Somebody has this name.'] }] };
    const { close } = await renderWithApp(<ProfileSettingsScreen />, {
      answers: [
        answer(Common_GetMeDocument, { me }),
        answer(Common_UpdateMeDocument, { updateMe: { user: null, errors } }),
      ],
    });
    // Nothing has been edited, yet pressing Save still sends the write, and the refusal comes back
    // from it.
    await userEvent.press(await screen.findByRole('button', { name: 'Save' }));
    expect(await screen.findByText('Somebody has this name.')).toBeOnTheScreen();
    expect(close).not.toHaveBeenCalled();
  });

  // The search ignores case, accents and punctuation, and treats underscores and hyphens like
  // spaces: "St. John's" finds "America/St Johns". An older city name such as Calcutta leads to
  // the zone's current one.
  test.each([
    ['atlantis', 'Asia/Atlantis'],
    ['new york', 'America/New York'],
    ['America/New_York', 'America/New York'],
    ["St. John's", 'America/St Johns'],
    ['São Paulo', 'America/Sao Paulo'],
    ['Port au Prince', 'America/Port-au-Prince'],
    ['Kolkata', 'Asia/Kolkata'],
    ['Calcutta', 'Asia/Kolkata'],
    ['utc', 'UTC'],
  ])('finds a time zone by "%s", also the stored one where the engine has another name for it', (search, name) => {
    // Asia/Atlantis stands for a stored zone the engine doesn't list. It is passed in as the
    // user's own and must still be offered.
    const found = filterOptionsOrSections(search)(getTimeZoneOptions('Asia/Atlantis'));
    // Compares the whole list, so a second match or a duplicate under another name would fail as
    // well.
    expect(found.map(({ title }) => title)).toEqual([name]);
  });
});
