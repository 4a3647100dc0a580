/*
 * Checks the browser's network state against a simulated page. The tests change one shared object,
 * which the faked onLine and fetch read at each call, and send browser events through a separate
 * EventTarget. Only an offline browser with a failing server counts as disconnected.
 */
import type { NetworkState } from './netInfo';
import { fetchNetworkState, onNetworkChange } from './netInfo.web';

jest.mock('./householdServer', () => ({ getHouseholdServerUrl: () => 'http://127.0.0.1:8000' }));

const page = { onLine: true, isServerUp: true };
const events = new EventTarget();

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(window, {
    addEventListener: events.addEventListener.bind(events),
    removeEventListener: events.removeEventListener.bind(events),
  });
  // Configurable, because this runs before each test and redefining a fixed property with a new
  // getter would throw.
  Object.defineProperty(navigator, 'onLine', { get: () => page.onLine, configurable: true });
  jest
    .spyOn(global, 'fetch')
    .mockImplementation(() => (page.isServerUp ? Promise.resolve(new Response()) : Promise.reject(new TypeError())));
});

test.each([
  [true, true, true],
  [true, false, true],
  [false, true, true],
  [false, false, false],
])('a browser whose onLine is %s, with a server that answers: %s, is connected: %s', async (onLine, isUp, expected) => {
  Object.assign(page, { onLine, isServerUp: isUp });
  expect(await fetchNetworkState()).toMatchObject({ isConnected: expected });
});

test('while the browser calls itself offline, the server may come and go', async () => {
  Object.assign(page, { onLine: true, isServerUp: true });
  const states: NetworkState['isConnected'][] = [];
  // Records a state only when it differs from the last, so repeated reports add nothing.
  const stop = onNetworkChange(({ isConnected }) => states.at(-1) !== isConnected && states.push(isConnected));

  // A request can still get through in the moment in which the line goes down.
  page.onLine = false;
  // The server still answers here, so going offline adds no entry; the three changes below add
  // false, true and false.
  events.dispatchEvent(new Event('offline'));
  await jest.advanceTimersByTimeAsync(1000);
  for (const isServerUp of [false, true, false]) {
    page.isServerUp = isServerUp;
    await jest.advanceTimersByTimeAsync(6000);
  }
  expect(states).toEqual([true, false, true, false]);
  stop();
});
