/*
 * Runs the sample app against a small imitation of the browser's history, to check that Back,
 * Forward and closing a page keep the screens and the address in step. Each test follows the
 * address bar before it starts the app, then moves with `go` and `push` and looks at the screen in
 * front. The imitation is shared by all tests of the file, entries included, so they use relative
 * steps.
 */
import { act } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { settle } from '@test/renderNavigation';
import { layer } from '../layer/commands';
import { getFrontId } from '../layer/events';
import { expectFront, startApp } from '../roots/sampleApp.fixtures';
import { followInAddressBar } from './addressBar.web';

/** How long the browser takes to go to another entry. */
let mockDelayMs = 0;

/** As much of a browser as the history needs. */
function mockBrowser() {
  // Carries the `popstate` events, because `window` gets its listener methods from this object
  // below.
  const page = new EventTarget();
  const entries = [{ state: null as unknown, href: 'http://127.0.0.1:8000/' }];
  let index = 0;
  // A relative address is resolved against the current entry, and without an address the new entry
  // keeps the current one.
  const toEntry = (state: unknown, address: string = entries[index]!.href) => ({
    state,
    href: new URL(address, entries[index]!.href).href,
  });
  Object.assign(window, {
    addEventListener: page.addEventListener.bind(page),
    removeEventListener: page.removeEventListener.bind(page),
  });
  Object.assign(globalThis, {
    document: { title: '', querySelector: () => null },
    location: {
      get href() {
        return entries[index]!.href;
      },
      get pathname() {
        return new URL(entries[index]!.href).pathname;
      },
    },
    history: {
      get state() {
        return entries[index]!.state;
      },
      // As in a browser, a new entry drops all entries after the current one. `splice` returns an
      // array, which is truthy even when empty, so the index moves on each time.
      pushState: (state: unknown, _title: string, address?: string) =>
        entries.splice(index + 1, Infinity, toEntry(state, address)) && index++,
      replaceState: (state: unknown, _title: string, address?: string) => (entries[index] = toEntry(state, address)),
      // The move happens later, as in a browser, so code that reads the location right after `go`
      // still sees the old entry.
      go: (by: number) =>
        setTimeout(() => {
          // A step beyond either end does nothing and sends no event.
          if (!entries[index + by]) return;
          index += by;
          page.dispatchEvent(new Event('popstate'));
        }, mockDelayMs),
    },
  });
}
// The globals are put in place before the web history is loaded, so it finds them from its first
// line on. Jest lifts this call above the imports and lets the factory use outer names that start
// with `mock`.
jest.mock('../layer/history', () => {
  mockBrowser();
  return jest.requireActual<object>('../layer/history.web');
});

// So that a wide window is split.
jest.mock('@/platform/device', () => ({ ...jest.requireActual<object>('@/platform/device'), isTablet: true }));

const go = (by: number) => settle(() => history.go(by));
const push = (name: string, passProps = {}) =>
  settle(() => layer.push(getFrontId() ?? '', { component: { name, passProps } }));

test('Forward brings back a page without an address above the one that opened it', async () => {
  jest.useFakeTimers();
  followInAddressBar();
  await startApp();
  await push('Investments');
  await push('CustomizeDashboardScreen');
  await push('WelcomeScreen');
  // The two screens above have no address of their own, so the one below them still shows.
  expect(location.pathname).toBe('/investments');

  for (const [by, name] of [
    [-1, 'CustomizeDashboardScreen'],
    [-1, 'Investments'],
    [1, 'CustomizeDashboardScreen'],
    [1, 'WelcomeScreen'],
    [-1, 'CustomizeDashboardScreen'],
    [-1, 'Investments'],
    [-1, 'Dashboard'],
  ] as const) {
    await go(by);
    expectFront(name);
  }
});

test('Forward brings such a page back within a modal too', async () => {
  jest.useFakeTimers();
  followInAddressBar();
  await startApp();
  await settle(() => layer.showModal({ stack: { children: [{ component: { name: 'Investments' } }] } }));
  await push('CustomizeDashboardScreen');
  for (const [by, name] of [
    [-1, 'Investments'],
    [1, 'CustomizeDashboardScreen'],
    [-1, 'Investments'],
    [-1, 'Dashboard'],
  ] as const) {
    await go(by);
    expectFront(name);
  }
});

// The address holds the id but not `colour`, so only the id is sure to come back.
test('Forward brings a page that its address describes back above the one that opened it', async () => {
  jest.useFakeTimers();
  followInAddressBar();
  await startApp();
  const dashboard = getFrontId();
  await push('AccountDetail', { id: '7', colour: 'red' });
  for (const by of [-1, 1]) await go(by);
  expectFront('AccountDetail', { id: '7' });
  expect(location.pathname).toBe('/accounts/7');
  await go(-1);
  // Comparing ids shows that it is the same dashboard, not a new one.
  expect(getFrontId()).toBe(dashboard);
});

test('Forward brings a main screen back above the one that opened it, also beside the menu of a wide window', async () => {
  jest.useFakeTimers();
  const window = Dimensions.get('window');
  // The width is set before the start, so that the first root is already laid out for a wide
  // window.
  Dimensions.set({ window: { ...window, width: 1280 } });
  followInAddressBar();
  await startApp();
  const dashboard = getFrontId();
  const props = { backButton: true, initialSearch: 'Aspen' };
  await push('TransactionsScreen', props);
  for (const by of [-1, 1]) await go(by);
  expectFront('TransactionsScreen', props);
  await go(-1);
  expect(getFrontId()).toBe(dashboard);
  await settle(() => Dimensions.set({ window }));
});

// `WelcomeScreen` has no address, and here it has a prop, unlike in the first test, where Forward
// does bring it back.
test('Forward passes over a closed page that showed something of its own', async () => {
  jest.useFakeTimers();
  followInAddressBar();
  await startApp();
  await push('Investments');
  await push('WelcomeScreen', { accountId: '7' });
  await go(-1);
  expectFront('Investments');
  await go(1);
  expectFront('Investments');
});

test.each([undefined, 'WelcomeScreen'])(
  'closing a page leads one page back, however long the browser takes for it, also where %s opens meanwhile',
  async (next) => {
    jest.useFakeTimers();
    followInAddressBar();
    await startApp();
    await push('Investments');
    await push('AccountDetail', { id: '7' });
    mockDelayMs = 3000;
    await settle(() => layer.pop(getFrontId() ?? ''));
    // Half of the browser's 3000 ms has passed, so `next` opens while the step back is still under
    // way.
    await act(() => jest.advanceTimersByTimeAsync(1500));
    if (next) await push(next);
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    expectFront(next ?? 'Investments');
    expect(location.pathname).toBe('/investments');

    // The delay outlives a test, so it is reset for the last step and for whatever runs next.
    mockDelayMs = 0;
    await go(-1);
    // One entry back from `WelcomeScreen` is Investments, and one back from Investments is the
    // dashboard.
    expectFront(next ? 'Investments' : 'Dashboard');
  },
);
