/*
 * Tests the flag hook through its providers and clients, with `stubFetch` answering requests and
 * `FakeSocket` replacing the socket. `renderFlag` mounts the hook on the current store; the tests
 * then move the fake clock, push messages or dispatch actions, and read the result again. Clients,
 * saved answers and recorded analytics outlive a render, so they are emptied before each test.
 */
import { passTime } from '@test/passTime';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { analyticsMessages } from '@/lib/analytics/pipeline';
import { settings } from '@/lib/settings';
import { storage } from '@/platform/storage';
import { setViewAsRegularUser } from '@/state/employee/slice';
import { getStore } from '@/state/storeRef';
import { login } from '@/state/user/slice';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { DebugSplitFactoryProvider } from './DebugSplitFactoryProvider';
import { getFlagClient } from './flagClient';
import { SplitFactoryProvider } from './SplitFactoryProvider';
import { parseExperimentControl } from './useExperimentControl';
import { useFeatureFlag } from './useFeatureFlag';

const answer = (treatment: string, config?: string) => ({ flags: { feature: { treatment, config } } });

/**
 * The sockets not yet closed; tests count them to see how many connections stand.
 */
let sockets: FakeSocket[] = [];

class FakeSocket {
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;

  constructor() {
    sockets.push(this);
    // Opens on a later timer, since the client sets its handlers only after the constructor has
    // returned.
    setTimeout(() => this.onopen?.());
  }

  close() {
    // Leaves the list before `onclose` runs, as that handler may schedule a new connection.
    sockets = sockets.filter((socket) => socket !== this);
    this.onclose?.();
  }
}

const push = (message: object) =>
  act(() => sockets.forEach((socket) => socket.onmessage?.({ data: JSON.stringify(message) })));

async function renderFlag(options?: Parameters<typeof useFeatureFlag>[2], FlagProvider = SplitFactoryProvider) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={getStore()}>
      <FlagProvider>{children}</FlagProvider>
    </Provider>
  );
  const rendered = await renderHook(() => useFeatureFlag('feature', 'default', options), { wrapper });
  await passTime(1);
  return rendered;
}

beforeEach(async () => {
  // These three stay real, so that asynchronous work can go on while the clock stands still.
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] });
  Object.assign(globalThis, { WebSocket: FakeSocket });
  sockets = [];
  createTestStore();
  // The clients are memoized by key and keep their last snapshot, which would otherwise be the
  // next test's starting point.
  getFlagClient.cache.clear();
  analyticsMessages.clear();
  // A new client restores this entry, so an answer left here would replace the expected "control".
  await storage.removeItem('quorvanFlags:anonymous');
});

afterEach(() => jest.useRealTimers());

test('a flag reads "control", then its default after ten seconds, then what the service says', async () => {
  let isUp = false;
  stubFetch(() => (isUp ? { body: answer('on', '{"limit":3}') } : { status: 503 }));
  const { result } = await renderFlag({ trackImpression: true });
  expect(result.current).toMatchObject({ treatment: 'control', isSplitReady: false });

  await passTime(10_000);
  expect(result.current).toMatchObject({ treatment: 'default', isSplitReady: true });

  isUp = true;
  // The wait between attempts doubles from 2 seconds, so they fall about 2, 6 and 14 seconds after
  // the start. The one at 14 seconds is the first to find the service up.
  await passTime(30_000);
  expect(result.current).toMatchObject({ isOn: true, config: { limit: 3 } });
  // One message in all: neither "control" nor the default after the timeout was recorded.
  expect(analyticsMessages.getRecent()).toMatchObject([{ properties: { split: 'feature', treatment: 'on' } }]);
});

test('providers share one connection, and one that comes and goes leaves the others listening', async () => {
  stubFetch(() => ({ body: answer('off') }));
  const root = await renderFlag();
  // Nobody is signed in, so both providers read under the key "anonymous" and get the same
  // memoized client.
  const screen = await renderFlag();
  expect(sockets).toHaveLength(1);

  await screen.unmount();
  // The broken configuration must read as undefined without spoiling the treatment.
  await push(answer('on', 'not JSON'));
  expect(root.result.current).toMatchObject({ isOn: true, config: undefined });

  await root.unmount();
  expect(sockets).toHaveLength(0);
});

