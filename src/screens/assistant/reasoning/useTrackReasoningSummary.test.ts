/*
 * Runs the tracking hook under a fake clock with the analytics call mocked, and checks which
 * events it sends and what it leaves in the ref. One test follows a reply from its first step to
 * its end; the other mounts on a finished reply and expects silence.
 */
import { renderHook } from '@testing-library/react-native';
import { track } from '@/lib/analytics/analytics';
import { getReasoningCloseProperties, type ReasoningState } from './reasoningState';
import { useTrackReasoningSummary } from './useTrackReasoningSummary';

jest.mock('@/lib/analytics/analytics', () => ({ track: jest.fn() }));

const WORKING = { isLoading: true, hasAssistantMessages: false, stepCount: 1 };

test('an answer that is watched from its first step is measured once', async () => {
  // Starting the clock at 0 makes every system time set below equal to the time elapsed.
  jest.useFakeTimers({ now: 0 });
  const state: { current: ReasoningState | null } = { current: null };
  const { rerender, unmount } = await renderHook(
    (progress: Parameters<typeof useTrackReasoningSummary>[1]) => useTrackReasoningSummary(state, progress),
    { initialProps: WORKING },
  );
  // Nothing is sent yet, because there is no threadId.
  expect(track).not.toHaveBeenCalled();

  jest.setSystemTime(500);
  const begun = { ...WORKING, hasAssistantMessages: true, stepCount: 2, threadId: 'thread', messageId: 'reply' };
  await rerender(begun);
  jest.setSystemTime(900);
  // The answer was first seen at 500 ms and that moment is kept, so asking at 900 ms still gives
  // 500.
  expect(getReasoningCloseProperties(state.current)).toEqual({
    reasoning_complete: true,
    answer_complete: false,
    reasoning_elapsed_ms: 500,
  });

  // Falling back to loading and finishing again must not send either event a second time.
  await rerender({ ...begun, isLoading: false });
  await rerender(begun);
  await rerender({ ...begun, isLoading: false });
  expect(jest.mocked(track).mock.calls).toEqual([
    ['Reasoning Summary Viewed', { thread_id: 'thread' }],
    ['Reasoning Summary Completed', { thread_id: 'thread', message_id: 'reply', step_count: 2, duration_ms: 900 }],
  ]);

  // Unmounting runs the cleanup that empties the ref.
  await unmount();
  expect(getReasoningCloseProperties(state.current)).toBeUndefined();
});

test('an old answer is not measured', async () => {
  // The mock is shared by both tests, so the calls made above have to be dropped first.
  jest.mocked(track).mockClear();
  const state: { current: ReasoningState | null } = { current: null };
  await renderHook(() => useTrackReasoningSummary(state, { ...WORKING, isLoading: false, threadId: 'thread' }));
  expect(track).not.toHaveBeenCalled();
  expect(state.current).toBeNull();
});
