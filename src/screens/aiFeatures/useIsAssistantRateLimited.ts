/*
 * The pause lives in the store as an end time in milliseconds. A rate limit error sets it eight
 * seconds ahead, and a timer sets it back to null, which lifts the pause.
 */
import { useEffect } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDispatch, useSelector } from '@/state/hooks';
import { getAssistantRateLimitExpiresAt } from '@/state/persistentUi/selectors';
import { setAssistantRateLimit } from '@/state/persistentUi/slice';

const RATE_LIMIT_RETRY_SECONDS = 8;

/** Whether the assistant has asked for a pause, which outlives a restart. */
export function useIsAssistantRateLimited() {
  const dispatch = useDispatch();
  const expiresAt = useSelector(getAssistantRateLimitExpiresAt);

  useEffect(() => {
    if (expiresAt === null) return;
    // An end time already past gives 0 instead of a negative delay: 10000 read at 13000 clears at
    // once.
    const timer = setTimeout(() => dispatch(setAssistantRateLimit(null)), Math.max(expiresAt - Date.now(), 0));
    return () => clearTimeout(timer);
  }, [expiresAt, dispatch]);

  const handleRateLimitError = useStableCallback(() => {
    dispatch(setAssistantRateLimit(Date.now() + RATE_LIMIT_RETRY_SECONDS * 1000));
  });

  return { isRateLimited: expiresAt !== null, handleRateLimitError };
}
