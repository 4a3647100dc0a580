/*
 * Follows links from the raw address to the screen in front. The first group calls
 * `handleDeepLink` on a bare store and looks only at what is stored or reported. The second starts
 * the sample app and checks which screen a stored link opens, and when it has to wait for a root,
 * an unlock, a sign-in or an open modal.
 */
import { Alert } from 'react-native';
import { errorReports } from '@/lib/errors/errorService';
import { trackCustomerIOLinkClicked } from '@/lib/links/trackCustomerIOLinkClicked';
import { apiGroups } from '@/lib/rest/apiGroups';
import { appScheme } from '@/platform/appInfo';
import { setUserNeedsToAuthenticateLocally } from '@/state/appState/slice';
import { INITIAL_STATE } from '@/state/linking/slice';
import { updateUser } from '@/state/user/slice';
import { createTestStore } from '@test/createTestStore';
import { settle } from '@test/renderNavigation';
import { layer } from '../layer/commands';
import { navigation } from '../navigation';
import { disableGestures } from '../presets';
import { expectFront, isMounted, showFirstRoot, startApp } from '../roots/sampleApp.fixtures';
import { handleDeepLink } from './handleDeepLink';
import { buildQueryString, formatQueryString } from './parseLink';

jest.mock('@/lib/links/trackCustomerIOLinkClicked');
// A fixed id lets the tests state the whole stored link, whose `deepLinkId` would otherwise differ
// each time.
jest.mock('@/platform/uuid', () => ({ randomUUID: () => 'new-id' }));

const follow = (url: string) => settle(() => handleDeepLink(url));

describe('taking a link in', () => {
  // Each call gets a fresh store, so what one link leaves behind can't be taken for the result of
  // the next.
  function linkingAfter(url: string) {
    const store = createTestStore();
    handleDeepLink(url);
    return store.getState().linking;
  }

  // Host, scheme, the `links/` prefix and the fragment all drop out, and both `+` and `%20` become
  // a space.
  test.each([
    'https://app.example.com/links/accounts/7?search=corner+shop%21#top',
    'http://app.example.com/accounts/7?search=corner%20shop!',
    `${appScheme}://accounts/7?search=corner+shop!`,
    '/accounts/7?search=corner+shop!',
  ])('%s is stored as a path and a query', (url) => {
    const link = { path: 'accounts/7', query: { search: 'corner shop!', deepLinkId: 'new-id' } };
    // Both fields hold the link at this point, because no root is there to open the screen and use
    // one of them up.
    expect(linkingAfter(url)).toMatchObject({ deepLinkToOpen: link, openedDeepLink: link });
  });

  // The `source` of a receipt link is its own `source` if given, else `widget` when a widget is
  // named, else `unknown`.
  test.each([
    [`${appScheme}://expo-sharing`, {}],
    ['https://app.example.com/links/oauth/coinbase?code=1', {}],
    [`${appScheme}://dashboard/weekly-recap`, { shouldShowWeeklyRecapModal: true }],
    [`${appScheme}://scan-receipt`, { shouldOpenScanReceiptCamera: { source: 'unknown', openGallery: false } }],
    [
      `${appScheme}://scan-receipt?source=menu`,
      { shouldOpenScanReceiptCamera: { source: 'menu', openGallery: false } },
    ],
    [
      `${appScheme}://upload-receipt?widgetName=w`,
      { shouldOpenScanReceiptCamera: { source: 'widget', openGallery: true } },
    ],
  ])('%s is used up by a rule', (url, changes) => {
    // The comparison covers the whole linking state, so it also proves that no link was stored to
    // be opened.
    expect(linkingAfter(url)).toEqual({ ...INITIAL_STATE, ...changes });
  });

  // A cut-off UTF-8 sequence, a lone `%` and an escape that isn't hexadecimal each make decoding
  // throw a `URIError`, which `handleDeepLink` turns into a warning.
  test.each(['/accounts/%E0%A4%A', '/accounts?token=%', 'file:///%zz'])('%s is ignored, with a warning', (url) => {
    // Reports from earlier tests may still be in the list, so only those added after this count
    // are compared.
    const earlier = errorReports.getRecent().length;
    expect(linkingAfter(url)).toEqual(INITIAL_STATE);
    expect(errorReports.getRecent().slice(earlier)).toMatchObject([{ level: 'warning' }]);
  });

  test('the ids in a link are reported only when they are safe in a path, and a failure changes nothing', () => {
    const markOpened = jest
      .spyOn(apiGroups.notification, 'updateSentNotification')
      .mockRejectedValue(new Error('Down'));
    // The handler calls `catch` on what this returns, so the mock has to give a promise. A
    // rejected one also shows that the failure goes no further.
    const trackClick = jest.mocked(trackCustomerIOLinkClicked).mockRejectedValue(new Error('Down'));

    // Both ids hold a slash once decoded, which could lead a request to another path, so neither
    // is reported.
    linkingAfter('/accounts?notification=../../users/me&cio_link_id=a%2Fb');
    expect(linkingAfter('/accounts?notification=12&cio_link_id=aB-_=').deepLinkToOpen?.path).toBe('accounts');
    // The single call comes from the second link, as the first one's id was turned down.
    expect(markOpened.mock.calls).toEqual([[{ id: '12', opened: true }]]);
    expect(trackClick.mock.calls).toEqual([['aB-_=']]);
  });

  // `buildQueryString` escapes values and leaves out `deepLinkId`, while `formatQueryString` keeps
  // both as they are and adds the question mark. Both skip undefined values, and an empty query
  // gives no lone `?`.
  test('a query can be written out again', () => {
    const query = { search: 'corner shop', missing: undefined, deepLinkId: '1' };
    expect(buildQueryString(query)).toBe('search=corner%20shop');
    expect(formatQueryString(query)).toBe('?search=corner shop&deepLinkId=1');
    expect(formatQueryString({})).toBe('');
  });
});

