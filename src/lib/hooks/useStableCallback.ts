import { useCallback } from 'react';
import { useCurrentReference } from './useCurrentReference';

/** A function that never changes and always runs the latest `callback`. For handlers, not for use while rendering. */
export function useStableCallback<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
  const latest = useCurrentReference(callback);
  return useCallback((...args: Args) => latest.current(...args), [latest]);
}
