/*
 * Runs the sample app with the drawer menu registered in it and checks which screen is in front
 * after rows and tabs are pressed. The window's width picks the arrangement: 600 gives tabs with a
 * drawer, 1024 the split view. Each press, push and pop is awaited through settle before the next
 * expectation reads the screen.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { layer } from '@/navigation/layer/commands';
import { getFrontId } from '@/navigation/layer/events';
import { navigation } from '@/navigation/navigation';
import { expectFront, isMounted, startApp } from '@/navigation/roots/sampleApp.fixtures';
import { settle } from '@test/renderNavigation';
import { DrawerMenuRoute } from './routes';

// Held true for the whole suite, so that the width alone decides between the two arrangements. The
// rest of the module stays real.
jest.mock('@/platform/device', () => ({ ...jest.requireActual<object>('@/platform/device'), isTablet: true }));

const setWidth = (width: number) => Dimensions.set({ window: { width, height: 800, scale: 2, fontScale: 1 } });

// The drawer's slide never ends in Jest, so its rows count as hidden.
const row = (name: string) => screen.queryByRole('button', { name, includeHiddenElements: true });
const choose = (name: string) => settle(() => fireEvent.press(row(name)!));

registerRoute(DrawerMenuRoute);

beforeEach(() => jest.useFakeTimers());

test('with tabs it lists the other destinations, which open above the dashboard and lead back to the tab left', async () => {
  setWidth(600);
  await startApp();
  // With tabs, a destination that has a tab gets no row as well. The split view test below presses
  // this same row.
  expect(row('Accounts')).toBeNull();
  await settle(() => fireEvent.press(screen.getByRole('tab', { name: 'Accounts' })));

  await choose('Investments');
  expectFront('Investments', { backButton: true });
  // Investments has no tab of its own here, so it lies in the dashboard's stack although it was
  // chosen from Accounts.
  expect(screen.getByRole('tab', { selected: true })).toHaveAccessibleName('Dashboard');

  const goBack = () => settle(() => layer.pop(getFrontId() ?? ''));
  // With a detail screen on top, the first step back only uncovers Investments. The second leaves
  // it and returns to Accounts, the tab it was chosen from, not to the dashboard beneath.
  await settle(() => layer.pushOntoRoot({ component: { name: 'AccountDetail' } }));
  await goBack();
  expectFront('Investments');
  await goBack();
  expectFront('Accounts');

  // Whoever has been elsewhere since then comes to what lies beneath.
  await choose('Investments');
  await settle(() => fireEvent.press(screen.getByRole('tab', { name: 'Accounts' })));
  await settle(() => fireEvent.press(screen.getByRole('tab', { name: 'Dashboard' })));
  expectFront('Investments');
  await goBack();
  expectFront('Dashboard');
});

test('on the split view a row replaces the whole detail stack and is marked', async () => {
  setWidth(1024);
  await startApp();
  await settle(() => layer.pushOntoRoot({ component: { name: 'AccountDetail' } }));

  await choose('Accounts');
  expectFront('Accounts');
  // Both the stack's first screen and the one pushed over it must be unmounted, not merely
  // covered.
  expect(isMounted('Dashboard') || isMounted('AccountDetail')).toBe(false);
  expect(row('Accounts')).toHaveProp('aria-current', 'page');
  expect(row('Dashboard')).not.toHaveProp('aria-current');
});

test('turning the tablet swaps the root under an open modal', async () => {
  setWidth(1024);
  const { store } = await startApp();
  await settle(() => navigation.navigate('CustomizeDashboardScreen'));
  await settle(() => setWidth(600));
  expect(store.getState().appState.navigationRootIdentifier).toBe('DrawerWithTabs');
  expectFront('CustomizeDashboardScreen');
});
