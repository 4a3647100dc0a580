/*
 * Drives the force-refresh hook under fake timers with canned GraphQL answers, and checks its
 * state and when its finish callback runs. `setUp` mounts the hook with one answer to the status
 * query. A test then swaps answers with `setAnswer`, starts a request with `refresh`, and moves
 * the clock with `passTime` so that polls can run.
 */
import { act, renderHook } from '@testing-library/react-native';
import { passTime } from '@test/passTime';
import { answer, createTestApp } from '@test/renderWithApp';
import { FORCE_REFRESH_ACCOUNT_MUTATION, FORCE_REFRESH_ACCOUNT_QUERY } from './shared/refresh/documents';
import { SYNC_POLL_INTERVAL_MS } from './shared/refresh/useSyncWatch';
import { useForceRefreshAccount } from './useForceRefreshAccount';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const syncing = (hasSyncOrRecentRefreshRequest: boolean) =>
  answer(FORCE_REFRESH_ACCOUNT_QUERY, { account: { id: '7', hasSyncOrRecentRefreshRequest } });
const accepted = answer(FORCE_REFRESH_ACCOUNT_MUTATION, { forceRefreshAccount: { success: true } });
const refused = answer(FORCE_REFRESH_ACCOUNT_MUTATION, {
  forceRefreshAccount: { success: false, errors: { code: 'TOO_MANY_REQUESTS', message: 'Not yet.' } },
});

async function setUp(isSyncing = false) {
  const app = await createTestApp({ answers: [syncing(isSyncing)] });
  const onDidFinishRefresh = jest.fn();
  const { result } = await renderHook(
    () => useForceRefreshAccount('7', { source: 'mobile_account_detail', onDidFinishRefresh }),
    { wrapper: app.wrapper },
  );
  await passTime(100);
  // `void` drops the promise, so `act` doesn't wait for a call that may itself need the fake clock
  // to move on.
  const refresh = async () => {
    await act(() => void result.current[0]());
    await passTime(100);
  };
  // `state` is a function so that each call reads the latest render, not the one from set-up.
  return { ...app, refresh, onDidFinishRefresh, state: () => result.current[1] };
}

test.each([
  ['refused', refused, 'TOO_MANY_REQUESTS'],
  ['lost', answer(FORCE_REFRESH_ACCOUNT_MUTATION, new Error('Offline')), undefined],
])('a %s request never ends as refreshed, and the next accepted one clears it', async (_, failure, code) => {
  const { setAnswer, refresh, state, onDidFinishRefresh } = await setUp();
  setAnswer(failure);
  await refresh();
  await passTime(2 * SYNC_POLL_INTERVAL_MS);
  // An empty object here matches any object, so `failure` has to be set, whatever it holds.
  expect(state()).toMatchObject({ error: code, failure: {}, hasSyncOrRecentRefreshRequest: false });
  expect(onDidFinishRefresh).not.toHaveBeenCalled();

  setAnswer(accepted);
  // Both answers are in place before the request, so the first look after it already finds a sync.
  setAnswer(syncing(true));
  await refresh();
  expect(state()).toMatchObject({ error: undefined, failure: undefined, hasSyncOrRecentRefreshRequest: true });
  expect(onDidFinishRefresh).not.toHaveBeenCalled();

  setAnswer(syncing(false));
  await passTime(3 * SYNC_POLL_INTERVAL_MS);
  expect(onDidFinishRefresh).toHaveBeenCalledTimes(1);
});

test('a sync that is over before the first look still finishes', async () => {
  const { setAnswer, refresh, onDidFinishRefresh } = await setUp();
  setAnswer(accepted);
  // The status answer stays false throughout, so the finish has to be reported without a poll that
  // saw a sync.
  await refresh();
  await passTime(SYNC_POLL_INTERVAL_MS);
  expect(onDidFinishRefresh).toHaveBeenCalledTimes(1);
});

test('a sync that was already under way is followed to its end', async () => {
  // No request is made here: the sync comes from the first answer alone.
  const { setAnswer, onDidFinishRefresh } = await setUp(true);
  setAnswer(syncing(false));
  await passTime(SYNC_POLL_INTERVAL_MS + 100);
  expect(onDidFinishRefresh).toHaveBeenCalledTimes(1);
});
