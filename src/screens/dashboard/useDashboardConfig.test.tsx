/*
 * Runs the dashboard hook inside a test app whose server answers are scripted, and checks three
 * things: the half it serves, what the store remembers, and which updates are sent. `setUp` mounts
 * the hook and waits for the first query to settle, so each test starts from either a read
 * dashboard or a failed read. From there a test calls the updater at index 1 of the hook's result
 * and looks at index 0, the store or the recorded requests.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { Common_UpdateDashboardConfigDocument as UPDATE, GetDashboardConfigDocument } from '@common/generated/graphql';
import { DEFAULT_DASHBOARD_CONFIG } from '@common/lib/dashboard/config';
import { answer, createTestApp, never, type AppOptions } from '@test/renderWithApp';
import { configAnswer, SAVED_CONFIG } from './dashboard.fixtures';
import { useDashboardConfig } from './useDashboardConfig';

const NEW_HALF = { layout: [['net_worth']], widgets: { net_worth: { enabled: true } } };
/**
 * A failed first read leaves the hook with an error and no data, so an update has to ask the
 * server again.
 */
const UNREADABLE = answer(GetDashboardConfigDocument, new Error('Offline'));

async function setUp(...answers: NonNullable<AppOptions['answers']>) {
  const app = await createTestApp({ answers });
  const { result } = await renderHook(() => useDashboardConfig('mobile'), { wrapper: app.wrapper });
  // Either outcome ends the wait, since a failed read never sets `isRead`.
  await waitFor(() => expect(result.current[2].isRead || result.current[2].error).toBeTruthy());
  return { ...app, result, getRemembered: () => app.store.getState().dashboard.config };
}

// With null the hook finds nothing to store, so both expectations then see the value that the
// store began with.
test.each([
  ['a saved dashboard', SAVED_CONFIG, SAVED_CONFIG],
  ['the default, when none is saved', null, DEFAULT_DASHBOARD_CONFIG],
])('serves and remembers %s', async (_name, saved, served) => {
  const { result, getRemembered } = await setUp(configAnswer(saved));
  expect(result.current[0]).toEqual(served.mobile);
  expect(getRemembered()).toEqual(served);
});

test('an update before the first answer reads the dashboard and builds on it', async () => {
  const { result, setAnswer, requestsOf } = await setUp(UNREADABLE);
  // Replaced only after the first read has failed: the update's own query, which goes to the
  // network, is the one that gets this answer.
  setAnswer(configAnswer());
  await act(() => result.current[1](NEW_HALF));
  // Only the order differs from the saved half, so `layout` is sent and `widgets` stays empty. Had
  // nothing been saved, the whole config with both platforms would go out.
  expect(requestsOf(UPDATE)).toEqual([{ input: JSON.stringify({ mobile: { layout: NEW_HALF.layout, widgets: {} } }) }]);
});

test('an update writes nothing while the dashboard cannot be read', async () => {
  const { result, requestsOf } = await setUp(UNREADABLE);
  // The second read fails too, and its error leaves the updater before anything is submitted.
  await act(() => expect(result.current[1](NEW_HALF)).rejects.toThrow('Offline'));
  expect(requestsOf(UPDATE)).toEqual([]);
});

test('a refused update rejects and is not remembered', async () => {
  const refusal = answer(UPDATE, { updateDashboardConfig: { household: null, errors: { message: 'Too large.' } } });
  const { result, getRemembered } = await setUp(configAnswer(), refusal);
  // Optimistic on purpose: the new half must be rolled back once the refusal arrives, and the
  // store is written only after a successful save.
  await act(() => expect(result.current[1](NEW_HALF, true)).rejects.toThrow());
  expect(result.current[0]).toEqual(SAVED_CONFIG.mobile);
  expect(getRemembered()).toEqual(SAVED_CONFIG);
});

test('an optimistic update shows before the server answers', async () => {
  const { result } = await setUp(configAnswer(), answer(UPDATE, never));
  // `void` keeps `act` from waiting for a promise that doesn't settle.
  await act(() => void result.current[1](NEW_HALF, true));
  // The store isn't written yet at this point, so the new half can only come from the optimistic
  // response.
  await waitFor(() => expect(result.current[0]).toEqual(NEW_HALF));
});