describe('opening a link', () => {
  beforeEach(() => jest.useFakeTimers());

  // `/accounts/add` must reach its own screen and not the account with the id `add`. A path that
  // leads nowhere falls back to the main screen it starts with, as `/accounts/7/nothing` does to
  // Accounts, or else to the dashboard.
  test.each([
    ['/accounts/a%20b', 'AccountDetail', { id: 'a b' }],
    ['/accounts/add', 'AddAccount', {}],
    ['/goals', 'GoalsScreen', { backButton: true }],
    ['/goals/debt/', 'GoalsScreen', { activeTab: 'debt' }],
    ['/plan', 'Budget', {}],
    ['/accounts/7/nothing', 'Accounts', {}],
    ['/nothing', 'Dashboard', {}],
    ['/login', 'Dashboard', {}],
    ['file:///tmp/My%20Card.csv', 'AppleCardLoadingScreen', { filepath: '/tmp/My Card.csv' }],
  ])('%s shows %s', async (url, routeName, passProps) => {
    await startApp();
    await follow(url);
    expectFront(routeName, passProps);
  });

  test('it closes modals, and leaves its query for the screen to read', async () => {
    const { store } = await startApp();
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    await follow('/transactions?search=rent');
    // The search is not passed as a prop. It stays in `openedDeepLink`, while `deepLinkToOpen` is
    // emptied once the screen is open.
    expectFront('TransactionsScreen', expect.not.objectContaining({ search: 'rent' }));
    expect(store.getState().linking).toMatchObject({
      deepLinkToOpen: null,
      openedDeepLink: { query: { search: 'rent' } },
    });
  });

  // The link is dropped or held back without a question here, unlike for the modal with changes
  // below.
  test('it gets no one past a modal that may not be left', async () => {
    await startApp();
    await settle(() => layer.showModal({ component: { name: 'CustomizeDashboardScreen', options: disableGestures } }));
    await follow('/accounts/7');
    expectFront('CustomizeDashboardScreen');
  });

  test('it asks before it closes a modal in which something was entered', async () => {
    const alert = jest.spyOn(Alert, 'alert').mockClear().mockImplementation();
    await startApp();
    const options = { modal: { hasChanges: true } };
    await settle(() => layer.showModal({ component: { name: 'CustomizeDashboardScreen', options } }));
    await follow('/accounts/7');
    expectFront('CustomizeDashboardScreen');
    // The third argument of `Alert.alert` is the list of buttons, and its second button is the one
    // that leaves. If no alert was shown, `leave` is undefined and the last expectation fails.
    const [, leave] = alert.mock.calls[0]?.[2] ?? [];
    await settle(() => leave?.onPress?.());
    expectFront('AccountDetail', { id: '7' });
  });

  test('at the start it opens above the main screen that it belongs to, and later above what is in front', async () => {
    // Without a root the link can only be stored, and `showFirstRoot` then opens it.
    await startApp({}, { showsRoot: false });
    await follow('/accounts/7');
    await showFirstRoot();
    const names = () => layer.getRootScreens().map(({ name }) => name);
    // Accounts lies below although nobody opened it, so that Back has somewhere to lead.
    expect(names()).toEqual(['Accounts', 'AccountDetail']);

    await follow('/budget');
    await follow('/accounts/7');
    // The same link now opens above Budget, which was in front, and Accounts is not put in
    // between.
    expect(names()).toEqual(['Budget', 'AccountDetail']);
  });

  test('it waits for the unlock', async () => {
    const { store } = await startApp({ state: { appState: { userNeedsToAuthenticateLocally: true } } });
    await follow('/password/reset/abc');
    // `isMounted` is asked rather than which screen is in front, since a screen mounted beneath
    // the lock would count as opened too.
    expect(isMounted('ResetPassword')).toBe(false);
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(false)));
    expectFront('ResetPassword');
  });

  test('signed out, a password link opens and any other waits for the sign-in', async () => {
    const { store } = await startApp({ state: { user: { id: null } } });
    await follow('/password/reset/abc');
    expectFront('ResetPassword', { token: 'abc' });

    await follow('/accounts/7');
    expect(isMounted('AccountDetail')).toBe(false);
    // The link is not followed again: the stored one opens as soon as the user has an id.
    await settle(() => store.dispatch(updateUser({ id: '1' })));
    expectFront('AccountDetail', { id: '7' });
  });
});
