/*
 * Runs the whole app, entered through `main`, against a real backend in a child process, with
 * modules of the phone mocked. The setup starts the server, passes on its address through the
 * environment and imports `main` while spies catch what it registers. The tests share one process
 * and one store, so their order counts: the widget first, then the sign-in, and the sign-out last.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { runInThisContext } from 'node:vm';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { createElement, type ComponentType } from 'react';
import { AppRegistry, DevSettings, NativeModules, Platform } from 'react-native';
import { TEST_IDS } from '@common/constants/testIds';

// What the phone itself would answer.
jest.mock('@react-native-community/netinfo', () => {
  // The phone is online throughout. The listener is never called, and its unsubscribe function
  // does nothing.
  const network = { type: 'wifi', isConnected: true, isInternetReachable: true };
  return { configure: jest.fn(), refresh: () => Promise.resolve(network), addEventListener: () => () => {} };
});
jest.mock('expo-notifications', () => ({
  AndroidImportance: {},
  setNotificationHandler: jest.fn(),
  addPushTokenListener: jest.fn(),
  addNotificationResponseReceivedListener: jest.fn(),
  // No notification has opened the app, and permission for them isn't granted.
  getLastNotificationResponse: () => null,
  getPermissionsAsync: () => Promise.resolve({ granted: false }),
  setBadgeCountAsync: () => Promise.resolve(true),
  setNotificationChannelAsync: () => Promise.resolve(null),
}));
// The rest of the module stays real. Only the first measurements are fixed, at the size of one
// phone.
jest.mock('react-native-safe-area-context', () => ({
  ...jest.requireActual<object>('react-native-safe-area-context'),
  initialWindowMetrics: {
    frame: { x: 0, y: 0, width: 390, height: 844 },
    insets: { top: 47, right: 0, bottom: 34, left: 0 },
  },
}));
jest.mock('react-native-webview', () => ({ WebView: () => null }));
// At the turn of the year it covers the first screen.
jest.mock('@/screens/reviews/useYearlyReviewPrompt', () => ({ useYearlyReviewPrompt: jest.fn() }));
// Mocked so that a test can see the debug entry being added to the menu.
jest.mock('react-native/Libraries/Utilities/DevSettings', () => ({ default: { addMenuItem: jest.fn() } }));

/** Each main screen by its name in the tab bar or the menu, with what shows only there, once the server has answered. */
const MAIN_SCREENS: [title: string, text: string | RegExp][] = [
  ['Dashboard', 'net worth'],
  ['Accounts', 'Joint Checking'],
  ['Transactions', /^[\d,]+ transactions$/],
  ['Reports', 'Total expenses'],
  ['Budget', 'Left to budget'],
  ['Goals', 'Savings goals'],
  ['Investments', 'Holdings'],
  ['Recurring', /^\$[\d,.]+ total$/],
  ['Advice', 'We keep watch for you'],
  // It covers the others.
  ['AI Assistant', 'Ask anything about your money'],
];

/**
 * Given to the server as the sample household's password, and typed into the sign-in form later.
 */
const PASSWORD = 'sample-household-1';

let server: ChildProcess;
let Root: ComponentType;
let runWidgetTask: ((event: object) => Promise<void>) | undefined;
const drawWidgetById = jest.fn();
/**
 * A new directory for each run, so no data is left over from an earlier one. `afterAll` removes
 * it.
 */
const dataDir = mkdtempSync(join(tmpdir(), 'quorvan-phone-'));

