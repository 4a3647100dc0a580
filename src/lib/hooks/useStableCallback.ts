import { useCallback, useInsertionEffect, useRef } from 'react';

/** A function that never changes and always runs the latest `callback`. For handlers, not for use while rendering. */
export function useStableCallback<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
  const latest = useRef(callback);
  // The earliest kind of effect, so that the children's effects already see the new callback.
  useInsertionEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
