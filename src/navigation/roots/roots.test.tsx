import { fireEvent, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Alert } from 'react-native';
import { TabRoute } from '@common/constants/navigation';
import { TextInput } from '@/components/forms/TextInput';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { showAlert } from '@/platform/alert';
import { setFatalErrorHasOccurred, setUserNeedsToAuthenticateLocally } from '@/state/appState/slice';
import { setNetInfo } from '@/state/netInfo/slice';
import { setNavigationPreference, setUiThemePreference } from '@/state/persistentUi/slice';
import { logout, updateUser } from '@/state/user/slice';
import { createTestStore, type TestState } from '@test/createTestStore';
import { settle } from '@test/renderNavigation';
import { createNavigationRoute, registerRoute } from '../createNavigationRoute';
import { layer } from '../layer/commands';
import { getFrontId } from '../layer/events';
import { navigation } from '../navigation';
import { getArrangement, TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';
import { useNavigation } from '../useNavigation';
import { chooseCover } from './chooseCover';
import { chooseRoot } from './chooseRoot';
import { registerRootDuty } from './rootDuties';
import { expectFront, startApp, showFirstRoot, isMounted } from './sampleApp.fixtures';

const LOCKED = { appState: { userNeedsToAuthenticateLocally: true } };
const user = { id: '1' };

test.each<[string, TestState, boolean, number]>([
  // root, state, tablet or browser, width
  ['Error', { user, appState: { fatalErrorHasOccurred: true }, netInfo: { isConnected: false } }, false, 390],
  ['LoggedOut', { user, register: { forceShowLoggedOutNavigator: true } }, false, 390],
  ['LoggedOut', {}, true, 1024],
  ['SplitView', { user }, true, 768],
  ['DrawerWithTabs', { user }, true, 767],
  ['DrawerWithTabs', { user }, false, 932],
])('the root is %s for %j (can split: %s, width %d)', (identifier, state, canSplit, width) => {
  expect(chooseRoot(createTestStore(state).getState(), { canSplit, width }).identifier).toBe(identifier);
});

test.each<[string | undefined, TestState]>([
  [undefined, { user, appState: { ...LOCKED.appState, fatalErrorHasOccurred: true }, netInfo: { isConnected: false } }],
  ['Offline', { user, ...LOCKED, netInfo: { isConnected: false } }],
  ['LocalAuth', { user, ...LOCKED }],
  [undefined, { user, ...LOCKED, register: { forceShowLoggedOutNavigator: true } }],
  [undefined, LOCKED],
])('the cover is %s for %j', (cover, state) => {
  expect(chooseCover(createTestStore(state).getState())).toBe(cover);
});

test('the arrangement starts with the dashboard and leaves out what is unknown or not registered', () => {
  const { Dashboard, Accounts, Transactions, Budget, Investments, Goals, Advice } = TabRoute;
  expect(getArrangement()).toEqual({
    tabs: [Dashboard, Accounts, Transactions, Budget],
    sideMenu: [Goals, Investments],
  });
  expect(getArrangement({ tabs: [Goals, 'Retired', Advice, Dashboard], sideMenu: [Investments, Goals] })).toEqual({
    tabs: [Dashboard, Goals],
    sideMenu: [Investments, Accounts, Transactions, Budget],
  });

  const routeName: string = TAB_ROUTE_TO_STACK_ROUTE[Advice];
  registerRoute(createNavigationRoute(() => null, { routeName }));
  expect(getArrangement().sideMenu).toContain(Advice);
  expect(getArrangement(null, { offersAdvice: false }).sideMenu).not.toContain(Advice);
  expect(getArrangement({ tabs: [], sideMenu: [Advice] }, { offersAdvice: false }).sideMenu).toContain(Advice);
});

describe('the root on screen', () => {
  beforeEach(() => jest.useFakeTimers());

  test('nothing is drawn before the first root, whatever is dispatched', async () => {
    const { store } = await startApp({}, { showsRoot: false });
    await settle(() => store.dispatch(updateUser({ name: 'Ada' })));
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    expect(isMounted('Dashboard') || isMounted('CustomizeDashboardScreen')).toBe(false);

    await showFirstRoot();
    expectFront('CustomizeDashboardScreen');
    expect(store.getState().appState.navigationRootIdentifier).toBe('DrawerWithTabs');
  });

  test('a new theme or tab list keeps an open modal; another user closes it', async () => {
    const { store } = await startApp();
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    await settle(() => store.dispatch(setUiThemePreference('dark')));
    await settle(() => store.dispatch(setNavigationPreference({ tabs: [TabRoute.Goals], sideMenu: [] })));
    expectFront('CustomizeDashboardScreen');
    expect(screen.getAllByRole('tab', { includeHiddenElements: true })).toHaveLength(2);

    await settle(() => store.dispatch(updateUser({ id: '2' })));
    expect(isMounted('CustomizeDashboardScreen')).toBe(false);
  });

  test('a modal that is opened right after a log-out stays', async () => {
    const { store } = await startApp();
    await settle(() => {
      store.dispatch(logout());
      navigation.navigate('Login');
    });
    expectFront('Login');
    expect(isMounted('WelcomeScreen')).toBe(true);
  });

  describe.each([
    ['the lock', setUserNeedsToAuthenticateLocally(true), setUserNeedsToAuthenticateLocally(false), 'LocalAuthRoute'],
    ['a lost connection', setNetInfo({ isConnected: false }), setNetInfo({ isConnected: true }), 'OfflineScreen'],
  ])('%s', (_name, cover, uncover, coverName) => {
    const handleBlur = jest.fn();

    /** A form as a screen and another as a modal over it, with something typed in each. */
    async function startTyping() {
      const Form = () => <TextInput aria-label="Amount" onBlur={handleBlur} />;
      registerRoute(createNavigationRoute(Form, { routeName: 'Form' }));
      const app = await startApp();
      await settle(() => layer.pushOntoRoot({ component: { name: 'Form' } }));
      await settle(() => layer.showModal({ component: { name: 'Form' } }));
      const fields = screen.getAllByLabelText('Amount', { includeHiddenElements: true });
      for (const [index, field] of fields.entries()) await fireEvent.changeText(field, `${index + 1}0`);
      return { ...app, fields };
    }

    test('lies over what is open, out of reach, and gives it back untouched', async () => {
      const { store, fields } = await startTyping();
      const front = getFrontId();
      await settle(() => store.dispatch(cover));
      expect(screen.getByText(`Body of ${coverName}`)).toBeVisible();
      expect(screen.queryByLabelText('Amount')).toBeNull();
      // A phone takes the focus from the field, but nobody has left it.
      for (const field of fields) await fireEvent(field, 'blur');
      expect(handleBlur).not.toHaveBeenCalled();
      // Another tab list waits, as another window size does.
      await settle(() => store.dispatch(setNavigationPreference({ tabs: [TabRoute.Goals], sideMenu: [] })));

      await settle(() => store.dispatch(uncover));
      expect(isMounted(coverName)).toBe(false);
      expect(getFrontId()).toBe(front);
      expect(screen.getAllByLabelText('Amount', { includeHiddenElements: true })).toEqual(fields);
    });

    test('holds back what its screens show above all others', async () => {
      let finishWork = () => {};
      function Busy() {
        const { showModalByName } = useNavigation();
        const toast = useToast(QelToast);
        useEffect(() => {
          finishWork = () => {
            showModalByName('CustomizeDashboardScreen');
            toast.open({ title: 'Saved $12.00' });
            showAlert('More than the $12.00 available');
          };
        });
        return null;
      }
      registerRoute(createNavigationRoute(Busy, { routeName: 'Busy' }));
      const alert = jest.spyOn(Alert, 'alert').mockClear();
      const { store } = await startApp();
      await settle(() => layer.pushOntoRoot({ component: { name: 'Busy' } }));
      await settle(() => store.dispatch(cover));
      await settle(() => finishWork());
      expect(isMounted('CustomizeDashboardScreen')).toBe(false);
      expect(screen.queryByText('Saved $12.00', { includeHiddenElements: true })).toBeNull();
      expect(alert).not.toHaveBeenCalled();

      await settle(() => store.dispatch(uncover));
      expectFront('CustomizeDashboardScreen');
      expect(screen.getByText('Saved $12.00')).toBeOnTheScreen();
      expect(alert).toHaveBeenCalledTimes(1);
    });

    test('shows nothing else at a start', async () => {
      const { store } = await startApp({
        state: coverName === 'LocalAuthRoute' ? LOCKED : { netInfo: { isConnected: false } },
      });
      expect(isMounted(coverName)).toBe(true);
      expect(isMounted('Dashboard')).toBe(false);
      await settle(() => store.dispatch(uncover));
      expectFront('Dashboard');
    });
  });

  test('signing out under the lock takes all away that was open', async () => {
    const { store } = await startApp();
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(true)));
    await settle(() => {
      navigation.navigate('Login');
      store.dispatch(logout());
    });
    expectFront('WelcomeScreen');
    expect(['CustomizeDashboardScreen', 'Login', 'LocalAuthRoute', 'Dashboard'].filter(isMounted)).toEqual([]);
  });

  test('the route on top is not opened twice, until it has been closed', async () => {
    await startApp();
    await settle(() =>
      (['CustomizeDashboardScreen', 'CustomizeDashboardScreen', 'Reports'] as const).forEach((name) =>
        navigation.navigate(name),
      ),
    );
    await settle(() => fireEvent.press(screen.getByRole('button', { name: 'Close' })));
    expect(isMounted('CustomizeDashboardScreen')).toBe(false);
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    expectFront('CustomizeDashboardScreen');
  });

  test('a root whose screen is not registered still stands', async () => {
    const { store } = await startApp();
    await settle(() => store.dispatch(setFatalErrorHasOccurred(true)));
    expect(store.getState().navigation.topRouteName).toBe('MissingScreen');
    expect(isMounted('Dashboard')).toBe(false);
  });

  test('a screen that fails to draw brings up the error root', async () => {
    const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
    function Faulty(): never {
      throw new Error('Cannot draw');
    }
    registerRoute(createNavigationRoute(Faulty, { routeName: 'Faulty' }));
    const { store } = await startApp();
    await settle(() => layer.pushOntoRoot({ component: { name: 'Faulty' } }));
    expect(store.getState().appState.navigationRootIdentifier).toBe('Error');
    expect(store.getState().navigation.topRouteName).toBe('MissingScreen');
    complaints.mockRestore();
  });

  test('a root duty runs once while a signed-in root stands, and never behind the lock', async () => {
    const runs: string[] = [];
    registerRootDuty(function useSample() {
      useEffect(() => {
        runs.push('start');
        return () => void runs.push('stop');
      }, []);
    });
    const { store } = await startApp({
      state: { appState: { ...LOCKED.appState, navigationRootIdentifier: 'DrawerWithTabs' } },
    });
    expect(runs).toEqual([]);
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(false)));
    expect(runs).toEqual([]);
    await settle(() => events.emit(ALL_WIDGETS_READY, {}));
    await settle(() => store.dispatch(setNavigationPreference({ tabs: [], sideMenu: [] })));
    await settle(() => store.dispatch(logout()));
    expect(runs).toEqual(['start', 'stop']);
  });
});