beforeAll(async () => {
  // The preset's stand-in answers nothing; Node's own is still there outside the tests' world.
  globalThis.fetch = runInThisContext('fetch') as typeof fetch;
  // Port 0 asks for whichever is free, so the address is known only from what the server prints.
  server = spawn(process.execPath, ['--no-warnings', 'backend/main.ts'], {
    env: { ...process.env, QUORVAN_PORT: '0', QUORVAN_DATA_DIR: dataDir, QUORVAN_SAMPLE_PASSWORD: PASSWORD },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.env.EXPO_PUBLIC_API_URL = await new Promise<string>((resolve) => {
    // Takes the word after "running at". The listener stays on, which keeps the pipe drained, and
    // later matches change nothing because a promise settles once. If the line never comes, the
    // hook runs into its time limit.
    server.stdout?.on('data', (text) => {
      const url = /running at (\S+)/.exec(String(text))?.[1];
      if (url) resolve(url);
    });
  });

  // The module and both spies must be in place before the import, because `main` registers as it
  // is evaluated.
  NativeModules.AndroidWidget = { drawWidgetById };
  const registerTask = jest.spyOn(AppRegistry, 'registerHeadlessTask');
  const registerComponent = jest.spyOn(AppRegistry, 'registerComponent').mockReturnValue('main');
  await import('./main');
  // The second argument of each registration is a function that returns the component or the task.
  // The task stays undefined where none was registered.
  Root = registerComponent.mock.lastCall?.[1]() as ComponentType;
  runWidgetTask = registerTask.mock.lastCall?.[1]();
});

afterAll(async () => {
  server.kill();
  // `kill` only sends a signal. Waiting for the exit keeps the server from writing to the
  // directory while it is removed.
  await once(server, 'exit');
  rmSync(dataDir, { recursive: true, force: true });
});

// It comes first, so that the app then starts in a process that was there for a widget.
test('a home-screen widget is drawn without starting the app', async () => {
  if (Platform.OS !== 'android') {
    expect(runWidgetTask).toBeUndefined();
    return;
  }
  const widget = { widgetId: 1, widgetName: 'Transactions', width: 300, height: 180 };
  await runWidgetTask?.({ ...widget, widgetAction: 'WIDGET_ADDED' });

  // Once while it loads, and once without data, since nobody is signed in.
  const drawing = [{ light: { type: 'LinearLayoutWidget' } }, 'Transactions', 1];
  // Arrays must match in length, so a third drawing would fail too.
  expect(drawWidgetById.mock.calls).toMatchObject([drawing, drawing]);
  const { store } = await import('./store');
  expect(store.getState()).toMatchObject({ _persist: { rehydrated: true } });
  // The state is restored, yet there is no navigation root: the app itself hasn't started.
  expect(store.getState().appState.navigationRootIdentifier).toBeUndefined();
});

test('the whole app starts, signs in and opens every tab', async () => {
  await render(createElement(Root));

  const signInButtons = await screen.findAllByText('Sign in');
  expect(DevSettings.addMenuItem).toHaveBeenCalledWith('Quorvan Debug', expect.any(Function));
  await fireEvent.press(signInButtons[0]!);
  await fireEvent.changeText(await screen.findByLabelText('Email'), 'alex@example.com');
  await fireEvent.changeText(screen.getByLabelText('Password'), PASSWORD);
  await fireEvent.press(screen.getByTestId(TEST_IDS.LOGIN.SIGN_IN_BUTTON));

  for (const [title, text] of MAIN_SCREENS) {
    // In the tab bar, or in the closed menu. Both are drawn after the screens.
    const items = await screen.findAllByText(title, { includeHiddenElements: true });
    // A screen may show the same words as a heading, so the last match is the one to press.
    await fireEvent.press(items.at(-1)!);
    expect((await screen.findAllByText(text)).length).toBeGreaterThan(0);
  }
});

test('a sign-out leaves no receipts in the caches of pictures', async () => {
  const clearDisk = jest.spyOn(Image, 'clearDiskCache').mockResolvedValue(true);
  const clearMemory = jest.spyOn(Image, 'clearMemoryCache').mockResolvedValue(true);
  const { store } = await import('./store');
  const { logout } = await import('@/state/user/slice');
  // Nothing is awaited between the dispatch and the checks, so the clearing must begin during the
  // dispatch itself.
  store.dispatch(logout());
  expect(clearDisk).toHaveBeenCalled();
  expect(clearMemory).toHaveBeenCalled();
});
