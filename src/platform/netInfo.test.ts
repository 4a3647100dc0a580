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

test('the return of the server is noticed, though the browser stays offline', async () => {
  Object.assign(page, { onLine: false, isServerUp: false });
  const states: NetworkState['isConnected'][] = [];
  const stop = onNetworkChange(({ isConnected }) => states.push(isConnected));
  events.dispatchEvent(new Event('offline'));
  await jest.advanceTimersByTimeAsync(1000);
  expect(states).toEqual([false]);
  page.isServerUp = true;
  await jest.advanceTimersByTimeAsync(60_000);
  expect(states).toEqual([false, true]);
  stop();
});