test('a lost connection comes back with the changes made meanwhile', async () => {
  stubFetch(() => ({ body: answer('off') }));
  const { result } = await renderFlag();

  stubFetch(() => ({ body: answer('on') }));
  sockets[0]?.close();
  // The first retry comes after 2,000 ms; the extra millisecond leaves time for the new socket to
  // open.
  await passTime(2_001);
  expect(result.current.isOn).toBe(true);
  expect(sockets).toHaveLength(1);
});

test('the next launch starts with the last answer', async () => {
  stubFetch(() => ({ body: answer('on') }));
  await (await renderFlag()).unmount();

  // Stands for a restart: the new client knows nothing but what storage holds. With the service
  // failing, "on" can come only from there.
  getFlagClient.cache.clear();
  stubFetch(() => ({ status: 503 }));
  expect((await renderFlag()).result.current).toMatchObject({ isOn: true, isSplitReady: true });
});

test('signing in changes what the user reads, but not an anonymous read', async () => {
  // Answers by the key in the address, so the result shows whose flags were read.
  stubFetch(({ url }) => ({ body: answer(url.includes('key=u1') ? 'on' : 'off') }));
  const own = await renderFlag();
  const anonymous = await renderFlag({ isAnonymous: true });

  await act(() => getStore().dispatch(login({ id: '1', external_id: 'u1' })));
  await passTime(1);
  expect([own.result.current.treatment, anonymous.result.current.treatment]).toEqual(['on', 'off']);
});

test.each([
  ['the app reports each new treatment once to a flag service', SplitFactoryProvider, ['on']],
  ['the provider for debugging reads the same and reports nothing', DebugSplitFactoryProvider, []],
])('%s', async (_, FlagProvider, reported) => {
  // `SplitFactoryProvider` reports impressions only while this address is set.
  const service = jest.replaceProperty(settings, 'flagServiceUrl', 'https://flags.test');
  const requests = stubFetch(() => ({ body: answer('on') }));
  const { result } = await renderFlag({}, FlagProvider);
  // A second reader of the same treatment, which must not add a second report.
  await renderFlag({}, FlagProvider);
  await passTime(30_001);
  // Put back before the expectations, so that a failing one doesn't leave the address set for
  // later tests.
  service.restore();

  expect(result.current.isOn).toBe(true);
  // Leaves out the requests that fetch the flags themselves.
  const impressions = requests.filter(({ url }) => url === 'https://flags.test/events/api');
  expect(impressions.flatMap(({ body = '' }) => JSON.parse(body))).toEqual(
    reported.map((treatment) => expect.objectContaining({ key: 'anonymous', flag: 'feature', treatment })),
  );
});

test("an employee's override holds over the service", async () => {
  createTestStore({ employee: { featureFlagOverrides: { feature: 'on' } } });
  stubFetch(() => ({ body: answer('off') }));

  expect((await renderFlag()).result.current.isOn).toBe(true);
});

test('an employee who views the app as a regular user gets the flags of one at once', async () => {
  createTestStore({ user: { split_attributes: { is_employee: true } } });
  stubFetch(({ url }) => {
    const attributes = JSON.parse(new URL(url).searchParams.get('attributes') ?? '');
    return { body: answer(attributes.is_employee ? 'on' : 'off') };
  });
  const { result } = await renderFlag();
  expect(result.current.isOn).toBe(true);

  // Changes the attributes sent to the service, so the client drops its connection and asks again
  // without waiting for a retry. The old socket must be gone, hence the count of one below.
  await act(() => getStore().dispatch(setViewAsRegularUser(true)));
  await passTime(1);
  expect(result.current.isOff).toBe(true);
  expect(sockets).toHaveLength(1);
});

// Case doesn't matter, and the number may follow with or without a hyphen: "VA-2" gives 2 and
// "va7" gives 7. A hyphen with no number makes the treatment neither control nor variant.
test.each([
  ['CA', true, false, undefined],
  ['va', false, true, undefined],
  ['VA-2', false, true, 2],
  ['va7', false, true, 7],
  ['VA-', false, false, undefined],
  [undefined, false, false, undefined],
])('the treatment %s: control %s, variant %s, number %s', (treatment, isControl, isVariant, whichExperimentVariant) => {
  expect(parseExperimentControl({ treatment })).toMatchObject({ isControl, isVariant, whichExperimentVariant });
});
