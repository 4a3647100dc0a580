/*
 * Runs the search hook against canned answers and fake time, and checks which callbacks it makes.
 * `followSearch` mounts the hook on a first answer and returns its result together with four mock
 * callbacks. The tests then change the answer with `setAnswer`, call `start` or leave it alone,
 * let time pass, and look at what was told.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import {
  Common_TriggerRecurringMerchantSearchDocument as TRIGGER_SEARCH,
  RecurringMerchantSearchDocument as RECURRING_MERCHANT_SEARCH,
} from '@common/generated/graphql';
import { passTime } from '@test/passTime';
import { answer, createTestApp } from '@test/renderWithApp';
import { useRecurringSearch } from './useRecurringSearch';

/**
 * A null `finishedAt` makes a search that is still running, a timestamp one that has ended.
 */
const search = (startedAt: string, finishedAt: string | null, createdCount = 0) =>
  answer(RECURRING_MERCHANT_SEARCH, {
    recurringMerchantSearch: { startedAt, finishedAt, createdCount, nextAt: '2025-01-01T11:00:00Z' },
  });

/**
 * EARLIER stands for a previous search and NOW for a new one, so `startedAt` differs between them.
 */
const [EARLIER, NOW, END] = ['2025-01-01T08:00:00Z', '2025-01-01T10:00:00Z', '2025-01-01T10:00:03Z'];

beforeEach(() => jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] }));
afterEach(() => jest.useRealTimers());

async function followSearch(first: ReturnType<typeof search>) {
  const onDidStartSearch = jest.fn();
  const onDidFinishSearch = jest.fn();
  const onTimeoutReached = jest.fn();
  const onError = jest.fn();
  const app = await createTestApp({
    answers: [first, answer(TRIGGER_SEARCH, { triggerRecurringMerchantSearch: { success: true } })],
  });
  const { result } = await renderHook(
    () => useRecurringSearch({ onDidStartSearch, onDidFinishSearch, onTimeoutReached, onError }),
    { wrapper: app.wrapper },
  );
  // Without this wait a test could act before the first answer is in.
  await waitFor(() => expect(result.current[1].currentSearch).toBeDefined());
  return { ...app, result, onDidStartSearch, onDidFinishSearch, onTimeoutReached, onError };
}

test('a search tells of its end once, also when it found nothing', async () => {
  const { result, setAnswer, ...told } = await followSearch(search(EARLIER, EARLIER, 4));
  // 200 seconds go past the three-minute poll limit, so a late end or timeout would show here.
  await passTime(200_000);
  expect(told.onDidFinishSearch).not.toHaveBeenCalled();

  // Set before `start`, which refetches as soon as the trigger has gone through.
  setAnswer(search(NOW, null));
  await act(() => result.current[0]());
  expect(told.onDidStartSearch).toHaveBeenCalled();
  expect(result.current[1].isInProgress).toBe(true);

  setAnswer(search(NOW, END));
  // Six seconds cover one poll interval of five.
  await passTime(6000);
  // One call with the single argument 0: finding nothing is still reported.
  expect(told.onDidFinishSearch.mock.calls).toEqual([[0]]);
  await passTime(200_000);
  expect(told.onDidFinishSearch).toHaveBeenCalledTimes(1);
  expect(told.onTimeoutReached).not.toHaveBeenCalled();
});

test('a search that was started elsewhere is followed in silence', async () => {
  const { result, setAnswer, ...told } = await followSearch(search(NOW, null));
  // `start` is never called in this test, so the end isn't the hook's own to tell.
  setAnswer(search(NOW, END, 2));
  await passTime(6000);
  expect(result.current[1]).toMatchObject({ isInProgress: false, currentSearch: { createdStreamCount: 2 } });
  expect(told.onDidFinishSearch).not.toHaveBeenCalled();
});

test('a search that may not start yet reaches the caller as an error', async () => {
  const { result, setAnswer, onError, onDidStartSearch } = await followSearch(search(EARLIER, EARLIER));
  setAnswer(answer(TRIGGER_SEARCH, { triggerRecurringMerchantSearch: { success: false } }));
  await act(() => result.current[0]());
  expect(onError).toHaveBeenCalled();
  expect(onDidStartSearch).not.toHaveBeenCalled();
});
