import { fireEvent, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { TabRoute } from '@common/constants/navigation';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { setFatalErrorHasOccurred, setUserNeedsToAuthenticateLocally } from '@/state/appState/slice';
import { setNetInfo } from '@/state/netInfo/slice';
import { setNavigationPreference, setUiThemePreference } from '@/state/persistentUi/slice';
import { login, logout, updateUser } from '@/state/user/slice';
import { createTestStore, type TestState } from '@test/createTestStore';
import { settle } from '@test/renderNavigation';
import { createNavigationRoute, registerRoute } from '../createNavigationRoute';
import { layer } from '../layer/commands';
import { navigation } from '../navigation';
import { getArrangement, TAB_ROUTE_TO_STACK_ROUTE } from '../tabs';
import { useNavigation } from '../useNavigation';
import { chooseRoot } from './chooseRoot';
import { registerRootDuty } from './rootDuties';
import { expectFront, startApp, showFirstRoot, isMounted } from './sampleApp.fixtures';

const LOCKED = { appState: { userNeedsToAuthenticateLocally: true } };
const user = { id: '1' };

test.each<[string, TestState, boolean, number]>([
  // root, state, tablet or browser, width
  ['Error', { user, appState: { fatalErrorHasOccurred: true }, netInfo: { isConnected: false } }, false, 390],
  ['Offline', { user, netInfo: { isConnected: false }, register: { forceShowLoggedOutNavigator: true } }, false, 390],
  ['LoggedOut', { user, ...LOCKED, register: { forceShowLoggedOutNavigator: true } }, false, 390],
  ['LocalAuth', { user, ...LOCKED }, true, 1024],
  ['LoggedOut', LOCKED, true, 1024],
  ['SplitView', { user }, true, 768],
  ['DrawerWithTabs', { user }, true, 767],
  ['DrawerWithTabs', { user }, false, 932],
])('the root is %s for %j (can split: %s, width %d)', (identifier, state, canSplit, width) => {
  expect(chooseRoot(createTestStore(state).getState(), { canSplit, width }).identifier).toBe(identifier);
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
  expect(getArrangement().sideMenu).not.toContain(Advice);
  expect(getArrangement(null, { offersAdvice: true }).sideMenu).toContain(Advice);
  expect(getArrangement({ tabs: [], sideMenu: [Advice] }).sideMenu).toContain(Advice);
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

  test('the lock closes modals, and requests wait for the unlock even while another root stands', async () => {
    const { store } = await startApp();
    await settle(() => navigation.navigate('Login'));
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(true)));
    expectFront('LocalAuthRoute');
    expect(isMounted('Login')).toBe(false);

    await settle(() => store.dispatch(setNetInfo({ isConnected: false })));
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    await settle(() => store.dispatch(setNetInfo({ isConnected: true })));
    expect(isMounted('CustomizeDashboardScreen')).toBe(false);
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(false)));
    expectFront('CustomizeDashboardScreen');
  });

  test('what a screen shows after the lock has taken its place waits for the unlock', async () => {
    let finishWork = () => {};
    function Busy() {
      const { showModalByName } = useNavigation();
      const toast = useToast(QelToast);
      useEffect(() => {
        finishWork = () => {
          showModalByName('CustomizeDashboardScreen');
          toast.open({ title: 'Saved $12.00' });
        };
      });
      return null;
    }
    registerRoute(createNavigationRoute(Busy, { routeName: 'Busy' }));
    const { store } = await startApp();
    await settle(() => layer.pushOntoRoot({ component: { name: 'Busy' } }));
    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(true)));
    await settle(() => finishWork());
    expectFront('LocalAuthRoute');
    expect(screen.queryByText('Saved $12.00')).toBeNull();

    await settle(() => store.dispatch(setUserNeedsToAuthenticateLocally(false)));
    expectFront('CustomizeDashboardScreen');
    expect(screen.getByText('Saved $12.00')).toBeOnTheScreen();
  });

  describe('the place that was open', () => {
    const open = (name: string, passProps = {}) => settle(() => layer.pushOntoRoot({ component: { name, passProps } }));

    async function startOnAccount() {
      const app = await startApp();
      await settle(() => fireEvent.press(screen.getByRole('tab', { name: 'Accounts' })));
      await open('AccountDetail', { id: '7' });
      return app;
    }

    test.each([
      ['a lost connection', [setNetInfo({ isConnected: false }), setNetInfo({ isConnected: true })]],
      ['the lock', [setUserNeedsToAuthenticateLocally(true), setUserNeedsToAuthenticateLocally(false)]],
    ])('comes back after %s, but for a screen that answers to another', async (_name, actions) => {
      const { store } = await startOnAccount();
      await open('CustomizeDashboardScreen', { onDone: () => {} });
      for (const action of actions) await settle(() => store.dispatch(action));

      expectFront('AccountDetail', { id: '7' });
      expect(layer.getRootScreens().map(({ name }) => name)).toEqual(['Accounts', 'AccountDetail']);
    });

    test('is forgotten at a sign-out', async () => {
      const { store } = await startOnAccount();
      const { id } = store.getState().user;
      for (const action of [setUserNeedsToAuthenticateLocally(true), logout(), login({ id })]) {
        await settle(() => store.dispatch(action));
      }
      expectFront('Dashboard');
    });
  });

  test('signing out drops a request that waits behind the lock', async () => {
    const { store } = await startApp({ state: LOCKED });
    await settle(() => navigation.navigate('CustomizeDashboardScreen'));
    await settle(() => store.dispatch(logout()));
    expectFront('WelcomeScreen');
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
