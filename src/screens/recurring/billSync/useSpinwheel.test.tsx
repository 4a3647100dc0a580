/*
 * Drives the sync hook with fake time to check how it succeeds, times out and starts again, then
 * checks the status flags directly. `openBillSync` mounts the hook on one report and returns a
 * `sync` that starts polling without waiting for its end. The last test needs no hook, as
 * `getConnectionStatus` is a plain function.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { OnboardingStatus } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { passTime } from '@test/passTime';
import { getConnectionStatus } from './connectionStatus';
import { GET_SPINWHEEL_CREDIT_REPORT } from './documents';
import { useSpinwheel } from './useSpinwheel';

/**
 * Tracking is on and the list is empty, so only the status decides whether the link is connected.
 */
const report = (onboardingStatus: OnboardingStatus) =>
  answer(GET_SPINWHEEL_CREDIT_REPORT, {
    spinwheelUser: { onboardingStatus, onboardingErrorMessage: null, isBillSyncTrackingEnabled: true },
    creditReportLiabilityAccounts: [],
  });

async function openBillSync(status: OnboardingStatus) {
  const app = await createTestApp({ answers: [report(status)] });
  const { result } = await renderHook(useSpinwheel, { wrapper: app.wrapper });
  await waitFor(() => expect(result.current.isLoadingCreditReport).toBe(false));
  // The promise is discarded on purpose: it settles only as fake time passes, so awaiting it here
  // would keep a test from ever reaching `passTime`.
  return { ...app, result, sync: () => act(() => void result.current.syncCreditReport()) };
}

beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] }));
afterEach(() => jest.useRealTimers());

test('syncing a link that is already active succeeds', async () => {
  const { result, sync } = await openBillSync(OnboardingStatus.ACTIVE);
  await sync();
  expect(result.current.isSyncingCreditReport).toBe(true);
  // Polls are a second apart, so this leaves room for one.
  await passTime(1500);
  expect(result.current.isSyncingCreditReport).toBe(false);
  // Goes past the ten-second limit, to show that a finished sync doesn't time out afterwards.
  await passTime(10_000);
  expect(result.current.connectionStatus).toMatchObject({ isConnected: true, hasGenericError: false });
});

test('a sync gives up after ten seconds, and the next one starts afresh', async () => {
  const { result, sync, setAnswer } = await openBillSync(OnboardingStatus.INACTIVE_ORDERED);
  await sync();
  // One second over the limit, with a status that never ends the poll.
  await passTime(11_000);
  expect(result.current.isSyncingCreditReport).toBe(false);
  expect(result.current.connectionStatus).toMatchObject({ stillWaitingSpinwheel: true, hasGenericError: true });

  setAnswer(report(OnboardingStatus.ACTIVE));
  await sync();
  // Checked before any time passes: the old timeout is cleared when a sync starts, not when it
  // succeeds.
  expect(result.current.connectionStatus.hasGenericError).toBe(false);
  await passTime(2000);
  expect(result.current.connectionStatus).toMatchObject({ isConnected: true, hasGenericError: false });
});

test.each([
  [OnboardingStatus.ACTIVE, null, true, { isConnected: true }],
  // The same link brings the credit score, with or without bills.
  [OnboardingStatus.ACTIVE, null, false, { isConnected: false, hasGenericError: false }],
  [OnboardingStatus.DISCONNECTED, null, true, { isDisconnected: true, hasGenericError: true }],
  [
    OnboardingStatus.INACTIVE_ERROR,
    'Code 7: FRAUDULENT CREDIT REPORT DETECTED.',
    true,
    { hasFraudError: true, hasManualReviewError: false },
  ],
])('%s with the message %s, tracked: %s', (onboardingStatus, onboardingErrorMessage, isTracked, status) => {
  const link = { onboardingStatus, onboardingErrorMessage, isBillSyncTrackingEnabled: isTracked };
  // No liabilities and no timeout, so the flags come from the link alone. Only those named in the
  // row are compared.
  expect(getConnectionStatus(link, 0, false)).toMatchObject(status);
});
