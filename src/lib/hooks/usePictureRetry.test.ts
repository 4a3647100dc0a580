/*
 * Checks that the end of an outage changes a picture's key, and so has it fetched anew, only if
 * that picture had failed.
 */
import { act, renderHook } from '@testing-library/react-native';
import { noteOutcome } from '@/lib/rest/outage';
import { getSession } from '@/lib/rest/session';
import { createTestStore } from '@test/createTestStore';
import { usePictureRetry } from './usePictureRetry';

test.each([
  ['failed', 1],
  ['arrived', 0],
])('after an outage, a picture that %s is fetched anew %d times', async (outcome, times) => {
  createTestStore();
  const { result } = await renderHook(usePictureRetry);
  if (outcome === 'failed') await act(() => result.current.noteFailure());
  // Three unanswered requests make the outage, and the answer after them ends it.
  for (const hasAnswer of [false, false, false, true]) await act(() => noteOutcome(getSession().apiUrl, hasAnswer));
  expect(result.current.key).toBe(times);
});
